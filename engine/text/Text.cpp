#include "engine/text/Text.h"
#include "engine/text/TextCache.h"
#include "engine/text/TextEffect.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Layout.h"

COMPONENT(Text)

namespace {
/// Characters. Servers and other players write texts too, and an endless one would stop the game while it is laid out.
constexpr int Longest = 10'000;
}

void Text::SetText(std::string_view text) {
    if (text.size() > Longest) text = text.substr(0, Utf8::Offset(text, Longest));
    if (m_text == text) return;
    m_text = text;
    Change();
}

void Text::SetStyle(const TextStyle& style) {
    if (m_style == style) return;
    m_style = style;
    Change();
}

void Text::SetFontSize(float size) {
    if (m_style.size == size) return;
    m_style.size = size;
    Change();
}

void Text::SetEdge(const TextEdge& edge) {
    if (m_edge == edge) return;
    m_edge = edge;
    Change();
}

void Text::SetShadow(const TextShadow& shadow) {
    if (m_shadow == shadow) return;
    m_shadow = shadow;
    Change();
}

void Text::Change() {
    ++m_version;
    Touch();
    SizeFitter::Tell(Node());
}

const TextLayout& Text::Layout() const { return TextCache::Of(*this, m_cacheIndex).Layout(*this); }

Vec2 Text::PreferredSize(float width) const {
    static TextLayout layout; // its memory serves all texts
    TextStyle style = m_style;
    style.truncate = style.fit = false;
    style.wrap = true;
    layout.Arrange(TextEffect::WordsOf(*this), style, {width, 0});
    return layout.Size();
}

float Text::AdvanceSum(float size) const {
    Font& font = m_style.UsedFont();
    float sum = 0;
    for (size_t at = 0; at < m_text.size();)
        if (const char32_t character = Utf8::Next(m_text, at); character >= ' ')
            sum += font.Advance(character, FontStyle::Normal) * size;
    return sum;
}

float Text::ShownSize() const { return m_style.fit ? Layout().FontSize() : m_style.size; }

int Text::CaretAt(Vec2 point) const { return Layout().CaretAt(point - AlignedTo()); }

Rect Text::CaretPlace(int index) const {
    const Vec2 to = AlignedTo();
    const Rect place = Layout().CaretPlace(index);
    return {place.x + to.x, place.y + to.y, place.width, place.height};
}

Vec2 Text::AlignedTo() const {
    const Rect area = Area();
    return Vec2{area.x, area.y} + area.Size() * PartsOf(m_style.align);
}

Box Text::Bounds() const {
    const Rect area = Area();
    const float size = m_style.fit ? m_style.LargestFit() : m_style.size;
    if (m_text.empty() || size <= 0) return {};

    // A text may stick out of its rectangle. How far is guessed, never too small, as most texts are never seen and
    // should not be broken into lines for this.
    int characters = 0, lines = 1;
    for (const char c : m_text) {
        characters += (c & 0xC0) != 0x80;
        lines += c == '\n';
    }
    Vec2 room{characters * (size + m_style.letterSpacing), 0};
    if (m_style.wrap && area.width > 0 && room.x > area.width) {
        lines += static_cast<int>(2 * room.x / area.width) + 1;
        room.x = area.width;
    }
    room.y = lines * size * 1.5f * m_style.lineSpacing;
    if (m_style.rich && m_text.find("<size") != m_text.npos) room = Layout().Size();
    if (m_style.truncate || m_style.fit) room.y = std::min(room.y, area.height);

    const Vec2 part = PartsOf(m_style.align), corner = AlignedTo() - room * part;
    const float margin = size * (0.2f + m_edge.width) + m_shadow.offset.Length();
    Box box = Box::Of(area);
    box.Add(Box::Of({corner.x - margin, corner.y - margin, room.x + 2 * margin, room.y + 2 * margin}));
    return box;
}

void Text::Paint(Painter& painter) {
    if (m_text.empty() || m_color.a <= 0 || m_style.size <= 0) return;
    TextCache::Of(*this, m_cacheIndex).Paint(*this, PaintColor(), painter);
}
