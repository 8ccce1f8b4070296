/*
 * Lets the player edit text that a label shows. Select and Deselect events lead to Begin and End,
 * and between them key events reach Type, which edits through Insert, Erase and Select. Those end
 * in Show, which rewrites the label from the text, the caret and the draft. Caret and selection
 * count characters, not bytes; Utf8::Offset turns them into byte positions where a string is cut.
 */
#include "engine/ui/InputField.h"
#include "engine/device/Desktop.h"
#include "engine/input/Pointers.h"
#include "engine/object/Clock.h"
#include "engine/text/Text.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Canvas.h"

COMPONENT(InputField)

namespace {
constexpr float Blink = 0.55f; // seconds between the caret's coming and going
constexpr float CaretWidth = 3, DraftLine = 2, SelectionOpacity = 0.3f;
constexpr std::string_view Dot = "●";
}

void InputField::OnCreate() {
    Control::OnCreate();
    if (!m_label) return;
    TextStyle style = m_label->Style();
    style.rich = false; // what players type is no markup
    style.wrap = m_lines;
    m_label->SetStyle(style);
    // The label's resting place must be read before the first Show, which shifts the label away
    // from it when a line is too long.
    if (const UIRect* rect = UIRect::Of(m_label->Node())) m_labelAt = rect->AnchoredPosition().x;
    Show();
}

void InputField::SetText(std::string_view text) {
    if (m_text == text) return;
    const int length = Utf8::Length(text);
    // While the player types, the caret stays where it was as far as the new text reaches: from 8
    // it drops to 5 in a text of five characters. Without focus it goes to the end. Both indexes
    // must fit before Change, since Show uses them with the new text.
    m_caret = m_isFocused ? std::min(m_caret, length) : length;
    m_selectedFrom = m_isFocused ? std::min(m_selectedFrom, length) : length;
    Change(std::string(text));
}

void InputField::Change(std::string text) {
    m_text = std::move(text);
    Show();
    // Listeners get a copy, so one that calls SetText doesn't alter the string that is still being
    // handed round.
    Changed(Node(), std::string(m_text));
}

// Focus

void InputField::Focus() { Pointers::Select(Node()); }

bool InputField::Wants(PointerAct act) const {
    // Before it has the focus, a drag moves the list that it stands in.
    return act == PointerAct::Select || act == PointerAct::Deselect || act == PointerAct::UpdateSelected ||
           (m_isFocused && act == PointerAct::Drag) || Control::Wants(act);
}

std::optional<int> InputField::IndexAt(const PointerEvent& event) const {
    if (!m_isFocused || !m_label || !event.camera) return std::nullopt;
    const std::optional<Vec2> at = event.camera->ScreenToPlane(event.position, m_label->Node());
    if (!at) return std::nullopt;
    // The label may also contain the draft and so be longer than the text; the index is held to
    // the text's own length.
    return std::min(m_label->CaretAt(*at), Utf8::Length(m_text));
}

