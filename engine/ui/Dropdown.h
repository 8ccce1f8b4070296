#pragma once
#include "engine/ui/Control.h"

class Text;

/// Shows the chosen one of several texts, and all of them when it is clicked.
class Dropdown : public Control {
public:
    /// Told only of real changes, also of those made by code.
    ControlEvent<int> Changed;

    const std::vector<std::string>& Options() const { return m_options; }
    void SetOptions(std::vector<std::string> options);
    /// The index of the chosen option.
    int Value() const { return m_value; }
    void SetValue(int value);
    bool IsOpen() const { return m_list && m_list->IsActiveSelf(); }
    void Open();
    void Close();

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;

private:
    SETTINGS_MORE(Dropdown, Control, Changed, m_options, m_value, m_label, m_list, m_item)
    void OnCreate() override;
    void OnDisable() override;
    void Show();

    std::vector<std::string> m_options;
    int m_value = 0;
    Ref<Text> m_label;   // the chosen text
    Ref<Scenode> m_list; // hidden while it is closed
    Ref<Scenode> m_item; // in the list, with a text in it; each option gets a copy
};
