#pragma once
#include "engine/text/TextStyle.h"
#include "engine/ui/Graphic.h"

class TextLayout;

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

    /// The room that it takes at its own size when lines may be so wide; 0 breaks them only where the text does.
    Vec2 PreferredSize(float width = 0) const;
    /// The width of all its characters in a row, at this size in normal style.
    float AdvanceSum(float size) const;
    /// The size that it is drawn at: its own, or what fits.
    float ShownSize() const;

    // Carets stand between the characters of the shown text, counted as code points; 0 is before the first one. Points
    // lie in the object's own space.
    int CaretAt(Vec2 point) const;
    /// A line's height, and no width.
    Rect CaretPlace(int index) const;

    /// Changes with the text and its style.
    int Version() const { return m_version; }
    Box Bounds() const override;
    void Paint(Painter& painter) override;

private:
    friend class TextEffect; // changes its words
    SETTINGS_MORE(Text, Graphic, m_text, m_style, m_edge, m_shadow)

    void OnSettings() override { Change(); }
    void Change();
    const TextLayout& Layout() const;
    /// The point of the rectangle that its places count from.
    Vec2 AlignedTo() const;

    std::string m_text;
    TextStyle m_style;
    TextEdge m_edge;
    TextShadow m_shadow;
    int m_version = 1;
    mutable int m_cacheIndex = -1; // of its `TextCache`
};
