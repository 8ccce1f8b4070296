#pragma once
#include "engine/ui/Control.h"

class ToggleGroup;

/// Is on or off, and changes when it is clicked.
class Toggle : public Control {
public:
    /// Told only of real changes, also of those made by code.
    ControlEvent<bool> Changed;

    bool IsOn() const { return m_isOn; }
    void SetOn(bool on);

    bool Wants(PointerAct act) const override { return act == PointerAct::Click || Control::Wants(act); }
    void OnPointer(const PointerEvent& event) override;

private:
    friend class ToggleGroup;
    SETTINGS_MORE(Toggle, Control, Changed, m_isOn, m_group, m_mark, m_onPicture, m_onColor)
    void OnCreate() override;
    const std::shared_ptr<Sprite>& RestPicture() const override;
    void Change(bool on);
    void Show();

    Ref<ToggleGroup> m_group; // without one of its own, that on its parent, if there is one
    Ref<Scenode> m_mark;      // shows only while it is on
    std::shared_ptr<Sprite> m_onPicture;
    std::optional<Color> m_onColor; // of the texts on it while it is on
    std::vector<std::pair<Ref<Graphic>, Color>> m_offColors;
    bool m_isOn = false;
};

/// Of its toggles at most one is on, and stays on until another is. Switching one on first switches off the one before,
/// and tells of that first.
class ToggleGroup : public Component {
public:
    /// The toggle that is on, if any.
    Ref<Toggle> Current() const;

private:
    friend class Toggle;
    SETTINGS(ToggleGroup)
    std::vector<Ref<Toggle>> m_toggles;
};
