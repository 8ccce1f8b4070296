#pragma once
#include "client/events/EventCode.h"

// Events about the shops, stamina and recharge.
inline constexpr EventCode<> OP_CHANGE_SHOP_ITEM{4204}, OP_CHANGE_BUY_SHOP_ITEM{4205}, OP_CHANGE_BUY_POWER_OK{4218},
    OP_CHANGE_BUY_POWER_NO{4219}, OP_CHANGE_GET_BUY_POWER_UI{4220}, OP_GC_RECHARGE{4227};
