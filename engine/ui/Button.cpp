/*
 * Turns a click into Touched, then Clicked, but only while the button is awake and interactable.
 */
#include "engine/ui/Button.h"

COMPONENT(Button)

void Button::Click() {
    if (!IsAwake() || !IsInteractable()) return;
    Touched(Node());
    Clicked(Node());
}

void Button::OnPointer(const PointerEvent& event) {
    if (event.act == PointerAct::Click)
        Click();
    else
        Control::OnPointer(event);
}