void InputField::OnPointer(const PointerEvent& event) {
    switch (event.act) {
    case PointerAct::Select:
        if (IsInteractable()) Begin();
        break;
    case PointerAct::Deselect: End(); break;
    case PointerAct::Down:
        if (const std::optional<int> index = IndexAt(event)) Select(*index, *index);
        break;
    case PointerAct::Drag:
        // Only the caret follows the finger; the other end stays where Down put it.
        if (const std::optional<int> index = IndexAt(event)) Select(m_selectedFrom, *index);
        break;
    case PointerAct::UpdateSelected: {
        if (!IsInteractable()) return Pointers::Select(nullptr); // it was switched off while the player typed
        const bool wasShown = m_blink < Blink;
        // The phase runs from 0 to 1.1 seconds and the caret shows in the first half. Touch is
        // needed only when a frame crosses the middle or the end, as from 0.54 to 0.56.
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
    // A second Select event changes nothing, or the caret would jump and Type be registered twice.
    if (std::exchange(m_isFocused, true)) return;
    m_caret = m_selectedFrom = Utf8::Length(m_text);
    Keys::Happened().Add(*this, &InputField::Type);
    Show();
}

void InputField::End() {
    // Deselect and OnDisable both come here, and only the first gets through, so Ended is raised
    // once. The flag is down before Show runs, which would otherwise call StartTyping again after
    // StopTyping.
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
        // The finished text takes the place of the draft, which must be gone before Insert shows
        // the label again.
        m_draft.clear();
        Insert(input.text);
        break;
    case KeyInput::Composing:
        if (!input.text.empty()) Erase(SelectionStart(), SelectionEnd()); // the draft stands in its place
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
    if (input.control) return PressCommand(key);
    // With shift the far end of the selection stays put; without it both ends move and nothing is
    // selected.
    if (const std::optional<int> to = Destination(input)) return Select(input.shift ? m_selectedFrom : *to, *to);
    if (key == "Backspace" || key == "Delete") {
        // A selection is erased as it is. Without one, at caret 3, Backspace erases from 2 to 3
        // and Delete from 3 to 4. Backspace at 0 asks for -1 to 0, which Erase turns into nothing.
        const int one = HasSelection() ? 0 : 1;
        Erase(SelectionStart() - (key == "Backspace" ? one : 0), SelectionEnd() + (key == "Delete" ? one : 0));
    } else if (key == "Escape") {
        Pointers::Select(nullptr);
    } else if (key == "Return" || key == "Keypad Enter") {
        if (m_lines) return Insert("\n");
        Pointers::Select(nullptr);
        Submitted(Node(), std::string(m_text));
    }
}

void InputField::PressCommand(const std::string& key) {
    if (key == "A") Select(0, Utf8::Length(m_text));
    if (key == "V") Insert(Desktop::PasteText());
    // A password can be pasted and selected but neither copied nor cut: this returns before the
    // text is erased, too.
    if ((key != "C" && key != "X") || !HasSelection() || m_kind == Kind::Password) return;
    Desktop::CopyText(SelectedText());
    if (key == "X") Erase(SelectionStart(), SelectionEnd());
}

std::optional<int> InputField::Destination(const KeyInput& input) const {
    const std::string& key = input.text;
    const int length = Utf8::Length(m_text);
    if (key == "Home") return 0;
    if (key == "End") return length;
    // With 2 to 5 selected, Left goes to 2 and Right to 5, whichever end the caret is at.
    const bool leaves = HasSelection() && !input.shift; // to the side of what was selected
    if (key == "Left") return leaves ? SelectionStart() : std::max(m_caret - 1, 0);
    if (key == "Right") return leaves ? SelectionEnd() : std::min(m_caret + 1, length);
    if (!m_lines || !m_label || (key != "Up" && key != "Down")) return std::nullopt;
    const Rect caret = m_label->CaretPlace(m_caret);
    // Up and Down ask the label which index lies one caret height above or below the caret's
    // middle, at the same x.
    const float way = key == "Up" ? caret.height : -caret.height;
    return std::min(m_label->CaretAt({caret.x, caret.Center().y + way}), length);
}

// Changing

void InputField::Select(int from, int to) {
    const int length = Utf8::Length(m_text);
    m_selectedFrom = std::clamp(from, 0, length);
    m_caret = std::clamp(to, 0, length);
    Show();
}

std::string InputField::SelectedText() const {
    // Byte positions, not indexes: in "aéb" the characters from 1 to 2 are the bytes from 1 to 3.
    const size_t start = Utf8::Offset(m_text, SelectionStart());
    return m_text.substr(start, Utf8::Offset(m_text, SelectionEnd()) - start);
}

void InputField::Insert(std::string_view text) {
    std::string taken;
    // What is selected makes room, as it will be replaced: a full field with 3 characters selected
    // takes 3. If code has set a text beyond the limit, room can be negative and the loop takes
    // nothing.
    const int room = m_limit - Utf8::Length(m_text) + SelectionEnd() - SelectionStart();
    int count = 0;
    for (size_t at = 0; at < text.size() && count < room;) {
        const char32_t character = Utf8::Next(text, at);
        const bool allowed = m_kind == Kind::Digits ? character >= '0' && character <= '9'
                                                    : character >= ' ' || (character == '\n' && m_lines);
        // Characters that are refused are skipped without using up room, so "1a2" gives "12" in a
        // field for digits.
        if (!allowed || character == Utf8::Unknown) continue;
        Utf8::Append(taken, character);
        ++count;
    }
    // When nothing is left to insert, the selected text survives. Show still has to run, because
    // Type may just have cleared a draft that the label displays.
    if (taken.empty()) return Show();
    // Both offsets come from the old selection, so they are taken before the next line moves the
    // caret.
    const size_t start = Utf8::Offset(m_text, SelectionStart()), end = Utf8::Offset(m_text, SelectionEnd());
    m_caret = m_selectedFrom = SelectionStart() + count;
    Change(Str(m_text.substr(0, start), taken, m_text.substr(end)));
}

void InputField::Erase(int from, int to) {
    from = std::max(from, 0);
    const size_t start = Utf8::Offset(m_text, from), end = Utf8::Offset(m_text, to);
    // An empty range returns before Change, so no listener hears of it.
    if (start >= end) return;
    m_caret = m_selectedFrom = from;
    Change(m_text.substr(0, start) + m_text.substr(end));
}

// Showing

void InputField::Show() {
    // The blink starts anew with each change, which keeps the caret visible while the player types
    // or moves it.
    m_blink = 0;
    Touch();
    if (m_hint) m_hint->SetActive(m_text.empty() && m_draft.empty());
    if (!m_label) return;
    std::string shown = m_text;
    if (m_kind == Kind::Password) {
        shown.clear();
        // One dot for each character, so that caret indexes mean the same in the label as in the
        // text.
        for (int i = Utf8::Length(m_text); i > 0; --i) shown += Dot;
    }
    // The draft exists only in the label, not in the text. With "ab", the caret at 1 and the draft
    // "xy", the label reads "axyb" and the caret is drawn at 3, hence the draft's length added
    // below.
    shown.insert(Utf8::Offset(shown, m_caret), m_draft);
    m_label->SetText(shown);

    UIRect* rect = UIRect::Of(m_label->Node());
    if (!m_lines && rect) { // a long line moves so that the caret stays in sight
        const Rect caret = m_label->CaretPlace(m_caret + Utf8::Length(m_draft)), area = rect->Area();
        // With the caret at 310 and the right edge at 300, the label moves 310 + 3 - 300 = 13 to
        // the left of its resting place. Without focus it returns there.
        const float hidden = m_isFocused ? std::max(0.0f, caret.x + CaretWidth - area.Right()) : 0;
        rect->SetAnchoredPosition({m_labelAt - hidden, rect->AnchoredPosition().y});
    }
    const Ref<Canvas> canvas = m_isFocused ? Canvas::Above(Node()) : nullptr;
    if (!canvas || !canvas->ShownBy()) return;
    const Rect caret = CaretArea(m_caret + Utf8::Length(m_draft));
    const Affine place = Node().ToWorld();
    const Vec3 low = canvas->ShownBy()->WorldToScreen(place * Vec3{caret.x, caret.y}),
               high = canvas->ShownBy()->WorldToScreen(place * Vec3{caret.Right(), caret.Top()});
    // Each Show passes on the caret's rectangle on the screen anew, since it moves with the text.
    Keys::StartTyping({low.x, low.y, high.x - low.x, high.y - low.y});
}

Rect InputField::CaretArea(int index) const {
    const Rect caret = m_label->CaretPlace(index);
    Vec3 corner{caret.x, caret.y};
    // The caret's corner is carried from the label's space through each parent up to this object.
    // Callers must have checked that there is a label.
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
    if (HasSelection()) PaintSelection(painter);
    const Rect caret = CaretArea(m_caret + Utf8::Length(m_draft));
    if (m_blink < Blink) painter.Fill(caret, m_label->Tint());
    if (m_draft.empty()) return;
    // The draft is underlined from the caret's place before it to the place after it.
    const Rect start = CaretArea(m_caret);
    painter.Fill({start.x, start.y, caret.x - start.x, DraftLine}, m_label->Tint());
}

void InputField::PaintSelection(Painter& painter) const {
    const UIRect* rect = UIRect::Of(Node());
    const Color tint = m_label->Tint(), color{tint.r, tint.g, tint.b, tint.a * SelectionOpacity};
    // Goes through the selection caret by caret and gathers neighbours of equal height in one bar,
    // which is painted when the line changes.
    Rect bar = CaretArea(SelectionStart());
    const auto paint = [&](float end) {
        // A long line is shifted partly out of the field, so bars are cut off at the field's
        // sides.
        const float left = rect ? std::max(bar.x, rect->Area().x) : bar.x,
                    right = rect ? std::min(end, rect->Area().Right()) : end;
        if (right > left) painter.Fill({left, bar.y, right - left, bar.height}, color);
    };
    float end = bar.x;
    for (int i = SelectionStart() + 1; i <= SelectionEnd(); ++i) {
        const Rect next = CaretArea(i);
        if (next.y != bar.y) { // the line before ends with a break, which gets a little room
            // The extra quarter of the height also lets an empty line show as selected, where the
            // bar would have no width.
            paint(end + bar.height / 4);
            bar = next;
        }
        end = next.x;
    }
    paint(end);
}
