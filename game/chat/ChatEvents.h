#pragma once
#include "client/events/EventCode.h"

// Events about chat.
inline constexpr EventCode<> OP_UPDATE_CHAT{7001};
