#pragma once
#include "client/input/InputEvents.h"
#include "engine/input/PointerEvent.h"
#include "engine/object/Signal.h"

// What `InputUIEventProxy` hears gestures from. They stand on the object that is to take them.

/// Reports when its object is pressed, when it has been held for a while, and when it is let go.
class LongPressAcceptor : public Component, public PointerTarget {
public:
    /// Gets `PressDown`, `LongPress` once a press, and `PressUp`.
    Signal<InputUIEventType> OnLongPress;
    float LongPressTime = 1; // seconds

    /// Forgets the present press.
    void ResetAcceptor() { m_isPress = false; }

    bool Wants(PointerAct act) const override { return act == PointerAct::Down || act == PointerAct::Up; }
    void OnPointer(const PointerEvent& event) override;

private:
    SETTINGS(LongPressAcceptor, LongPressTime)
    void OnEnable() override { ResetAcceptor(); }
    void OnFrame() override;

    float m_timer = 0;
    bool m_isPress = false, m_isDispatch = false;
};

/// Reports drags that begin on its object.
class DragAcceptor : public Component, public PointerTarget {
public:
    Signal<const PointerEvent&> m_OnBeginDrag, m_OnDrag, m_OnEndDrag;

    bool Wants(PointerAct act) const override {
        return act == PointerAct::BeginDrag || act == PointerAct::Drag || act == PointerAct::EndDrag;
    }
    void OnPointer(const PointerEvent& event) override;
};
