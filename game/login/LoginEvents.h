#pragma once
#include "client/events/EventCode.h"

// Events about the login.
inline constexpr EventCode<> OP_SDK_LOGIN_TOKEN_BACK{2307};
