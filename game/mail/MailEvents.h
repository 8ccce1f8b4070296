#pragma once
#include "client/events/EventCode.h"
#include <string>

// Events about mail.
inline constexpr EventCode<> OP_MAIL_CHOOSE_ITEM{5301}, OP_MAIL_DELETED_FRESH_VIEW{5304};
inline constexpr EventCode<std::string> OP_OPEN_MAIL_OPTION_PAENL{5303};
