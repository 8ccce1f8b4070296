#include "Picture.h"
#include "Folders.h"
#include "Svg.h"
#include <SDL_image.h>
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <memory>
#include <semaphore>
#include <stdexcept>
#include <thread>
#include <unistd.h>
#include <utility>

namespace {
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// As many drawings at once as there are cores.
std::counting_semaphore<> s_seats{std::max(1u, std::thread::hardware_concurrency())};

/// Runs a program with the text as its input, and returns its output.
std::string OutputOf(const std::string& program, const std::string& input) {
    std::unique_ptr<FILE, decltype(&fclose)> file(tmpfile(), fclose);
    if (!file || fwrite(input.data(), 1, input.size(), file.get()) != input.size() || fflush(file.get()))
        throw std::runtime_error("cannot write a temporary file");
    FILE* pipe = popen((program + " /dev/fd/" + std::to_string(fileno(file.get()))).c_str(), "r");
    if (!pipe) throw std::runtime_error("cannot run " + program);
    std::string output;
    char buffer[65536];
    while (size_t size = fread(buffer, 1, sizeof buffer, pipe)) output.append(buffer, size);
    return pclose(pipe) ? "" : output;
}

std::string Size(int width, int height) {
    return "width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) + "\"";
}

/// A drawing as an image of a page, exactly as large as its picture.
struct Image {
    Image(const Drawing& drawing, double scale) {
        std::string text = ReadText(drawing.file), tag = TagOf(text, "<svg");
        if (tag.empty()) throw std::runtime_error("cannot draw " + drawing.file.string());
        auto canvas = Numbers(tag, "viewBox", {0, 0, Numbers(tag, "width", {0})[0], Numbers(tag, "height", {0})[0]});
        if (const Box& w = drawing.window; w.width)
            canvas = {canvas[0] + w.x, canvas[1] + w.y, double(w.width), double(w.height)};
        scale *= drawing.zoom;
        width = int(std::lround(canvas[2] * scale)), height = int(std::lround(canvas[3] * scale));
        char shown[200];
        snprintf(shown, sizeof shown, "viewBox=\"%g %g %.9g %.9g\"", canvas[0], canvas[1], width / scale,
                 height / scale);
        address = DataAddress(WithRoot(text, Size(width, height), shown, drawing.style));
    }
    int width, height;
    std::string address;
};

Picture Read(const std::string& png) {
    Surface read(IMG_Load_RW(SDL_RWFromConstMem(png.data(), int(png.size())), 1), SDL_FreeSurface);
    if (!read) throw std::runtime_error("cannot read what rsvg-convert has drawn");
    Surface surface(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    Picture picture(surface->w, surface->h);
    for (int y = 0; y < picture.height; y++) {
        auto row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface->pixels) + y * surface->pitch);
        std::copy_n(row, picture.width, &picture.pixels[size_t(y) * picture.width]);
    }
    return picture;
}
}

std::string OnlyGroup(const std::string& id) { return "svg>g{display:none} svg>#" + id + "{display:inline}"; }

std::vector<Picture> Draw(std::span<const Drawing> drawings, double scale) {
    std::vector<Image> images;
    int width = 0, height = 0;
    std::string page;
    for (const Drawing& drawing : drawings) {
        const Image& image = images.emplace_back(drawing, scale);
        page += "<image y=\"" + std::to_string(height) + "\" " + Size(image.width, image.height) + " xlink:href=\"" +
                std::exchange(images.back().address, {}) + "\"/>";
        width = std::max(width, image.width), height += image.height;
    }
    page = "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" " +
           Size(width, height) + ">" + page + "</svg>";

    s_seats.acquire();
    std::string png = OutputOf("rsvg-convert --unlimited", page);
    s_seats.release();
    Picture all = Read(png);
    std::vector<Picture> pictures;
    int top = 0;
    for (const Image& image : images) {
        Picture& picture = pictures.emplace_back(image.width, image.height);
        for (int y = 0; y < image.height; y++)
            std::copy_n(&all.pixels[size_t(top + y) * all.width], image.width,
                        &picture.pixels[size_t(y) * image.width]);
        top += image.height;
    }
    return pictures;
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
