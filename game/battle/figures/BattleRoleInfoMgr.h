#pragma once
#include "client/app/Singleton.h"
#include "game/battle/figures/RoleBase.h"
#include <string_view>
#include <vector>

namespace proto {
class BattleReportRecordInfo;
class FightUnitInfo;
}

/// The figures that fight in the present battle, by the names that the report gives them.
class BattleRoleInfoMgr : public Singleton<BattleRoleInfoMgr> {
public:
    std::vector<int> AttackTemplates;            // of the report's attackers, in its order
    std::vector<Ref<RoleBase>> AllRolesInBattle; // the defenders first

    /// Gives the figures on the battlefield their names, life and energy. A unit without a figure is left out.
    void InitUnits(const proto::BattleReportRecordInfo& report);
    /// None when nobody has that name.
    Ref<RoleBase> GetRoleByFightID(std::string_view fightID) const;
    Ref<RoleBase> GetRole(TeamSide side, int place) const;
    /// How much of a side's life the player sees, 0 to 1.
    float TeamLife(TeamSide side) const;
    void ClearRole();

private:
    void Bind(Ref<RoleBase> role, const proto::FightUnitInfo& unit, TeamSide side);

    std::map<std::string, Ref<RoleBase>, std::less<>> m_byFightId; // a figure may have several names
};
