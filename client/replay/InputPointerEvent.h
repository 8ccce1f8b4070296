#pragma once
#include "client/input/InputEvents.h"

/// The mouse or a finger did something. Most controls act on that by themselves, so a recording needs it beside what
/// they report.
class InputPointerEvent : public InputEvent<InputPointerEvent, IInputOperationEventBase> {
public:
    int m_kind = 0;
    Vec2 m_place; // in parts of the screen, from the lower left corner
    int m_pointer = 0;
    Vec2 m_wheel;

    /// From now on pointer input is also reported as such events.
    static void Record();
    /// From now on only such events move pointers; the real ones are ignored.
    static void PlayBack();
};
DESCRIBE_MORE(InputPointerEvent, IInputOperationEventBase, m_kind, m_place, m_pointer, m_wheel)
