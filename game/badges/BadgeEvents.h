#pragma once
#include "client/events/EventCode.h"

// Events about red points.
inline constexpr EventCode<> OP_GET_RED_POINT{4222}, OP_GET_RED_POINT_UPDATE{4223};
