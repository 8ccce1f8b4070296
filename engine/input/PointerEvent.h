#pragma once
#include "engine/object/Scenode.h"

class Camera;

/// What pointers do to objects. A pointer is the mouse or a finger.
enum class PointerAct : uint8_t {
    Enter,
    Exit,
    Down,
    Up,
    Click, // released over the object that it was pressed on; comes after Up
    Grip,  // pressed where a drag would be this object's
    BeginDrag,
    Drag,
    EndDrag,
    Wheel,
    Select, // it is the object that keys and text go to from now on
    Deselect,
    UpdateSelected // once a frame while selected
};
DESCRIBE_ENUM(PointerAct, Enter, Exit, Down, Up, Click, Grip, BeginDrag, Drag, EndDrag, Wheel, Select, Deselect,
              UpdateSelected)

/// Something that a pointer did. Positions are pixels from the lower left corner of the screen.
struct PointerEvent {
    PointerAct act;
    int pointer = 0; // 0 is the mouse or the first finger
    Vec2 position, pressPosition;
    Vec2 delta;         // since this pointer's last event
    Vec2 wheel;         // notches, up and right positive
    Ref<Scenode> hit;   // the topmost object under the pointer
    Ref<Camera> camera; // that shows what is pressed, or else what is hit
};

/// A component that answers to pointers. An act goes to the nearest object, from the topmost one under the pointer
/// upwards, that has an awake component wanting it; there it reaches all that do, in their order.
class PointerTarget {
public:
    virtual bool Wants(PointerAct act) const = 0;
    virtual void OnPointer(const PointerEvent& event) = 0;

protected:
    ~PointerTarget() = default;
};

/// A component that may close its object, and all below it, to pointers. What lies behind stays covered.
class PointerGate {
public:
    virtual bool LetsPointersIn() const = 0;

protected:
    ~PointerGate() = default;
};
