#include "engine/input/EventTrigger.h"

COMPONENT(EventTrigger)

void EventTrigger::Add(PointerAct act, Callback callback) {
    m_entries.emplace_back(act, std::make_shared<Callback>(std::move(callback)));
}

bool EventTrigger::Wants(PointerAct act) const {
    return std::ranges::any_of(m_entries, [act](const auto& entry) { return entry.first == act; });
}

void EventTrigger::OnPointer(const PointerEvent& event) {
    for (const auto& [act, callback] : std::vector(m_entries))
        if (act == event.act) (*callback)(event);
}
