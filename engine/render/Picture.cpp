/*
 * Reads PNG, JPEG and WebP files into pixels with premultiplied colours, and writes such pixels as
 * PNG or JPEG. Sizes are read from the first bytes and checked before a decoder runs, so that a
 * small file can't claim a huge picture. Reading past the end of a file throws std::out_of_range,
 * which MeasurePicture turns into the error that callers see. Decode then leaves PNG to libpng and
 * the others to SDL_image. Limits on unpacked length and on checksums are separate calls, which
 * Decode doesn't make.
 */
#include "engine/object/Bytes.h"
#include "engine/object/Str.h"
#include "engine/render/PictureFile.h"
#include <SDL_image.h>
#include <cstring>
#include <memory>
#include <png.h>
#include <stdexcept>
#include <zlib.h>

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

constexpr std::string_view PngMark("\x89PNG\r\n\x1A\n", 8), JpegMark = "\xFF\xD8";
// Keeps sizes in bytes within an int: 8192 x 8192 x 4 is 268,435,456.
constexpr int LongestSide = 8192;
constexpr int MostScans = 100; // that a JPEG file may draw over each other; ten are common

// 64 bits hold every uint32_t, so a huge size can't turn negative and slip through.
void CheckSize(int64_t width, int64_t height) {
    if (width < 1 || height < 1 || width > LongestSide || height > LongestSide)
        throw std::runtime_error(Str("a picture can't be ", width, " x ", height, " pixels"));
}

// The bytes 1, 2 give 258. Too few bytes make at() throw, which the measuring functions rely on.
uint32_t BigEndian(std::string_view bytes, int count = 4) {
    uint32_t number = 0;
    for (int i = 0; i < count; ++i) number = number << 8 | static_cast<uint8_t>(bytes.at(i));
    return number;
}
// Goes from the last byte to the first, so the bytes 1, 2 give 513.
uint32_t LittleEndian(std::string_view bytes, int count) {
    uint32_t number = 0;
    while (count-- > 0) number = number << 8 | static_cast<uint8_t>(bytes.at(count));
    return number;
}

using Size = std::pair<uint32_t, uint32_t>;

/// Segments: a mark of two bytes, and their length behind it. The size stands in the frame's. A mark without a length
/// is refused before that, because decoders could then find another frame than this function.
Size MeasureJpeg(std::string_view file) {
    for (std::string_view rest = file.substr(2);;) {
        if (rest.at(0) != '\xFF') throw std::out_of_range("no mark");
        const auto mark = static_cast<uint8_t>(rest.at(1));
        if (mark < 0xC0 || (mark >= 0xD0 && mark <= 0xD9)) throw std::out_of_range("no length");
        // These three lie among the frame marks but stand for tables and the like.
        const bool isFrame = mark <= 0xCF && mark != 0xC4 && mark != 0xC8 && mark != 0xCC;
        // Behind the mark come two bytes of length and one of sample depth, then the height, and
        // only then the width.
        if (isFrame) return {BigEndian(rest.substr(7), 2), BigEndian(rest.substr(5), 2)};
        // 0xFF as a mark is padding, so one byte is dropped. Otherwise the length counts its own
        // two bytes but not the mark's. It is capped because remove_prefix must not go past the
        // end; at(0) then throws on the empty rest.
        rest.remove_prefix(mark == 0xFF ? 1 : std::min<size_t>(2 + BigEndian(rest.substr(2), 2), rest.size()));
    }
}

Size MeasureWebP(std::string_view file) {
    // The content starts at 20, behind the part's kind and its length of four bytes each.
    const std::string_view kind = file.substr(12, 4), head = file.substr(20);
    // Both sides are stored less one, in three bytes each, behind four bytes of flags.
    if (kind == "VP8X") return {LittleEndian(head.substr(4), 3) + 1, LittleEndian(head.substr(7), 3) + 1};
    // The upper two bits of each number are a scale and not part of the size.
    if (kind == "VP8 ") return {LittleEndian(head.substr(6), 2) & 0x3FFF, LittleEndian(head.substr(8), 2) & 0x3FFF};
    if (kind != "VP8L") throw std::out_of_range("an unknown part");
    const uint32_t bits = LittleEndian(head.substr(1), 4);
    // Two fields of 14 bits, each less one: 100 x 50 is stored as 99 + (49 << 14) = 802915.
    return {(bits & 0x3FFF) + 1, (bits >> 14 & 0x3FFF) + 1};
}

Size Measure(std::string_view file) {
    // The mark takes 8 bytes, the first chunk's length and kind another 8, so the width stands at
    // 16.
    if (file.starts_with(PngMark)) return {BigEndian(file.substr(16)), BigEndian(file.substr(20))};
    if (file.starts_with(JpegMark)) return MeasureJpeg(file);
    if (file.starts_with("RIFF") && file.substr(8).starts_with("WEBP")) return MeasureWebP(file);
    throw std::out_of_range("an unknown format");
}

