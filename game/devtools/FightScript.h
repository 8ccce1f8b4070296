#pragma once
#include <string>
#include <vector>

namespace proto {
class GCMissionBattleReportBuf;
}

/// A made-up battle, for samples and tests. A turn is written like "H0 1401 E0 -320 E1 -510! E1 b1 E2 miss": the
/// attacker, the skill, then each target with what happens to it. "b1" puts the buff 1 on, "x1" takes it off, "t1:-50"
/// is what it takes before the turn, "a-200" changes the energy.
struct FightScript {
    std::vector<int> heroes, enemies; // character and enemyarmy, by their places; 0 leaves one empty
    std::vector<std::string> turns;
    int life = 1000; // of each figure

    /// Makes the figures, puts them on the battlefield if there is one, and tells who won.
    proto::GCMissionBattleReportBuf Fight(int result = 1) const;
};
