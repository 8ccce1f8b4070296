#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/object/Signal.h"
#include "engine/text/TextEffect.h"

/// Makes links of what stands so in the text of its object, and opens them when they are clicked:
///
///     更多请看<a href=https://example.com/news>公告</a>
class HyperlinkText : public TextEffect, public PointerTarget {
public:
    struct HyperlinkInfo {
        std::string name;         // where it leads
        int startIndex, endIndex; // the characters of its label, in the text as shown
        std::vector<Rect> boxes;  // where they lie, one for each line
    };
    /// Told where a clicked link leads. The component itself listens too: web pages open in the browser.
    Signal<const std::string&> m_OnHrefClick;
    const std::vector<HyperlinkInfo>& Links() const { return m_HrefInfos; }

    void OnTags(std::string& text) override;
    void OnGlyphs(std::span<TextGlyph> glyphs) override;
    bool Wants(PointerAct act) const override { return act == PointerAct::Click; }
    void OnPointer(const PointerEvent& event) override;

private:
    SETTINGS(HyperlinkText, m_color)
    void OnEnable() override;
    void OnDisable() override;
    void OnHyperlinkTextInfo(const std::string& info);

    std::string m_source, m_OutputText; // as written, and as drawn
    std::vector<HyperlinkInfo> m_HrefInfos;
    std::string m_color = "blue"; // of the labels, as a text's tag says it
};
