#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/object/Signal.h"

/// Lets code listen to whatever pointers do to an object.
class EventTrigger : public Component, public PointerTarget {
public:
    using Callback = std::function<void(const PointerEvent&)>;
    /// The same callback may stand twice, and is then called twice.
    void Add(PointerAct act, Callback callback);
    void Clear() { m_entries.clear(); }

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;

private:
    std::vector<std::pair<PointerAct, std::shared_ptr<Callback>>> m_entries;
};
