#pragma once
#include "engine/text/TextEffect.h"

/// Aligns single lines of the text of its object: those that hold <align="right">, <align="left"> or <align="center">.
/// The first tag of a line counts. A text has either these or links.
class TextPro : public TextEffect {
public:
    enum class AlignType { Right, Left, Center };

    void OnTags(std::string& text) override;
    void OnGlyphs(std::span<TextGlyph> glyphs) override;

private:
    SETTINGS(TextPro)
    void OnEnable() override {
        TextEffect::OnEnable();
        ReadTags();
    }
    struct AlignData {
        AlignType alignType;
        int startCharIndex; // the character behind the tag
    };
    std::vector<AlignData> m_aligns;
};

/// Writes the text of its object from top to bottom, with the first line on the right.
class TextVirtical : public TextEffect {
public:
    void OnGlyphs(std::span<TextGlyph> glyphs) override;

private:
    SETTINGS(TextVirtical, m_Virtical)
    bool m_Virtical = true;
};

/// Shows only the beginning of the text of its object. What is written letter by letter stands where the whole text
/// has it: no word moves to the next line while it grows.
class UnfinishedText : public TextEffect {
public:
    void Show(size_t characters);
    void OnGlyphs(std::span<TextGlyph> glyphs) override;

private:
    size_t m_shown = 0;
};

/// Sets the letters and lines of the text of its object further apart.
class Spacing : public TextEffect {
public:
    void OnGlyphs(std::span<TextGlyph> glyphs) override;

private:
    SETTINGS(Spacing, m_spacing_x, m_spacing_y)
    float m_spacing_x = 0, m_spacing_y = 0;
};
