#include "game/battle/SkillPlaces.h"
#include "engine/object/Log.h"
#include "game/battle/BattleReportManager.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "tables/skillconfig.h"

namespace {
constexpr float AttackDistance = 1.8f;

/// The figure that the attacker runs to. Places in a row or a column are always looked for on the right side.
Ref<RoleBase> MoveTarget(const RoleBase& attacker, const Ref<RoleBase>& target, uint32_t moveType) {
    using namespace SkillPlaces;
    const auto at = [](TeamSide side, int place) {
        const Ref<RoleBase> role = BattleRoleInfoMgr::Instance().GetRole(side, place);
        if (!role) Log::Info(side == TeamSide::OP_RIGHT ? "在boss里" : "在hero里", "查找不到posindex为 ---- ", place);
        return role;
    };
    switch (moveType) {
    case OP_TARGET_FRONT:
    case OP_TARGET_BACK: return target;
    case OP_TARGET_ROW_FRONT: return at(TeamSide::OP_RIGHT, target->Lane());
    case OP_TARGET_COL_FRONT: return at(TeamSide::OP_RIGHT, target->IsInFront() ? 1 : 1 + Lanes);
    case OP_SELF_TEAM_FRONT: return target->IsInFront() ? at(attacker.teamSide, 1) : nullptr;
    case OP_ENEMY_TEAM_FRONT: return target->IsInFront() ? at(TeamSide::OP_RIGHT, 1) : nullptr;
    default: return nullptr;
    }
}
}

SkillPlaces::Goal SkillPlaces::WhereTo(const MultiAttackSkillContent& stage) {
    if (!stage.SkillConfig || !stage.Atker || stage.Defer.empty()) return {};
    const uint32_t moveType = stage.SkillConfig->attack_place;
    if (moveType == OP_MIDDLE_IN_SCENE) return {true};
    const Ref<RoleBase> target = MoveTarget(*stage.Atker, stage.Defer.front(), moveType);
    if (!target || target->IsDead) return {};
    const bool isBehind = moveType >= OP_SELF_TEAM_FRONT, isLeft = stage.Atker->teamSide == TeamSide::OP_LEFT;
    return {true, target, isBehind == isLeft ? AttackDistance : -AttackDistance};
}

std::vector<Ref<RoleBase>> SkillPlaces::Anchor(Ref<RoleBase> attacker, Ref<RoleBase> target, int castPos) {
    if (castPos == CasterSelf) return {attacker};
    if (castPos == TargetCenter) return {target};
    if (castPos < CasterSelfTeamCenter || castPos > TargetColCenter) return {};

    const bool isOwn = castPos < TargetTeamCenter;
    const RoleBase& near = isOwn ? *attacker : *target;
    std::vector<Ref<RoleBase>> found;
    for (const Ref<RoleBase>& role : BattleRoleInfoMgr::Instance().AllRolesInBattle) {
        if (!role || role->teamSide != near.teamSide || role->IsDead) continue;
        if ((castPos == CasterSelfRowCenter || castPos == TargetRowCenter) && role->IsInFront() != near.IsInFront())
            continue;
        if ((castPos == CasterSelfColCenter || castPos == TargetColCenter) && role->Lane() != near.Lane()) continue;
        found.push_back(role);
    }
    if (found.empty()) found.push_back(isOwn ? attacker : target);
    return found;
}
