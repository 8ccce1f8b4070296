#pragma once
#include "client/events/EventCode.h"

// What is told of a battle.
inline constexpr EventCode<> OP_BATTLE_RECEIVE_DATA{4401}, OP_BATTLE_RECORD_SEND{4402}, OP_BATTLE_ROUND_BEGIN{4403},
    OP_BATTLE_OVER{4404}, OP_BATTLE_ROUND_OVER{4406}, OP_BATTLE_NEW_START{4410}, OP_BATTLE_DATA_COMPLETE{4411};
