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

    /// From now on such events tell what reaches the game.
    static void Record();
    /// From now on they do it, and nobody else does.
    static void PlayBack();
};
DESCRIBE_MORE(InputPointerEvent, IInputOperationEventBase, m_kind, m_place, m_pointer, m_wheel)
