#pragma once
#include "client/events/EventCode.h"

// Events about the tutorial.
inline constexpr EventCode<> OP_GUIDE_STEP_DISPOSE{6001}, OP_GUIDE_CLEAR_LISTENER{6002}, OP_GUIDE_FRESH_SORT{6003};
