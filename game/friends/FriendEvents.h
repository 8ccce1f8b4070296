#pragma once
#include "client/events/EventCode.h"

// What is told of friends.
inline constexpr EventCode<> OP_UPDATE_FRIEND{7011}, OP_UPDATE_FRIENDAPPLY{7012}, OP_UPDATE_FRIENDFIND{7013};
