#pragma once
#include "Picture.h"
#include <array>

/// One picture of a sheet, as the game will find it by name.
struct Sprite {
    std::string name;
    Drawing drawing;
    std::array<int, 4> border = {}; ///< nine-slice margins: left, top, right, bottom
};

/// Many sprites in one picture, and the skeleton that they may hang on. docs/FORMATS.md tells what both look like.
struct Sheet {
    std::string name;
    double scale = 1; ///< pixels for one unit
    std::vector<Sprite> sprites;
    std::vector<std::filesystem::path> notes; ///< what the picture depends on besides its drawings
    std::string skeleton = {};                ///< the text of its file; empty for none
};

/// Draws the sheet into the folder. Throws when a sprite has nothing to show.
void Paint(const Sheet& sheet, const std::filesystem::path& folder);

/// Writes a text file; the file appears only when it is complete.
void Write(const std::string& text, const std::filesystem::path& file);
