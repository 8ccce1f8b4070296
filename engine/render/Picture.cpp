#include "engine/render/Picture.h"
#include "engine/object/Str.h"
#include <SDL_image.h>
#include <memory>
#include <stdexcept>
#include <zlib.h>

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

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

// Rounds as dividing by 255 would.
uint8_t Times(uint8_t a, uint8_t b) {
    const unsigned product = a * b + 128u;
    return static_cast<uint8_t>((product + (product >> 8)) >> 8);
}
}

Picture Picture::Decode(std::string_view file) {
    Surface surface(IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1), SDL_FreeSurface);
    if (!surface) throw std::runtime_error(Str("this picture can't be read: ", IMG_GetError()));
    CheckSize(surface->w, surface->h);
    if (surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) throw std::runtime_error(Str("this picture can't be read: ", SDL_GetError()));

    // Fresh memory is what large pictures cost most, so it is written once.
    Picture picture{surface->w, surface->h, {}};
    picture.pixels.reserve(size_t(surface->w) * surface->h * 4);
    for (int y = 0; y < surface->h; ++y) {
        const uint8_t* row = static_cast<const uint8_t*>(surface->pixels) + size_t(y) * surface->pitch;
        picture.pixels.insert(picture.pixels.end(), row, row + size_t(surface->w) * 4);
        uint8_t* pixel = &picture.pixels[picture.pixels.size() - size_t(surface->w) * 4];
        for (int x = 0; x < surface->w; ++x, pixel += 4)
            for (int part = 0; part < 3; ++part) pixel[part] = Times(pixel[part], pixel[3]);
    }
    return picture;
}

std::string Picture::ToPng() const {
    std::vector<uint8_t> straight = pixels;
    for (size_t i = 0; i < straight.size(); i += 4)
        if (const unsigned opacity = straight[i + 3])
            for (int part = 0; part < 3; ++part)
                straight[i + part] = static_cast<uint8_t>(std::min(255u, (straight[i + part] * 255u) / opacity));
    const Surface surface(
        SDL_CreateRGBSurfaceWithFormatFrom(straight.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    // SDL_image writes to memory only where there is room already.
    std::string png(size_t(width) * height * 5 + 4096, '\0');
    SDL_RWops* memory = SDL_RWFromMem(png.data(), static_cast<int>(png.size()));
    if (!surface || !memory || IMG_SavePNG_RW(surface.get(), memory, 0) != 0) {
        if (memory) SDL_RWclose(memory);
        throw std::runtime_error(Str("the picture can't be written: ", IMG_GetError()));
    }
    png.resize(static_cast<size_t>(SDL_RWtell(memory)));
    SDL_RWclose(memory);
    return png;
}

PictureSize CheckPicture(std::string_view file) {
    constexpr std::string_view pngMark("\x89PNG\r\n\x1A\n", 8);
    if (!file.starts_with(pngMark)) return {};
    const std::runtime_error broken("this PNG picture is broken or cut off");

    // Chunks: length, kind, content, checksum of kind and content.
    PictureSize size{};
    for (std::string_view rest = file.substr(pngMark.size());;) {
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
