#pragma once
#include "client/events/EventCode.h"

// What is told of red points.
inline constexpr EventCode<> OP_GET_RED_POINT{4222}, OP_GET_RED_POINT_UPDATE{4223};
