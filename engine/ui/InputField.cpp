#include "engine/ui/InputField.h"
#include "engine/device/Desktop.h"
#include "engine/object/Clock.h"
#include "engine/text/Text.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"

COMPONENT(InputField)

namespace {
constexpr float Blink = 0.55f; // seconds between the caret's coming and going
constexpr float CaretWidth = 3, DraftLine = 2;
constexpr std::string_view Dot = "●";

void PaintBar(Painter& painter, Rect area, Color color) {
    const std::array<Painter::Corner, 4> corners{{{{area.x, area.y}, {}, color},
                                                  {{area.x, area.Top()}, {}, color},
                                                  {{area.Right(), area.Top()}, {}, color},
                                                  {{area.Right(), area.y}, {}, color}}};
    painter.Quads({}, corners);
}
}

void InputField::OnCreate() {
    Control::OnCreate();
    if (!m_label) return;
    TextStyle style = m_label->Style();
    style.rich = false; // what players type is no markup
    style.wrap = m_lines;
    m_label->SetStyle(style);
    if (const UIRect* rect = UIRect::Of(m_label->Node())) m_labelAt = rect->AnchoredPosition().x;
    Show();
}

void InputField::SetText(std::string_view text) {
    if (m_text == text) return;
    m_caret = std::min(m_caret, Utf8::Length(text));
    if (!m_isFocused) m_caret = Utf8::Length(text);
    Change(std::string(text));
}

void InputField::Change(std::string text) {
    m_text = std::move(text);
    Show();
    Changed(Node(), std::string(m_text));
}

// Focus

void InputField::Focus() { Pointers::Select(Node()); }

bool InputField::Wants(PointerAct act) const {
    return act == PointerAct::Select || act == PointerAct::Deselect || act == PointerAct::UpdateSelected ||
           Control::Wants(act);
}

void InputField::OnPointer(const PointerEvent& event) {
    switch (event.act) {
    case PointerAct::Select:
        if (IsInteractable()) Begin();
        break;
    case PointerAct::Deselect: End(); break;
    case PointerAct::Down:
        if (m_isFocused && m_label && event.camera)
            if (const std::optional<Vec2> at = event.camera->ScreenToPlane(event.position, m_label->Node()))
                m_caret = std::min(m_label->CaretAt(*at), Utf8::Length(m_text));
        Show();
        break;
    case PointerAct::UpdateSelected: {
        const bool wasShown = m_blink < Blink;
        m_blink = std::fmod(m_blink + Clock::UnscaledDelta(), 2 * Blink);
        if (wasShown != (m_blink < Blink)) Touch();
        break;
    }
    default: break;
    }
}

void InputField::OnDisable() {
    Control::OnDisable();
    End();
}

void InputField::Begin() {
    if (std::exchange(m_isFocused, true)) return;
    m_caret = Utf8::Length(m_text);
    Keys::Happened().Add(*this, &InputField::Type);
    Show();
}

void InputField::End() {
    if (!std::exchange(m_isFocused, false)) return;
    Keys::Happened().Remove(*this, &InputField::Type);
    Keys::StopTyping();
    m_draft.clear();
    Show();
    Ended(Node(), std::string(m_text));
}

// Typing

void InputField::Type(const KeyInput& input) {
    switch (input.kind) {
    case KeyInput::Text:
        m_draft.clear();
        Insert(input.text);
        break;
    case KeyInput::Composing:
        m_draft = input.text;
        Show();
        break;
    case KeyInput::Down:
        if (m_draft.empty()) Press(input); // the input method has its own use for keys
        break;
    case KeyInput::Up: break;
    }
}

void InputField::Press(const KeyInput& input) {
    const std::string& key = input.text;
    const int length = Utf8::Length(m_text);
    if (input.control) {
        if (key == "V") Insert(Desktop::PasteText());
        if ((key == "C" || key == "X") && m_kind != Kind::Password) Desktop::CopyText(m_text);
        if (key == "X") Erase(0, length);
    } else if (key == "Backspace") {
        Erase(m_caret - 1, m_caret);
    } else if (key == "Delete") {
        Erase(m_caret, m_caret + 1);
    } else if (key == "Return" || key == "Keypad Enter") {
        if (m_lines)
            Insert("\n");
        else
            Pointers::Select(nullptr);
    } else if (key == "Escape") {
        Pointers::Select(nullptr);
    } else if (key == "Left" || key == "Right" || key == "Home" || key == "End") {
        m_caret = key == "Home" ? 0 : key == "End" ? length : m_caret + (key == "Left" ? -1 : 1);
        m_caret = std::clamp(m_caret, 0, length);
        Show();
    }
}

