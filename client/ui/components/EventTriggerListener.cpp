#include "client/ui/components/EventTriggerListener.h"

COMPONENT(EventTriggerListener)

const EventTriggerListener::VoidDelegate* EventTriggerListener::Of(PointerAct act) const {
    switch (act) {
    case PointerAct::Click: return &onClick;
    case PointerAct::Down: return &onDown;
    case PointerAct::Enter: return &onEnter;
    case PointerAct::Exit: return &onExit;
    case PointerAct::Up: return &onUp;
    case PointerAct::Select: return &onSelect;
    case PointerAct::UpdateSelected: return &onUpdateSelect;
    default: return nullptr;
    }
}

bool EventTriggerListener::Wants(PointerAct act) const {
    const VoidDelegate* listener = Of(act);
    return listener && *listener;
}

void EventTriggerListener::OnPointer(const PointerEvent& event) {
    if (const VoidDelegate listener = *Of(event.act)) listener(Node());
}
