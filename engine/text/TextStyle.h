#pragma once
#include "engine/text/Font.h"
#include "engine/ui/Align.h"

/// How a text is set into lines.
struct TextStyle {
    std::shared_ptr<Font> font; // none means the default one
    float size = 22;            // 0 draws nothing
    FontStyle fontStyle = FontStyle::Normal;
    Align align = Align::MiddleCenter;
    float lineSpacing = 1;   // times the font's own distance of lines
    float letterSpacing = 0; // between two characters, in units
    bool wrap = true;        // breaks lines that are wider than the rectangle
    bool truncate = false;   // drops lines that don't fit into its height
    bool rich = true;        // understands tags: <color=#RRGGBB>, <color=red>, <size=30>, <b>, <i>
    // With `fit` the text takes the largest size up to `maxSize` at which it has room, but none below `minSize`.
    bool fit = false;
    float minSize = 10, maxSize = 0; // 0 means `size`

    float LargestFit() const { return maxSize > 0 ? maxSize : size; }

    Font& UsedFont() const { return font ? *font : *Font::Default(); }
    bool operator==(const TextStyle&) const = default;
};
DESCRIBE(TextStyle, font, size, fontStyle, align, lineSpacing, letterSpacing, wrap, truncate, rich, fit, minSize,
         maxSize)

/// A line around every character, which makes a text legible over anything.
struct TextEdge {
    float width = 0; // as a part of the size; half of it lies under the character
    Color color{0.078f, 0.051f, 0.165f};
    bool operator==(const TextEdge&) const = default;
};
DESCRIBE(TextEdge, width, color)

/// The text once more, below itself.
struct TextShadow {
    Vec2 offset; // in units; none casts no shadow
    Color color{0, 0, 0, 0.5f};
    bool operator==(const TextShadow&) const = default;
};
DESCRIBE(TextShadow, offset, color)
