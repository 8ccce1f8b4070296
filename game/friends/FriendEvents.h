#pragma once
#include "client/events/EventCode.h"

// Events about friends.
inline constexpr EventCode<> OP_UPDATE_FRIEND{7011}, OP_UPDATE_FRIENDAPPLY{7012}, OP_UPDATE_FRIENDFIND{7013};
