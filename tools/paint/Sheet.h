#pragma once
#include "Picture.h"
#include <array>
#include <functional>

/// One picture of a sheet, as the game will find it by name.
struct Sprite {
    std::string name;
    Drawing drawing;
    std::array<int, 4> border = {}; ///< nine-slice margins: left, top, right, bottom
};

/// Many sprites in one picture. docs/FORMATS.md tells what it looks like.
struct Sheet {
    std::string name;
    double scale = 1;  ///< pixels for one unit
    bool trims = true; ///< whether a sprite keeps the place that it has in its drawing, or is no more than what is seen
    std::vector<Sprite> sprites;
    std::vector<std::filesystem::path> notes; ///< what it depends on besides its drawings
    /// Makes what else belongs to it, once it is known where each sprite's visible part stands in its drawing, in
    /// pixels.
    std::function<void(const Sheet& sheet, const std::vector<Box>& cuts, const std::filesystem::path& output)> finish =
        {};
};

/// Draws the sheet into the folder. Sprites of which nothing is to be seen are left out.
void Paint(const Sheet& sheet, const std::filesystem::path& folder);

/// Writes a text file; nobody ever sees half of it.
void Write(const std::string& text, const std::filesystem::path& file);
