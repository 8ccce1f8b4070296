/*
 * Shows the chosen option in a label and, while open, a list with one button for each option. Open
 * copies the pattern item for every option and Close destroys the copies; whether it is open is
 * read from the list's active flag alone. Choosing ends in SetValue, which updates the label and
 * tells Changed.
 */
#include "engine/ui/Dropdown.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

COMPONENT(Dropdown)

void Dropdown::OnCreate() {
    Control::OnCreate();
    if (m_item) m_item->SetActive(false);
    Close();
    Show();
}

void Dropdown::OnDisable() {
    Control::OnDisable();
    Close();
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    m_options = std::move(options);
    Close();
    // Fits the old choice to the new options: of three options, 4 becomes 2, and Changed is told.
    // Show must follow, since the same index may now stand for another text.
    SetValue(m_value);
    Show();
}

void Dropdown::SetValue(int value) {
    // Without options the range is 0 to 0.
    value = std::clamp(value, 0, std::max(0, static_cast<int>(m_options.size()) - 1));
    if (m_value == value) return;
    m_value = value;
    Show();
    Changed(Node(), value);
}

void Dropdown::Show() {
    if (m_label) m_label->SetText(m_options.empty() ? std::string() : m_options.at(m_value));
}

void Dropdown::Open() {
    if (!m_list || !m_item || IsOpen()) return;
    Scenode& room = *m_item->Parent();
    for (int i = 0; i < static_cast<int>(m_options.size()); ++i) {
        Scenode& item = m_item->Clone(room);
        item.SetActive(true);
        for (const Ref<Text>& text : item.GetInChildren<Text>(true)) text->SetText(m_options[i]);
        item.GetOrAdd<Button>().Clicked.AddFor(Ref<const Tracked>(this), [this, i] {
            // Closes first, so listeners of Changed find the list shut.
            Close();
            SetValue(i);
        });
    }
    m_list->SetActive(true);
}

void Dropdown::Close() {
    if (!m_list) return;
    m_list->SetActive(false);
    if (!m_item) return;
    const Scenode& room = *m_item->Parent();
    // Destroys whatever stands behind the pattern item, so nothing else may be placed there. Going
    // backwards keeps the remaining indices right.
    for (int i = room.ChildCount() - 1; i > m_item->SiblingIndex(); --i) room.Child(i).Destroy();
}

bool Dropdown::Wants(PointerAct act) const {
    return act == PointerAct::Click || act == PointerAct::Select || act == PointerAct::Deselect || Control::Wants(act);
}

void Dropdown::OnPointer(const PointerEvent& event) {
    Control::OnPointer(event);
    if (event.act == PointerAct::Deselect) Close(); // the player went elsewhere
    if (event.act == PointerAct::Click && IsInteractable()) IsOpen() ? Close() : Open();
}
