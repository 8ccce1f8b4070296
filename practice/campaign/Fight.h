#pragma once
#include "practice/campaign/Fighters.h"

namespace proto {
class BattleReportRecordInfo;
}

namespace practice {

/// Fights a whole battle and returns the report that the game shows.
proto::BattleReportRecordInfo Fight(World& world, std::vector<Fighter> attackers, std::vector<Fighter> defenders);
}