/// Multiplies colours by their opacity, rounded as a division by 255 would.
void Premultiply(std::vector<uint8_t>& pixels) {
    const auto multiply = [](uint32_t pixel) { // red and blue go together
        // The fourth byte is on top only where the lowest byte comes first in memory.
        const uint32_t opacity = pixel >> 24;
        uint32_t redBlue = (pixel & 0xFF00FF) * opacity + 0x800080, green = (pixel >> 8 & 0xFF) * opacity + 0x80;
        // Adding the upper byte before the shift turns a division by 256 into one by 255. 200 at
        // opacity 128 gives 25728, then 25828, and so 100. No sum exceeds 16 bits, so red can't
        // spill into blue.
        redBlue = (redBlue + (redBlue >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
        green = (green + (green >> 8)) & 0xFF00;
        return opacity << 24 | redBlue | green;
    };
    for (size_t i = 0; i < pixels.size(); i += 4) {
        uint32_t pixel;
        // Copied, because a byte array may not be read as uint32_t directly.
        std::memcpy(&pixel, &pixels[i], 4);
        pixel = multiply(pixel);
        std::memcpy(&pixels[i], &pixel, 4);
    }
}

/// Calls `visit(kind, chunk)` for each part of a PNG file: length, kind, content, checksum of kind and content.
template<class Visit> void EachChunk(std::string_view file, Visit visit) {
    // Stops behind IEND, so what follows it is never visited. Without an IEND the rest runs empty
    // and the next check throws.
    for (std::string_view rest = file.substr(PngMark.size()), kind; kind != "IEND";) {
        // The 12 bytes are length, kind and checksum. Testing them first keeps the subtraction
        // from wrapping.
        if (rest.size() < 12 || BigEndian(rest) > rest.size() - 12)
            throw std::runtime_error("this PNG picture is broken or cut off");
        const std::string_view chunk = rest.substr(0, 12 + BigEndian(rest));
        visit(kind = chunk.substr(4, 4), chunk);
        rest.remove_prefix(chunk.size());
    }
}

/// libpng unpacks all notes on the picture before the picture: each may take 8 MB, and there may be a thousand.
std::string WithoutNotes(std::string_view png) {
    std::string file(PngMark);
    EachChunk(png, [&](std::string_view kind, std::string_view chunk) {
        // Chunks are copied with their checksums, so the new file is still valid.
        if (kind != "tEXt" && kind != "zTXt" && kind != "iTXt") file += chunk;
    });
    return file;
}

/// libpng also unpacks whatever stands behind the last pixel: 1 MB of that may go on for 3 s.
void CheckLength(std::string_view png, size_t mostBytes) {
    z_stream stream{};
    // Made before inflateInit, which is fine: on a stream that was never set up, inflateEnd only
    // returns an error.
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
    if (inflateInit(&stream) != Z_OK) throw std::runtime_error("inflating can't begin");
    EachChunk(png, [&](std::string_view kind, std::string_view chunk) {
        if (kind != "IDAT") return;
        // One stream runs through all IDAT chunks, since they are pieces of the same compressed
        // data. Length and kind are skipped here, the checksum is left out below.
        stream.next_in = const_cast<Bytef*>(Bytes(chunk) + 8);
        stream.avail_in = static_cast<uInt>(chunk.size() - 12);
        Bytef unpacked[1 << 14];
        do {
            stream.next_out = unpacked;
            stream.avail_out = sizeof unpacked;
            // Z_BUF_ERROR also comes here, when the output was full just as the input ran out; the
            // next chunk then goes on.
            if (inflate(&stream, Z_NO_FLUSH) != Z_OK) return; // the end, or an error that reading will report
            if (stream.total_out > mostBytes) throw std::runtime_error("this PNG picture goes on after its end");
        } while (stream.avail_out == 0);
    });
}

Picture DecodePng(std::string_view whole) {
    const std::string file = WithoutNotes(whole);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    const auto check = [&](int done) {
        if (!done) throw std::runtime_error(Str("this picture can't be read: ", std::string_view(image.message)));
    };
    check(png_image_begin_read_from_memory(&image, file.data(), file.size()));
    // Must be set before PNG_IMAGE_SIZE, which counts bytes by it, and after the header was read.
    image.format = PNG_FORMAT_RGBA;
    Picture picture{static_cast<int>(image.width), static_cast<int>(image.height),
                    std::vector<uint8_t>(PNG_IMAGE_SIZE(image))};
    check(png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr));
    return picture;
}

// Looks for the mark of a scan anywhere, without following segments, so the same two bytes inside
// other data count too. 100 are let through, the next one throws.
void CheckScans(std::string_view jpeg) {
    int scans = 0;
    for (size_t at = 0; (at = jpeg.find("\xFF\xDA", at)) != jpeg.npos; at += 2)
        if (++scans > MostScans) throw std::runtime_error("this picture can't be read: it has too many scans");
}

Picture DecodeOther(std::string_view file) {
    if (file.starts_with(JpegMark)) CheckScans(file);
    // The format is named, because SDL_image might take the file for another one, with another size than was measured.
    const auto load = file.starts_with(JpegMark) ? IMG_LoadJPG_RW : IMG_LoadWEBP_RW;
    SDL_RWops* const memory = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    const Surface read(load(memory), SDL_FreeSurface);
    // The loaders leave the stream open, and the surface no longer needs it.
    SDL_RWclose(memory);
    if (!read) throw std::runtime_error(Str("this picture can't be read: ", IMG_GetError()));
    const size_t row = size_t(read->w) * 4;
    Picture picture{read->w, read->h, std::vector<uint8_t>(row * read->h)};
    // Rows of the surface may be padded; those of the picture are not.
    if (SDL_ConvertPixels(read->w, read->h, read->format->format, read->pixels, read->pitch, SDL_PIXELFORMAT_RGBA32,
                          picture.pixels.data(), static_cast<int>(row)) != 0)
        throw std::runtime_error(Str("this picture can't be read: ", SDL_GetError()));
    return picture;
}

template<class Save> std::string Encode(const Picture& picture, Save save) {
    // Files hold straight colours, so the premultiplying is undone on a copy: 100 at opacity 128
    // becomes 199. Colours above their opacity are capped at 255, and pixels with opacity 0 stay
    // as they are. The surface borrows this memory, so the copy must outlive it.
    std::vector<uint8_t> straight = picture.pixels;
    for (size_t i = 0; i < straight.size(); i += 4)
        if (const unsigned opacity = straight[i + 3])
            for (int part = 0; part < 3; ++part)
                straight[i + part] = static_cast<uint8_t>(std::min(255u, (straight[i + part] * 255u) / opacity));
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(straight.data(), picture.width, picture.height, 32,
                                                             picture.width * 4, SDL_PIXELFORMAT_RGBA32),
                          SDL_FreeSurface);
    // SDL_image writes to memory only where there is room already.
    std::string file(size_t(picture.width) * picture.height * 5 + 4096, '\0');
    SDL_RWops* memory = SDL_RWFromMem(file.data(), static_cast<int>(file.size()));
    if (!surface || !memory || save(surface.get(), memory) != 0) {
        if (memory) SDL_RWclose(memory);
        throw std::runtime_error(Str("the picture can't be written: ", IMG_GetError()));
    }
    // The position is the number of bytes written, and must be asked for before closing.
    file.resize(static_cast<size_t>(SDL_RWtell(memory)));
    SDL_RWclose(memory);
    return file;
}
}

