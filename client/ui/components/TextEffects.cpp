#include "client/ui/components/TextEffects.h"
#include "engine/text/Text.h"

COMPONENT(TextPro)
COMPONENT(TextVirtical)
COMPONENT(UnfinishedText)
COMPONENT(Spacing)

namespace {
constexpr std::pair<std::string_view, TextPro::AlignType> Tags[] = {
    {"<align=\"right\">", TextPro::AlignType::Right},
    {"<align=\"left\">", TextPro::AlignType::Left},
    {"<align=\"center\">", TextPro::AlignType::Center},
};

bool IsBlank(const TextGlyph& glyph) { return glyph.hidden || glyph.character <= ' '; }
}

void TextPro::OnTags(std::string& text) {
    m_aligns.clear();
    for (size_t at = 0; (at = text.find('<', at)) != text.npos;) {
        const std::string_view rest = std::string_view(text).substr(at);
        const auto found = std::ranges::find_if(Tags, [rest](const auto& tag) { return rest.starts_with(tag.first); });
        if (found == std::end(Tags) || found->first == rest) { // one that ends the text has nothing to align
            ++at;
            continue;
        }
        text.erase(at, found->first.size());
        m_aligns.push_back({found->second, CountShown(std::string_view(text).substr(0, at))});
    }
}

void TextPro::OnGlyphs(std::span<TextGlyph> glyphs) {
    const Rect area = Node().Get<Text>()->Area();
    int aligned = -1;
    for (const AlignData& align : m_aligns) {
        if (align.startCharIndex >= static_cast<int>(glyphs.size())) continue;
        const int line = glyphs[align.startCharIndex].line;
        if (std::exchange(aligned, line) == line) continue;
        const auto isOther = [line](const TextGlyph& glyph) { return glyph.line != line; };
        const auto first = std::ranges::find(glyphs, line, &TextGlyph::line),
                   end = std::find_if(first, glyphs.end(), isOther);
        auto last = end; // blanks at the end don't count
        while (last != first && IsBlank(*(last - 1))) --last;
        if (last == first) continue;
        const float left = first->at.x, width = (last - 1)->at.x + (last - 1)->advance - left,
                    room = area.width - width;
        const float part = align.alignType == AlignType::Left ? 0 : align.alignType == AlignType::Right ? 1 : 0.5f;
        for (auto glyph = first; glyph != end; ++glyph) glyph->at.x += area.x + room * part - left;
    }
}

void TextVirtical::OnGlyphs(std::span<TextGlyph> glyphs) {
    if (!m_Virtical) return;
    const Text& text = *Node().Get<Text>();
    const float size = text.ShownSize(), step = size * text.Style().lineSpacing,
                middle = text.Style().UsedFont().Middle();
    const Rect area = text.Area();
    const Vec2 start{area.Right() - size / 2, area.Top() - size / 2};
    int line = 0, row = 0;
    for (TextGlyph& glyph : glyphs) {
        if (std::exchange(line, glyph.line) != glyph.line) row = 0;
        const Vec2 center = start - Vec2{static_cast<float>(line), static_cast<float>(row++)} * step;
        glyph.at = center - Vec2{glyph.advance / 2, middle * glyph.size};
    }
}

void UnfinishedText::Show(size_t characters) {
    if (std::exchange(m_shown, characters) != characters) Touch();
}

void UnfinishedText::OnGlyphs(std::span<TextGlyph> glyphs) {
    for (TextGlyph& glyph : glyphs.subspan(std::min(m_shown, glyphs.size()))) glyph.hidden = true;
}

void Spacing::OnGlyphs(std::span<TextGlyph> glyphs) {
    int line = 0, column = 0;
    for (TextGlyph& glyph : glyphs) {
        if (std::exchange(line, glyph.line) != glyph.line) column = 0;
        glyph.at += {static_cast<float>(column++) * m_spacing_x, static_cast<float>(-line) * m_spacing_y};
    }
}
