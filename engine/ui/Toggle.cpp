#include "engine/ui/Toggle.h"
#include "engine/text/Text.h"

COMPONENT(Toggle)
COMPONENT(ToggleGroup)

void Toggle::OnCreate() {
    Control::OnCreate();
    if (const Ref<Scenode> parent = Node().Parent(); !m_group && parent) m_group = parent->Get<ToggleGroup>();
    if (m_group) {
        if (m_group->Current()) m_isOn = false; // only one at a time, also when a template says otherwise
        std::erase_if(m_group->m_toggles, [](const Ref<Toggle>& toggle) { return !toggle; });
        m_group->m_toggles.push_back(this);
    }
    Show();
}

void Toggle::SetOn(bool on) {
    if (m_isOn == on) return;
    if (!m_group) return Change(on);
    if (!on) return; // another one has to be switched on instead
    m_isOn = true;   // listeners that hear of the others being off find this one on
    Show();
    // Any of them may lead to the choice of yet another one.
    for (const Ref<Toggle>& other : std::vector(m_group->m_toggles))
        if (m_isOn && other && other->m_isOn && other != Ref<Toggle>(this)) other->Change(false);
    if (m_isOn) Changed(Node(), true);
}

void Toggle::Change(bool on) {
    m_isOn = on;
    Show();
    Changed(Node(), on);
}

void Toggle::Show() {
    if (m_mark) m_mark->SetActive(m_isOn);
    if (m_onPicture) ShowState();
    if (!m_onColor) return;
    for (const auto& [text, color] : std::exchange(m_offColors, {}))
        if (text) text->SetTint(color);
    if (!m_isOn) return;
    for (const Ref<Text>& text : Node().GetInChildren<Text>(true)) {
        m_offColors.emplace_back(text, text->Tint());
        text->SetTint(*m_onColor);
    }
}

const std::shared_ptr<Sprite>& Toggle::RestPicture() const { return m_isOn ? m_onPicture : Control::RestPicture(); }

void Toggle::OnPointer(const PointerEvent& event) {
    if (event.act != PointerAct::Click) return Control::OnPointer(event);
    if (!IsInteractable()) return;
    Touched(Node());
    SetOn(!m_isOn);
}

Ref<Toggle> ToggleGroup::Current() const {
    for (const Ref<Toggle>& toggle : m_toggles)
        if (toggle && toggle->IsOn()) return toggle;
    return nullptr;
}
