#pragma once
#include "engine/input/PointerEvent.h"
#include <functional>

/// What pointers do to an object, a place for one listener each:
///
///     EventTriggerListener::Get(Root().up_btn->Node()).onDown = [this](Scenode&) { StartRaising(); };
class EventTriggerListener : public Component, public PointerTarget {
public:
    using VoidDelegate = std::function<void(Scenode& node)>;
    VoidDelegate onClick, onDown, onEnter, onExit, onUp, onSelect, onUpdateSelect;

    /// The object's listener; it gets one when it has none.
    static EventTriggerListener& Get(Scenode& node) { return node.GetOrAdd<EventTriggerListener>(); }

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;

private:
    const VoidDelegate* Of(PointerAct act) const;
};
