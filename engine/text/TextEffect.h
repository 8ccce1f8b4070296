#pragma once
#include "engine/object/Component.h"
#include "engine/text/TextLayout.h"

class Text;

/// Changes how the text of the same object is drawn: moves characters, colours them or hides them. One that does so
/// over time calls `Touch` for every new frame.
class TextEffect : public Component {
public:
    /// Takes out tags of its own, or puts others in their place, before a text is set into lines. Only texts that
    /// understand tags ask.
    virtual void OnTags(std::string&) {}
    /// All characters in their order, with places in the object's own space. Called whenever the text is drawn.
    virtual void OnGlyphs(std::span<TextGlyph> glyphs) = 0;

    /// What a text sets into lines: its own words, unless an effect changes tags in them. Good until the next call.
    static const std::string& WordsOf(const Text& text);

protected:
    // Its tags count as long as it is awake.
    void OnEnable() override { RenewLines(); }
    void OnDisable() override { RenewLines(); }
    /// Lets the text understand tags, for an effect that has some of its own.
    void ReadTags() const;
    /// How many characters a text with tags shows.
    static int CountShown(std::string_view text);

private:
    void RenewLines() const;
};
