#pragma once
#include "client/events/EventCode.h"

// What is told of the main screens.
inline constexpr EventCode<> OP_MAINBTN_UPDATE{4226}, OP_UPDATE_TIME{6301}, OP_UPDATE_Main01{6302};
