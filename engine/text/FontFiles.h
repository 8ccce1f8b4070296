#pragma once
#include <string>
#include <string_view>

/// One of the fonts that lie in a file; a collection holds several.
struct FontFilePlace {
    std::string path;
    int index = 0;
    bool IsFound() const { return !path.empty(); }
};

/// The normal and the bold face of a family among the font files of this machine. Either may be missing. Only names are
/// read for this: opening every font of a Chinese collection would take longer than the whole start of the game.
struct FontFamilyFiles {
    FontFilePlace normal, bold;
    static FontFamilyFiles Find(std::string_view family);
};
