#pragma once
#include "engine/text/TextStyle.h"
#include "engine/ui/Graphic.h"

/// Words on the screen. Costs next to nothing until it is seen: its lines are broken when it is first painted, or
/// measured.
class Text : public Graphic {
public:
    const std::string& GetText() const { return m_text; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return m_style; }
    void SetStyle(const TextStyle& style);
    void SetFontSize(float size);
    const TextEdge& Edge() const { return m_edge; }
    void SetEdge(const TextEdge& edge);
    const TextShadow& Shadow() const { return m_shadow; }
    void SetShadow(const TextShadow& shadow);

    /// As wide as its longest line when only its own line breaks count, as high as it gets at its present width.
    Vec2 PreferredSize() const;
    /// The width of all its characters in a row, at this size in normal style.
    float AdvanceSum(float size) const;
    /// The size that it is drawn at: its own, or what fits.
    float ShownSize() const;

    // Carets stand between the characters of the shown text, counted as code points; 0 is before the first one. Points
    // lie in the object's own space.
    int CaretAt(Vec2 point) const;
    /// A line's height, and no width.
    Rect CaretPlace(int index) const;

private:
    SETTINGS(Text, m_color, m_grey, m_hitTarget, m_text, m_style, m_edge, m_shadow)

    std::string m_text;
    TextStyle m_style;
    TextEdge m_edge;
    TextShadow m_shadow;
};
