#include "engine/text/TextLayout.h"
#include "engine/text/LineBreaks.h"
#include <algorithm>

namespace {
constexpr float Tolerance = 0.01f; // what sums of rounded widths may be off by
/// Square units that the characters of one text may fill: 10,000 of them at size 60. Each is drawn once into a texture
/// that stays, and tags make them larger.
constexpr float MostSurface = 10'000 * 60 * 60;

/// Control characters, which are not shown themselves.
bool IsSilent(char32_t c) {
    return c < ' ' || c == 0x7F || (c >= 0x200B && c < 0x2010) || c == 0xFEFF || (c >= 0xFE00 && c < 0xFE10);
}

FontStyle Mix(FontStyle style, const MarkedText::Stretch& stretch) {
    const int bold = IsBold(style) || stretch.bold, italic = IsItalic(style) || stretch.italic;
    return static_cast<FontStyle>(bold + 2 * italic);
}
}

void TextLayout::Arrange(std::string_view text, const TextStyle& style, Vec2 room) {
    Font& font = style.UsedFont();
    m_lineHeight = font.LineHeight() * style.lineSpacing;
    m_text.Read(text, style.rich);

    const auto setIn = [&](float size) {
        m_size = size;
        SetCharacters(style, font);
        BreakLines(style, style.wrap && room.x > 0 ? room.x : std::numeric_limits<float>::infinity());
    };
    if (style.fit) {
        const float largest = std::floor(style.LargestFit());
        float fits = std::min(std::floor(style.minSize), largest), tooLarge = largest + 1;
        while (tooLarge - fits > 1) {
            const float middle = std::floor((fits + tooLarge) / 2);
            setIn(middle);
            (Fits(room) && !m_cutsWords ? fits : tooLarge) = middle;
        }
        setIn(fits);
    } else {
        setIn(style.size);
    }
    if (style.truncate) Truncate(room.y);
    PlaceLines(style, font);
}

void TextLayout::SetCharacters(const TextStyle& style, Font& font) {
    const std::u32string& text = m_text.characters;
    m_glyphs.resize(text.size());
    float surface = 0;
    auto stretch = m_text.stretches.begin();
    for (size_t i = 0; i < text.size(); ++i) {
        if (const auto next = stretch + 1; next != m_text.stretches.end() && next->start == static_cast<int>(i))
            stretch = next;
        TextGlyph& glyph = m_glyphs[i];
        glyph = {text[i], 0, {}, 0, m_size, Mix(style.fontStyle, *stretch), stretch->color, IsSilent(text[i])};
        if (stretch->size) glyph.size = *stretch->size * (style.fit ? m_size / style.LargestFit() : 1);
        if ((surface += glyph.size * glyph.size) > MostSurface) glyph.hidden = true;
        if (text[i] == '\t')
            glyph.advance = 4 * font.Advance(' ', glyph.style) * glyph.size;
        else if (!glyph.hidden)
            glyph.advance = font.Advance(text[i], glyph.style) * glyph.size + style.letterSpacing;
    }
}

void TextLayout::BreakLines(const TextStyle& style, float width) {
    const std::u32string& text = m_text.characters;
    const int count = static_cast<int>(text.size());
    m_lines.clear();
    m_cutsWords = false;
    int first = 0, chance = 0; // where the line may end
    float length = -style.letterSpacing;
    const auto end = [&](int at) {
        AddLine(style, at);
        first = chance = at;
        length = -style.letterSpacing;
    };
    for (int i = 0; i < count;) {
        if (i > first && LineBreaks::Between(text[i - 1], text[i])) chance = i;
        if (i > first && length + m_glyphs[i].advance > width + Tolerance && !LineBreaks::IsSpace(text[i])) {
            m_cutsWords |= chance == first;
            end(chance > first ? chance : i);
            i = first;
            continue;
        }
        length += m_glyphs[i].advance;
        if (text[i++] == '\n') end(i);
    }
    end(count);
}

void TextLayout::AddLine(const TextStyle& style, int end) {
    const int first = m_lines.empty() ? 0 : m_lines.back().end;
    Line line{first, end, first == end ? m_size : 0};
    int last = end; // spaces at the end are not part of what gets aligned
    while (last > first && (LineBreaks::IsSpace(m_glyphs[last - 1].character) || m_glyphs[last - 1].hidden)) --last;
    for (int i = first; i < end; ++i) {
        m_glyphs[i].line = static_cast<int>(m_lines.size());
        line.size = std::max(line.size, m_glyphs[i].size);
        if (i < last) line.width += m_glyphs[i].advance;
    }
    if (last > first) line.width -= style.letterSpacing;
    line.height = line.size * m_lineHeight;
    m_lines.push_back(line);
}

void TextLayout::Truncate(float room) {
    float height = m_lines.front().height;
    const auto isTooLow = [&](const Line& line) {
        // The gap below the last line needs no room.
        if (height + std::min(line.height, line.size) > room + Tolerance) return true;
        height += line.height;
        return false;
    };
    m_lines.erase(std::find_if(m_lines.begin() + 1, m_lines.end(), isTooLow), m_lines.end());
    for (size_t i = m_lines.back().end; i < m_glyphs.size(); ++i) m_glyphs[i].hidden = true;
}

void TextLayout::PlaceLines(const TextStyle& style, Font& font) {
    const Vec2 part = PartsOf(style.align);
    float top = Size().y * (1 - part.y);
    for (Line& line : m_lines) {
        line.left = -line.width * part.x;
        line.top = top;
        Vec2 at{line.left, top - line.height / 2 - line.size * font.Middle()};
        for (int i = line.first; i < line.end; ++i) {
            m_glyphs[i].at = at;
            at.x += m_glyphs[i].advance;
        }
        top -= line.height;
    }
}

Vec2 TextLayout::Size() const {
    Vec2 size;
    for (const Line& line : m_lines) size = {std::max(size.x, line.width), size.y + line.height};
    return size;
}

bool TextLayout::Fits(Vec2 room) const {
    const Vec2 size = Size();
    const float between = std::max(0.0f, m_lines.back().height - m_lines.back().size); // needs no room
    return (room.x <= 0 || size.x <= room.x + Tolerance) && size.y - between <= room.y + Tolerance;
}

int TextLayout::CaretAt(Vec2 point) const {
    const auto below = [&](const Line& line) { return point.y >= line.top - line.height; };
    const auto found = std::ranges::find_if(m_lines, below);
    const Line& line = found == m_lines.end() ? m_lines.back() : *found;
    for (int i = line.first; i < line.end; ++i) {
        const TextGlyph& glyph = m_glyphs[i];
        if (glyph.character == '\n' || point.x < glyph.at.x + glyph.advance / 2) return i;
    }
    return line.end;
}

Rect TextLayout::CaretPlace(int index) const {
    const Line* line = &m_lines.front();
    for (const Line& next : m_lines)
        if (next.first <= index) line = &next;
    float x = line->left;
    if (const int last = std::min(index, line->end) - 1; last >= line->first)
        x = m_glyphs[last].at.x + m_glyphs[last].advance;
    return {x, line->top - line->height, 0, line->height};
}
