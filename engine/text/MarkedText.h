#pragma once
#include "engine/object/Math.h"
#include <string>
#include <vector>

/// What a text shows once its tags are taken out, and what those say about it.
///
/// Known are <color=#RRGGBB>, <color=red>, <size=30>, <b> and <i>, each up to its closing tag or the end of the text.
/// Everything else that looks like a tag is text.
struct MarkedText {
    struct Stretch {
        int start = 0; // the first character that it holds for
        std::optional<float> size;
        std::optional<Color> color;
        bool bold = false, italic = false;
    };

    std::u32string characters;
    std::vector<Stretch> stretches; // in order; the first one starts at 0

    /// With `rich` off, tags are text too.
    void Read(std::string_view text, bool rich);
};