void InputField::Insert(std::string_view text) {
    std::string taken;
    int room = m_limit > 0 ? m_limit - Utf8::Length(m_text) : std::numeric_limits<int>::max(), count = 0;
    for (size_t at = 0; at < text.size() && count < room;) {
        const char32_t character = Utf8::Next(text, at);
        const bool allowed = m_kind == Kind::Digits ? character >= '0' && character <= '9'
                                                    : character >= ' ' || (character == '\n' && m_lines);
        if (!allowed || character == Utf8::Unknown) continue;
        Utf8::Append(taken, character);
        ++count;
    }
    if (taken.empty()) return Show();
    std::string changed = m_text;
    changed.insert(Utf8::Offset(changed, m_caret), taken);
    m_caret += count;
    Change(std::move(changed));
}

void InputField::Erase(int from, int to) {
    from = std::max(from, 0);
    const size_t start = Utf8::Offset(m_text, from), end = Utf8::Offset(m_text, to);
    if (start >= end) return;
    m_caret = from;
    Change(m_text.substr(0, start) + m_text.substr(end));
}

// Showing

void InputField::Show() {
    m_blink = 0;
    Touch();
    if (m_hint) m_hint->SetActive(m_text.empty() && m_draft.empty());
    if (!m_label) return;
    std::string shown = m_text;
    if (m_kind == Kind::Password) {
        shown.clear();
        for (int i = Utf8::Length(m_text); i > 0; --i) shown += Dot;
    }
    shown.insert(Utf8::Offset(shown, m_caret), m_draft);
    m_label->SetText(shown);

    UIRect* rect = UIRect::Of(m_label->Node());
    if (!m_lines && rect) { // a long line moves so that the caret stays in sight
        const Rect caret = m_label->CaretPlace(m_caret + Utf8::Length(m_draft)), area = rect->Area();
        const float hidden = m_isFocused ? std::max(0.0f, caret.x + CaretWidth - area.Right()) : 0;
        rect->SetAnchoredPosition({m_labelAt - hidden, rect->AnchoredPosition().y});
    }
    const Ref<Canvas> canvas = m_isFocused ? Canvas::Above(Node()) : nullptr;
    if (!canvas || !canvas->ShownBy()) return;
    const Rect caret = CaretArea(m_caret + Utf8::Length(m_draft));
    const Affine place = Node().ToWorld();
    const Vec3 low = canvas->ShownBy()->WorldToScreen(place * Vec3{caret.x, caret.y}),
               high = canvas->ShownBy()->WorldToScreen(place * Vec3{caret.Right(), caret.Top()});
    Keys::StartTyping({low.x, low.y, high.x - low.x, high.y - low.y});
}

Rect InputField::CaretArea(int index) const {
    const Rect caret = m_label->CaretPlace(index);
    Vec3 corner{caret.x, caret.y};
    for (const Scenode* node = &m_label->Node(); node && node != &Node(); node = node->Parent().Get())
        corner = node->ToParent() * corner;
    return {corner.x, corner.y, CaretWidth, caret.height};
}

Box InputField::Bounds() const {
    const UIRect* rect = UIRect::Of(Node());
    return rect ? Box::Of(rect->Area()) : Box();
}

void InputField::Paint(Painter& painter) {
    if (!m_isFocused || !m_label) return;
    const Rect caret = CaretArea(m_caret + Utf8::Length(m_draft));
    if (m_blink < Blink) PaintBar(painter, caret, m_label->Tint());
    if (m_draft.empty()) return;
    const Rect start = CaretArea(m_caret);
    PaintBar(painter, {start.x, start.y, caret.x - start.x, DraftLine}, m_label->Tint());
}
