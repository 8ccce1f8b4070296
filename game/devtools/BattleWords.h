#pragma once
#include "game/devtools/TextUIData.h"

namespace proto {
class BattleReportRecordInfo;
class ReportItemInfo;
}

/// What happened in a battle, as lines of words for developers. Names can be clicked.
class BattleWords {
public:
    using Line = std::vector<TextData>;
    /// All that was done to somebody, in its order.
    static std::vector<Line> Of(const proto::BattleReportRecordInfo& battle);
    static Line AddAttackerAndVictim(const std::string& attacker, const proto::ReportItemInfo& reportItem);
};
