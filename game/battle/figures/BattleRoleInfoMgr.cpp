#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "engine/object/Log.h"
#include "game/battle/figures/RenderRole.h"
#include "game/battle/figures/RoleManage.h"
#include "message/proto/battle_message_desc.pb.h"

void BattleRoleInfoMgr::InitUnits(const proto::BattleReportRecordInfo& report) {
    const RoleManage& placed = RoleManage::Instance();
    for (const proto::FightUnitInfo& unit : report.fightunitinfoinitialdefenders()) {
        const auto standsThere = [&](const auto& role) { return role->PosIndex == unit.positionindex(); };
        const auto found = std::ranges::find_if(placed.MonsterList(), standsThere);
        Bind(found == placed.MonsterList().end() ? nullptr : found->get(), unit, TeamSide::OP_RIGHT);
    }
    AttackTemplates.clear();
    for (const proto::FightUnitInfo& unit : report.fightunitinfoinitialattackers()) {
        AttackTemplates.push_back(unit.templateid());
        Bind(placed.GetRoleByUUID(unit.uuid()), unit, TeamSide::OP_LEFT);
    }
}

void BattleRoleInfoMgr::Bind(Ref<RoleBase> role, const proto::FightUnitInfo& unit, TeamSide side) {
    if (!role) return Log::Warning("nobody stands where the report has ", unit.id());
    role->fightID = unit.id();
    if (Ref<RoleBase>& known = m_byFightId[unit.id()]; !known) known = role;
    if (!std::exchange(role->isInit, true)) {
        role->teamSide = side;
        role->PosIndex = unit.positionindex();
        role->Hp = unit.hp();
        role->HpMax = unit.hpmax();
        role->Energy = unit.anger();
        role->EnergyMax = 1000;
        if (role->Render) {
            role->Render->KeepPlace();
            RoleItemLogic& hud = role->Render->Hud();
            hud.SetBloodActive(true);
            hud.SetLevelActive(false);
            hud.Resetblood(static_cast<float>(role->HpMax), static_cast<float>(role->EnergyMax),
                           static_cast<float>(role->Hp), static_cast<float>(role->Energy));
        }
    }
    if (std::ranges::find(AllRolesInBattle, role) == AllRolesInBattle.end()) AllRolesInBattle.push_back(role);
}

Ref<RoleBase> BattleRoleInfoMgr::GetRoleByFightID(std::string_view fightID) const {
    const auto found = m_byFightId.find(fightID);
    return found == m_byFightId.end() ? nullptr : found->second;
}

Ref<RoleBase> BattleRoleInfoMgr::GetRole(TeamSide side, int place) const {
    for (const Ref<RoleBase>& role : AllRolesInBattle)
        if (role && role->teamSide == side && role->PosIndex == place) return role;
    return nullptr;
}

float BattleRoleInfoMgr::TeamLife(TeamSide side) const {
    float life = 0, most = 0;
    for (const Ref<RoleBase>& role : AllRolesInBattle) {
        if (!role || role->teamSide != side || !role->Render) continue;
        life += role->Render->Hud().Blood();
        most += static_cast<float>(role->HpMax);
    }
    return most > 0 ? life / most : 0;
}

void BattleRoleInfoMgr::ClearRole() {
    AttackTemplates.clear();
    AllRolesInBattle.clear();
    m_byFightId.clear();
}
