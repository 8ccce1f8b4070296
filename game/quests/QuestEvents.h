#pragma once
#include "client/events/EventCode.h"

namespace proto {
class GCDailyQuestListBuf;
class GCDrawDailyQuestRewardBoxBuf;
class GCFinishDailyQuestBuf;
class GCFinishQuestBuf;
}

// Events about quests.
inline constexpr EventCode<> OP_TASK_MAIN_UPDATA{2110};
inline constexpr EventCode<proto::GCFinishDailyQuestBuf> OP_TASK_DAILY_REWARD{2107};
inline constexpr EventCode<proto::GCFinishQuestBuf> OP_TASK_MAIN_REWARD{2108};
inline constexpr EventCode<proto::GCDailyQuestListBuf> OP_TASK_DAIlY_SHOW{2109};
inline constexpr EventCode<proto::GCDrawDailyQuestRewardBoxBuf> OP_TASK_DAILY_BOXUIUPDATE{2201};
