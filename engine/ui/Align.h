#pragma once
#include "engine/object/Describe.h"
#include "engine/object/Math.h"

/// Where something stands in the room it has.
enum class Align : uint8_t {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
DESCRIBE_ENUM(Align, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter,
              LowerRight)

/// The same as parts of the room, from its lower left corner.
constexpr Vec2 PartsOf(Align align) {
    const int place = static_cast<int>(align);
    return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}
