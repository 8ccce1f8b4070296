#include "Sheet.h"
#include <algorithm>
#include <cmath>
#include <fstream>
#include <future>
#include <nlohmann/json.hpp>
#include <numeric>
#include <stdexcept>
#include <unistd.h>

using Json = nlohmann::ordered_json;

namespace {
constexpr int Largest = 2048; // pixels; every phone takes such a texture
constexpr size_t AtOnce = 10; // drawings for one start of the program that draws; starting it takes longer than most
constexpr int Edge = 4;       // enough for pictures that are shown at a quarter of their size
constexpr int Step = 4;       // boxes start at multiples of it, which keeps the search short and small copies clean

struct Arrangement {
    int width = 0, height = 0;
    std::vector<Box> places;
};

/// Puts every box as high up as it goes, the tallest first.
Arrangement Arrange(const std::vector<Box>& boxes, int width) {
    std::vector<size_t> order(boxes.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](size_t a, size_t b) { return boxes[a].height > boxes[b].height; });

    Arrangement result{width, 0, boxes};
    std::vector<int> filled(width / Step); // how far down each column is taken
    for (size_t i : order) {
        auto columns = [](int pixels) { return (pixels + 2 * Edge + Step - 1) / Step; };
        int wide = columns(boxes[i].width), high = columns(boxes[i].height) * Step;
        int best = 0, top = INT32_MAX;
        for (int at = 0; at + wide <= int(filled.size()); at++)
            if (int y = *std::max_element(&filled[at], &filled[at] + wide); y < top) best = at, top = y;
        if (top == INT32_MAX) return {width, INT32_MAX, {}};
        std::fill_n(&filled[best], wide, top + high);
        result.places[i].x = best * Step + Edge, result.places[i].y = top + Edge;
        result.height = std::max(result.height, top + high);
    }
    return result;
}

Arrangement Smallest(const Sheet& sheet, const std::vector<Box>& boxes) {
    if (boxes.size() == 1) return {boxes[0].width, boxes[0].height, {{0, 0, boxes[0].width, boxes[0].height}}};
    Arrangement best;
    for (int width = 256; width <= Largest; width += 128)
        if (auto next = Arrange(boxes, width); next.height <= Largest)
            if (!best.width || next.width * next.height < best.width * best.height) best = std::move(next);
    if (!best.width)
        throw std::runtime_error("the sheet " + sheet.name + " is full: move some of its drawings to another folder");
    return best;
}

/// Numbers as short as they can be read.
Json Units(std::initializer_list<double> pixels, double scale) {
    Json list = Json::array();
    for (double value : pixels) {
        double units = std::round(value / scale * 100) / 100;
        list.push_back(units == std::floor(units) ? Json(int(units)) : Json(units));
    }
    return list;
}
}

void Paint(const Sheet& sheet, const std::filesystem::path& folder) {
    std::vector<Drawing> drawings;
    for (const Sprite& sprite : sheet.sprites) drawings.push_back(sprite.drawing);
    std::vector<std::future<std::vector<Picture>>> drawn;
    for (std::span<const Drawing> rest = drawings; !rest.empty(); rest = rest.subspan(std::min(rest.size(), AtOnce)))
        drawn.push_back(std::async(std::launch::async, Draw, rest.first(std::min(rest.size(), AtOnce)), sheet.scale));
    std::vector<Picture> pictures;
    for (auto& some : drawn)
        for (Picture& picture : some.get()) pictures.push_back(std::move(picture));

    std::vector<Box> parts;
    for (size_t i = 0; i < pictures.size(); i++) {
        const Sprite& sprite = sheet.sprites[i];
        bool stretches = sprite.border != std::array<int, 4>{};
        parts.push_back(stretches ? Box{0, 0, pictures[i].width, pictures[i].height} : VisiblePart(pictures[i]));
        if (!parts[i].width)
            throw std::runtime_error(sprite.name + " has nothing to show in " + sprite.drawing.file.string());
        auto [left, top, right, bottom] = sprite.border;
        if ((left + right) * sheet.scale > pictures[i].width || (top + bottom) * sheet.scale > pictures[i].height)
            throw std::runtime_error("the borders of " + sprite.name + " are wider than its picture");
    }

    Arrangement arrangement = Smallest(sheet, parts);
    Picture all(arrangement.width, arrangement.height);
    std::string text;
    for (size_t i = 0; i < pictures.size(); i++) {
        const Sprite& sprite = sheet.sprites[i];
        const Picture& picture = pictures[i];
        const Box &part = parts[i], &place = arrangement.places[i];
        Copy(picture, part, all, place.x, place.y, pictures.size() > 1 ? Edge : 0);

        Json entry = {{"rect", {place.x, place.y, part.width, part.height}}};
        if (sprite.border != std::array<int, 4>{}) entry["border"] = sprite.border;
        if (part.width < picture.width || part.height < picture.height)
            entry["trim"] =
                Units({double(part.x), double(part.y), double(picture.width), double(picture.height)}, sheet.scale);
        text += (i ? ",\n    " : "\n    ") + Json(sprite.name).dump() + ": " + entry.dump();
    }
    Save(all, folder / (sheet.name + ".png"));
    Write("{ \"scale\": " + Units({sheet.scale}, 1)[0].dump() + ",\n  \"sprites\": {" + text + " } }\n",
          folder / (sheet.name + ".sheet.json"));
}

void Write(const std::string& text, const std::filesystem::path& file) {
    std::filesystem::path draft = file.string() + "." + std::to_string(getpid());
    if (!(std::ofstream(draft, std::ios::binary) << text << std::flush))
        throw std::runtime_error("cannot write " + file.string());
    std::filesystem::rename(draft, file);
}