Picture Picture::Decode(std::string_view file) {
    // Called for its errors alone. Whatever passes and is no PNG must be JPEG or WebP.
    MeasurePicture(file);
    Picture picture = file.starts_with(PngMark) ? DecodePng(file) : DecodeOther(file);
    Premultiply(picture.pixels);
    return picture;
}

std::string Picture::ToPng() const {
    // The 0 keeps the stream open, because Encode still needs its position.
    return Encode(*this, [](SDL_Surface* surface, SDL_RWops* to) { return IMG_SavePNG_RW(surface, to, 0); });
}
std::string Picture::ToJpg() const {
    constexpr int Quality = 90;
    return Encode(*this, [](SDL_Surface* surface, SDL_RWops* to) { return IMG_SaveJPG_RW(surface, to, 0, Quality); });
}

PictureSize MeasurePicture(std::string_view file) {
    try {
        const auto [width, height] = Measure(file);
        CheckSize(width, height);
        return {static_cast<int>(width), static_cast<int>(height)};
    } catch (const std::out_of_range&) {
        throw std::runtime_error("this picture can't be read: it is no whole PNG, JPEG or WebP file");
    }
}

// Adds limits for pictures that may be made to cost much. The product fits an int because
// MeasurePicture has limited both sides. A PNG of 100 x 50 may unpack to (800 + 2) * 50 + 8 =
// 40108 bytes.
void CheckPictureFromOutside(std::string_view file, int mostPixels) {
    const auto [width, height] = MeasurePicture(file);
    if (width * height > mostPixels)
        throw std::runtime_error(Str("a picture of ", width, " x ", height, " pixels is too large"));
    // At most 8 bytes for a pixel, and one more for each row, of which there are twice as many in an interlaced file.
    if (file.starts_with(PngMark)) CheckLength(file, (size_t(width) * 8 + 2) * height + 8);
}

// Compares the checksum of each chunk up to IEND without unpacking pixels. Files that aren't PNG
// come back unchecked, with the size 0 x 0.
PictureSize CheckPicture(std::string_view file) {
    PictureSize size{};
    if (!file.starts_with(PngMark)) return size;
    const std::runtime_error broken("this PNG picture is broken");
    EachChunk(file, [&](std::string_view kind, std::string_view chunk) {
        const std::string_view content = chunk.substr(8, chunk.size() - 12);
        // Kind and content lie side by side in the file, so one run from the kind covers both.
        const uLong sum = crc32(0, Bytes(kind), uInt(4 + content.size()));
        if (sum != BigEndian(chunk.substr(chunk.size() - 4))) throw broken;
        if (kind != "IHDR" || content.size() < 8) return;
        CheckSize(BigEndian(content), BigEndian(content.substr(4)));
        size = {static_cast<int>(BigEndian(content)), static_cast<int>(BigEndian(content.substr(4)))};
    });
    // CheckSize refuses a width of 0, so this means that no usable IHDR came.
    if (size.width == 0) throw broken;
    return size;
}
