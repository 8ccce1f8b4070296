#pragma once
#include "client/events/EventCode.h"

// Events about the bag.
inline constexpr EventCode<> OP_BAG_SELECTED_STATE{4301}, OP_BAG_ITEM_UPDATA{4302}, OP_BAG_DRAGOVER{4303};
