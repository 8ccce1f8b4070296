#pragma once
#include "engine/ui/Control.h"

/// Tells when it is clicked.
class Button : public Control {
public:
    ControlEvent<> Clicked;

    /// Makes this the only listener from code. Does nothing when the template has given the button listeners.
    template<class F> void AddListenerOne(F listener) {
        if (Clicked.TemplateListenerCount() > 0) return;
        Clicked.Clear();
        Clicked.Add(std::move(listener));
    }
    /// Clicks it, as a pointer would.
    void Click();

    bool Wants(PointerAct act) const override { return act == PointerAct::Click || Control::Wants(act); }
    void OnPointer(const PointerEvent& event) override;

private:
    SETTINGS_MORE(Button, Control, Clicked)
};
