#pragma once
#include "engine/text/MarkedText.h"
#include "engine/text/TextStyle.h"

/// One character of a text on its place.
struct TextGlyph {
    char32_t character;
    int line;
    Vec2 at;       // where it starts, on the baseline
    float advance; // to the next character
    float size;
    FontStyle style;
    std::optional<Color> color; // none for the text's own
    bool hidden = false;
};

/// A text broken into lines. Places count from the point that it is aligned to: the middle of the room for a text in
/// the middle, the upper left corner for one that stands there.
class TextLayout {
public:
    struct Line {
        int first, end; // characters
        float size;     // of its largest one
        float width = 0, height = 0, left = 0, top = 0;
    };

    /// The room matters only for wrapping, truncating and fitting.
    void Arrange(std::string_view text, const TextStyle& style, Vec2 room);

    /// One for each character of the shown text, spaces and line breaks included.
    const std::vector<TextGlyph>& Glyphs() const { return m_glyphs; }
    /// At least one.
    const std::vector<Line>& Lines() const { return m_lines; }
    Vec2 Size() const;
    /// The size of characters without a tag of their own.
    float FontSize() const { return m_size; }

    /// The gap between two characters that is next to a point: 0 lies before the first one.
    int CaretAt(Vec2 point) const;
    /// As high as its line, and without a width.
    Rect CaretPlace(int index) const;

private:
    void SetCharacters(const TextStyle& style, Font& font);
    void BreakLines(const TextStyle& style, float width);
    void AddLine(const TextStyle& style, int end);
    /// Leaves out the lines for which there is no room; the first one stays.
    void Truncate(float room);
    void PlaceLines(const TextStyle& style, Font& font);
    bool Fits(Vec2 room) const;

    MarkedText m_text;
    float m_lineHeight = 1; // at a size of 1
    std::vector<TextGlyph> m_glyphs;
    std::vector<Line> m_lines;
    float m_size = 0;
    bool m_cutsWords = false; // because they are longer than a line
};
