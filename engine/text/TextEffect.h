#pragma once
#include "engine/object/Component.h"
#include "engine/text/TextLayout.h"

/// Changes how the text of the same object is drawn: moves characters, colours them or hides them. One that does so
/// over time calls `Touch` for every new frame.
class TextEffect : public Component {
public:
    /// All characters in their order, with places in the object's own space. Called whenever the text is drawn.
    virtual void OnGlyphs(std::span<TextGlyph> glyphs) = 0;
};
