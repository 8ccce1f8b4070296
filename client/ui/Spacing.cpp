/*
 * Shifts each glyph by its column, counted anew on each line, and its line, times the spacings.
 */
#include "client/ui/Spacing.h"

COMPONENT(Spacing)

void Spacing::OnGlyphs(std::span<TextGlyph> glyphs) {
    int line = 0, column = 0;
    for (TextGlyph& glyph : glyphs) {
        if (std::exchange(line, glyph.line) != glyph.line) column = 0;
        glyph.at += {static_cast<float>(column++) * spacing_x, static_cast<float>(-line) * spacing_y};
    }
}
