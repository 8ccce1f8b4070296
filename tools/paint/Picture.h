#pragma once
#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <vector>

/// A rectangle of whole pixels, counted from the upper left corner.
struct Box {
    int x = 0, y = 0, width = 0, height = 0;
};

/// A picture in memory: red, green, blue and alpha, a byte each.
struct Picture {
    Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}
    int width, height;
    std::vector<uint32_t> pixels;
};

/// The part of an SVG file that is to be painted.
struct Drawing {
    std::filesystem::path file;
    std::string style; ///< CSS that hides, shows or moves parts of it
    Box window = {};   ///< the part of its canvas that is wanted; empty for all
    double zoom = 1;   ///< units of the sprite for one of the canvas
};

/// The style that shows one group of a drawing and nothing else.
std::string OnlyGroup(const std::string& id);

/// Draws at that many pixels for a unit of the sprite. Throws when a file can't be read.
std::vector<Picture> Draw(std::span<const Drawing> drawings, double scale);

/// The smallest box that holds everything visible, and a clear pixel around it where there is one: turned pictures get
/// their smooth edges from it. Empty when there is nothing to see.
Box VisiblePart(const Picture& picture);

/// Copies a part to x, y and draws its edge pixels out on all sides, so that filtering never mixes in a neighbour.
void Copy(const Picture& from, Box part, Picture& to, int x, int y, int edge);

/// Writes a PNG; the file appears only when it is complete.
void Save(const Picture& picture, const std::filesystem::path& file);
