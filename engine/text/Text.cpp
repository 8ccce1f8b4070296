#include "engine/text/Text.h"

COMPONENT(Text)

void Text::SetText(std::string_view text) {
    if (m_text == text) return;
    m_text = text;
    Touch();
}

void Text::SetStyle(const TextStyle& style) {
    if (m_style == style) return;
    m_style = style;
    Touch();
}

void Text::SetFontSize(float size) {
    if (m_style.size == size) return;
    m_style.size = size;
    Touch();
}

void Text::SetEdge(const TextEdge& edge) {
    if (m_edge == edge) return;
    m_edge = edge;
    Touch();
}

void Text::SetShadow(const TextShadow& shadow) {
    if (m_shadow == shadow) return;
    m_shadow = shadow;
    Touch();
}
