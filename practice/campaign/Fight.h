#pragma once
#include "practice/campaign/Fighters.h"

namespace proto {
class BattleReportRecordInfo;
}

namespace practice {

/// Fights a whole battle out, and tells it as the game shows it.
proto::BattleReportRecordInfo Fight(World& world, std::vector<Fighter> attackers, std::vector<Fighter> defenders);
}
