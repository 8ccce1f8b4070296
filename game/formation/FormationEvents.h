#pragma once
#include "client/events/EventCode.h"
#include <string>

// Events about the formation before a battle.
inline constexpr EventCode<> OP_EM_BATTLE_WORK_ON{4001}, OP_EMBATTLE_FRESH_ITEMSTATE{4407};
inline constexpr EventCode<int64_t> OP_EMBATTLE_CLICK_ITEM{4405};
inline constexpr EventCode<std::string> OP_EMBATTLE_FRESH_HERO_HALOSTATE{4408}, OP_EMBATTLE_FRESH_ENEMY_HALOSTATE{4409};
