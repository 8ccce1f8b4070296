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

/// What templates call the same places, in the same order.
enum class AlignWord : uint8_t { top_left, top, top_right, left, middle, right, bottom_left, bottom, bottom_right };
DESCRIBE_ENUM(AlignWord, top_left, top, top_right, left, middle, right, bottom_left, bottom, bottom_right)

/// A place as parts of the room, from its lower left corner.
constexpr Vec2 PartsOf(Align align) {
    const int place = static_cast<int>(align);
    return {static_cast<float>(place % 3) / 2, 1 - static_cast<float>(place / 3) / 2};
}
