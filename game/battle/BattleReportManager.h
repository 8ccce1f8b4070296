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

/// What happens to a buff. The numbers are the report's.
enum class BuffStatus { NoBuff = 0, Add = 1, Ing = 2, Remove = 3, Overlay = 4, RemoveBySkill = 5 };
enum class BattleResult { Tie = 0, Attacker = 1, Defender = 2 };

/// One thing that happens to a figure.
struct MultiAttackReportItem {
    Ref<RoleBase> Defender;
    int Skillid = 0;
    bool IsCritica = false, IsMissed = false;
    std::vector<int64_t> Hp, Anger; // changes, in the report's order
    int buffId = 0;
    BuffStatus buffStatus = BuffStatus::NoBuff;
};

/// A stage of a figure's turn: its skill, its targets, and what happens to them.
struct MultiAttackSkillContent {
    int SkillId = 0; // 0: none
    Ref<RoleBase> Atker;
    std::vector<Ref<RoleBase>> Defer;               // in the order in which they are met
    std::vector<MultiAttackReportItem> LastingList; // buffs, which act before anything else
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
    /// Also gives the figures on the battlefield the names that the report uses.
    void ProcessRoundData(const proto::BattleReportRecordInfo& report);
};
