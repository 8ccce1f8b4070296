#pragma once
#include "engine/text/TextEffect.h"

/// Sets the letters and lines of the text on its object further apart.
class Spacing : public TextEffect {
public:
    float spacing_x = 0, spacing_y = 0;

    void OnGlyphs(std::span<TextGlyph> glyphs) override;

private:
    SETTINGS(Spacing, spacing_x, spacing_y)
};
