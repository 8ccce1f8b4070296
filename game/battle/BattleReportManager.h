#pragma once
#include "client/app/Singleton.h"
#include "game/battle/figures/RoleBase.h"
#include <deque>
#include <vector>

struct skill_showCSVData;
struct skillconfigCSVData;
namespace proto {
class BattleReportRecordInfo;
}

/// What becomes of something that lasts. The numbers are the report's.
enum class BuffStatus { NoBuff = 0, Add = 1, Ing = 2, Remove = 3, Overlay = 4, RemoveBySkill = 5 };
enum class BattleResult { Tie = 0, Attacker = 1, Defender = 2 };

/// One thing that happens to somebody.
struct MultiAttackReportItem {
    Ref<RoleBase> Defender;
    int Skillid = 0;
    bool IsCritica = false, IsMissed = false;
    std::vector<int64_t> Hp, Anger; // changes, in the report's order
    int buffId = 0;
    BuffStatus buffStatus = BuffStatus::NoBuff;
};

/// A stage of somebody's turn: who does what, and what comes of it.
struct MultiAttackSkillContent {
    int SkillId = 0; // 0: things happen without one
    Ref<RoleBase> Atker;
    std::vector<Ref<RoleBase>> Defer;               // in the order in which they are met
    std::vector<MultiAttackReportItem> LastingList; // what burns or heals by itself, before anything else
    std::vector<MultiAttackReportItem> SkillReportList, NoskillReportList;
    // None when a table lacks them, or there is nothing to show.
    const skillconfigCSVData* SkillConfig = nullptr;
    const skill_showCSVData *StartSkillShow = nullptr, *ExecuteSkillShow = nullptr;
};

/// The battle that the server reports, in the order in which it is shown.
class BattleReportManager : public Singleton<BattleReportManager> {
public:
    using Stages = std::deque<MultiAttackSkillContent>;

    Stages stages;
    BattleResult BattleRet = BattleResult::Tie;

    /// Takes the last report in place of the one before, and tells OP_BATTLE_NEW_START. False when there is none.
    bool RecvReport();
    /// Also names the standing figures as the report does.
    void ProcessRoundData(const proto::BattleReportRecordInfo& report);
};
