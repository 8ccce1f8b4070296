#include "client/ui/components/HyperlinkText.h"
#include "engine/device/Desktop.h"
#include "engine/object/Guard.h"
#include "engine/object/Log.h"
#include "engine/scene/Camera.h"
#include "engine/text/Text.h"

COMPONENT(HyperlinkText)

namespace {
constexpr std::string_view Open = "<a href=", Close = "</a>", Blanks = " \t\r\n\f\v";

/// A link as it is written, in a single line.
struct Anchor {
    std::string_view before, target, label;
    size_t end; // behind it
};

/// The first one, none when there is none.
std::optional<Anchor> FindAnchor(std::string_view line) {
    for (size_t at = 0; (at = line.find(Open, at)) != line.npos; ++at) {
        const size_t target = at + Open.size(), bracket = line.find('>', target);
        if (bracket == line.npos) break;
        const std::string_view address = line.substr(target, bracket - target);
        if (address.empty() || address.find_first_of(Blanks) != address.npos) continue;
        const size_t close = line.find(Close, bracket + 1);
        if (close == line.npos) break;
        return Anchor{line.substr(0, at), address, line.substr(bracket + 1, close - bracket - 1), close + Close.size()};
    }
    return std::nullopt;
}
}

void HyperlinkText::OnTags(std::string& text) {
    // Measuring a text asks again, and the links must stay where they were drawn.
    if (text == m_source) return void(text = m_OutputText);
    m_source = text;
    m_HrefInfos.clear();
    std::string shown;
    const auto length = [&] { return CountShown(shown); };
    for (std::string_view rest = text; !rest.empty();) {
        std::string_view line = rest.substr(0, rest.find('\n') == rest.npos ? rest.npos : rest.find('\n') + 1);
        rest.remove_prefix(line.size());
        while (const std::optional<Anchor> anchor = FindAnchor(line)) {
            shown += Str(anchor->before, "<color=", m_color, '>');
            const int start = length();
            shown += anchor->label;
            m_HrefInfos.push_back({std::string(anchor->target), start, length(), {}});
            shown += "</color>";
            line.remove_prefix(anchor->end);
        }
        shown += line;
    }
    text = m_OutputText = std::move(shown);
}

void HyperlinkText::OnGlyphs(std::span<TextGlyph> glyphs) {
    for (HyperlinkInfo& link : m_HrefInfos) {
        link.boxes.clear();
        int line = -1;
        for (int i = link.startIndex; i < std::min(link.endIndex, static_cast<int>(glyphs.size())); ++i) {
            const TextGlyph& glyph = glyphs[i];
            if (glyph.hidden) continue;
            // From below the line that characters stand on to above the tallest.
            const Rect place{glyph.at.x, glyph.at.y - glyph.size * 0.25f, glyph.advance, glyph.size * 1.25f};
            if (std::exchange(line, glyph.line) != glyph.line)
                link.boxes.push_back(place);
            else
                link.boxes.back().width = place.Right() - link.boxes.back().x;
        }
    }
}

void HyperlinkText::OnPointer(const PointerEvent& event) {
    const std::optional<Vec2> point = event.camera->ScreenToPlane(event.position, Node());
    if (!point) return;
    for (const HyperlinkInfo& link : m_HrefInfos)
        for (const Rect& box : link.boxes)
            if (box.Contains(*point)) return m_OnHrefClick(std::string(link.name)); // a listener may change the text
}

void HyperlinkText::OnEnable() {
    TextEffect::OnEnable();
    ReadTags();
    if (const Ref<Text> text = Node().Get<Text>()) text->SetHitTarget(true);
    m_OnHrefClick.Add(*this, &HyperlinkText::OnHyperlinkTextInfo);
}

void HyperlinkText::OnDisable() {
    TextEffect::OnDisable();
    m_OnHrefClick.Remove(*this, &HyperlinkText::OnHyperlinkTextInfo);
}

void HyperlinkText::OnHyperlinkTextInfo(const std::string& info) {
    Log::Info("超链接信息：", info);
    // Texts come from servers, so only web pages open. Other listeners may know more kinds of links.
    Guard("link", [&] { Desktop::OpenAddress(info); });
}
