#include "Picture.h"
#include <SDL_image.h>
#include <algorithm>
#include <cstdio>
#include <memory>
#include <semaphore>
#include <stdexcept>
#include <thread>
#include <unistd.h>

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// As many drawings at once as there are cores.
std::counting_semaphore<> s_seats{std::max(1u, std::thread::hardware_concurrency())};

std::string Quoted(const std::string& word) {
    std::string result = "'";
    for (char c : word) result += c == '\'' ? std::string("'\\''") : std::string(1, c);
    return result + "'";
}

std::string OutputOf(const std::string& command) {
    FILE* pipe = popen(command.c_str(), "r");
    if (!pipe) throw std::runtime_error("cannot run " + command);
    std::string output;
    char buffer[65536];
    while (size_t size = fread(buffer, 1, sizeof buffer, pipe)) output.append(buffer, size);
    int status = pclose(pipe);
    return status ? "" : output;
}
}

std::string OnlyGroup(const std::string& id) { return "svg>g{display:none} svg>#" + id + "{display:inline}"; }

Picture Draw(const Drawing& drawing, double scale) {
    scale *= drawing.zoom;
    std::string command = "rsvg-convert --zoom " + std::to_string(scale);
    if (const Box& w = drawing.window; w.width) {
        auto option = [&](const char* name, double units) {
            command += std::string(" --") + name + "=" + std::to_string(units * scale);
        };
        option("left", -w.x), option("top", -w.y), option("page-width", w.width), option("page-height", w.height);
    }
    command += " --stylesheet /dev/stdin " + Quoted(drawing.file) + " <<'END'\n" + drawing.style + "\nEND\n";

    s_seats.acquire();
    std::string png = OutputOf(command);
    s_seats.release();

    Surface read(IMG_Load_RW(SDL_RWFromConstMem(png.data(), int(png.size())), 1), SDL_FreeSurface);
    if (!read) throw std::runtime_error("cannot draw " + drawing.file.string());
    Surface surface(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    Picture picture(surface->w, surface->h);
    for (int y = 0; y < picture.height; y++) {
        auto row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
        std::copy_n(row, picture.width, &picture.pixels[size_t(y) * picture.width]);
    }
    return picture;
}

Box VisiblePart(const Picture& picture) {
    constexpr int Faintest = 3; // of 255; less is not seen, but the rims of soft light reach far
    int left = picture.width, right = -1, top = picture.height, bottom = -1;
    for (int y = 0; y < picture.height; y++)
        for (int x = 0; x < picture.width; x++) {
            auto pixel = reinterpret_cast<const uint8_t*>(&picture.pixels[size_t(y) * picture.width + x]);
            if (pixel[3] < Faintest) continue;
            left = std::min(left, x), right = std::max(right, x);
            top = std::min(top, y), bottom = y;
        }
    if (right < 0) return {};
    left = std::max(0, left - 1), right = std::min(picture.width - 1, right + 1);
    top = std::max(0, top - 1), bottom = std::min(picture.height - 1, bottom + 1);
    return {left, top, right - left + 1, bottom - top + 1};
}

void Copy(const Picture& from, Box part, Picture& to, int x, int y, int edge) {
    for (int row = -edge; row < part.height + edge; row++) {
        const uint32_t* source =
            &from.pixels[size_t(part.y + std::clamp(row, 0, part.height - 1)) * from.width + part.x];
        uint32_t* target = &to.pixels[size_t(y + row) * to.width + x];
        std::fill_n(target - edge, edge, source[0]);
        std::copy_n(source, part.width, target);
        std::fill_n(target + part.width, edge, source[part.width - 1]);
    }
}

void Save(const Picture& picture, const std::filesystem::path& file) {
    Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(picture.pixels.data()), picture.width,
                                                       picture.height, 32, picture.width * 4, SDL_PIXELFORMAT_RGBA32),
                    SDL_FreeSurface);
    std::filesystem::path draft = file.string() + "." + std::to_string(getpid());
    if (!surface || IMG_SavePNG(surface.get(), draft.c_str()))
        throw std::runtime_error("cannot write " + file.string() + ": " + SDL_GetError());
    std::filesystem::rename(draft, file);
}
