#pragma once
#include "client/events/EventCode.h"

// What is told of chat.
inline constexpr EventCode<> OP_UPDATE_CHAT{7001};
