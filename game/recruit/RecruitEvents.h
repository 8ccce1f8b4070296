#pragma once
#include "client/events/EventCode.h"

// Events about recruiting.
inline constexpr EventCode<> OP_DRAWCARD_RETRUN{5502}, OP_DRAWCARD_FRESH_CARDPOOL{5504};
inline constexpr EventCode<int> OP_DRAWCARD_CHECKMONEY_RETURN{5501}, OP_DRAWCARD_SHAKEINGEND{5503};
