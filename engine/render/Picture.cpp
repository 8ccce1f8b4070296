#include "engine/render/Picture.h"
#include "engine/object/Str.h"
#include <SDL_image.h>
#include <cstring>
#include <memory>
#include <png.h>
#include <stdexcept>
#include <zlib.h>

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

constexpr std::string_view PngMark("\x89PNG\r\n\x1A\n", 8);
constexpr int LongestSide = 8192;

void CheckSize(int64_t width, int64_t height) {
    if (width < 1 || height < 1 || width > LongestSide || height > LongestSide)
        throw std::runtime_error(Str("a picture can't be ", width, " x ", height, " pixels"));
}

uint32_t BigEndian(std::string_view bytes) {
    uint32_t number = 0;
    for (int i = 0; i < 4; ++i) number = number << 8 | static_cast<uint8_t>(bytes[i]);
    return number;
}

/// Multiplies colours by their opacity, rounded as a division by 255 would.
void Premultiply(std::vector<uint8_t>& pixels) {
    const auto multiply = [](uint32_t pixel) { // red and blue go together
        const uint32_t opacity = pixel >> 24;
        uint32_t redBlue = (pixel & 0xFF00FF) * opacity + 0x800080, green = (pixel >> 8 & 0xFF) * opacity + 0x80;
        redBlue = (redBlue + (redBlue >> 8 & 0xFF00FF)) >> 8 & 0xFF00FF;
        green = (green + (green >> 8)) & 0xFF00;
        return opacity << 24 | redBlue | green;
    };
    for (size_t i = 0; i < pixels.size(); i += 4) {
        uint32_t pixel;
        std::memcpy(&pixel, &pixels[i], 4);
        pixel = multiply(pixel);
        std::memcpy(&pixels[i], &pixel, 4);
    }
}

Picture DecodePng(std::string_view file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    const auto check = [&](int done) {
        if (!done) throw std::runtime_error(Str("this picture can't be read: ", std::string_view(image.message)));
    };
    check(png_image_begin_read_from_memory(&image, file.data(), file.size()));
    image.format = PNG_FORMAT_RGBA;
    Picture picture{static_cast<int>(image.width), static_cast<int>(image.height),
                    std::vector<uint8_t>(PNG_IMAGE_SIZE(image))};
    check(png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr));
    return picture;
}

Picture DecodeOther(std::string_view file) {
    const Surface read(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1), SDL_FreeSurface);
    if (!read) throw std::runtime_error(Str("this picture can't be read: ", IMG_GetError()));
    CheckSize(read->w, read->h);
    const size_t row = size_t(read->w) * 4;
    Picture picture{read->w, read->h, std::vector<uint8_t>(row * read->h)};
    if (SDL_ConvertPixels(read->w, read->h, read->format->format, read->pixels, read->pitch, SDL_PIXELFORMAT_RGBA32,
                          picture.pixels.data(), static_cast<int>(row)) != 0)
        throw std::runtime_error(Str("this picture can't be read: ", SDL_GetError()));
    return picture;
}

template<class Save> std::string Encode(const Picture& picture, Save save) {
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
    file.resize(static_cast<size_t>(SDL_RWtell(memory)));
    SDL_RWclose(memory);
    return file;
}
}

Picture Picture::Decode(std::string_view file) {
    Picture picture = file.starts_with(PngMark) ? DecodePng(file) : DecodeOther(file);
    Premultiply(picture.pixels);
    return picture;
}

std::string Picture::ToPng() const {
    return Encode(*this, [](SDL_Surface* surface, SDL_RWops* to) { return IMG_SavePNG_RW(surface, to, 0); });
}
std::string Picture::ToJpg() const {
    constexpr int Quality = 90;
    return Encode(*this, [](SDL_Surface* surface, SDL_RWops* to) { return IMG_SaveJPG_RW(surface, to, 0, Quality); });
}

PictureSize CheckPicture(std::string_view file) {
    if (!file.starts_with(PngMark)) return {};
    const std::runtime_error broken("this PNG picture is broken or cut off");

    // Chunks: length, kind, content, checksum of kind and content.
    PictureSize size{};
    for (std::string_view rest = file.substr(PngMark.size());;) {
        if (rest.size() < 12) throw broken;
        const uint32_t length = BigEndian(rest);
        if (length > rest.size() - 12) throw broken;
        const std::string_view kind = rest.substr(4, 4), content = rest.substr(8, length);
        if (crc32(0, reinterpret_cast<const Bytef*>(kind.data()), length + 4) != BigEndian(rest.substr(8 + length)))
            throw broken;
        if (kind == "IHDR" && length >= 8) {
            CheckSize(BigEndian(content), BigEndian(content.substr(4)));
            size = {static_cast<int>(BigEndian(content)), static_cast<int>(BigEndian(content.substr(4)))};
        }
        if (kind == "IEND") break;
        rest.remove_prefix(12 + length);
    }
    if (size.width == 0) throw broken;
    return size;
}
