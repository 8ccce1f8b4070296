#pragma once
#include "game/battle/figures/RoleBase.h"
#include <vector>

struct MultiAttackSkillContent;

/// Where on the battlefield a skill leads its user, and where its effects come.
namespace SkillPlaces {
/// How an attacker moves; the numbers are those of `skillconfig.attack_place`.
enum AttackMoveType {
    OP_HOLD_STANDING = 1,
    OP_TARGET_FRONT,
    OP_MIDDLE_IN_SCENE,
    OP_TARGET_ROW_FRONT,
    OP_TARGET_COL_FRONT,
    OP_SELF_TEAM_FRONT,
    OP_ENEMY_TEAM_FRONT,
    OP_TARGET_BACK
};
/// Where an effect comes; the numbers are the rows of "skill_cast_position". A row stands side by side, a column one
/// behind the other.
enum EffectCastPos {
    CasterSelf = 1,
    TargetCenter,
    SceneCenter,
    CasterSelfTeamCenter,
    CasterSelfRowCenter,
    CasterSelfColCenter,
    TargetTeamCenter,
    TargetRowCenter,
    TargetColCenter
};

struct Goal {
    bool moves = false;
    Ref<RoleBase> target; // none: the middle of the scene
    float beside = 0;     // world units to the target's right
};
Goal WhereTo(const MultiAttackSkillContent& stage);

/// The figures in whose middle an effect appears; without any, it appears in the middle of the scene.
std::vector<Ref<RoleBase>> Anchor(Ref<RoleBase> attacker, Ref<RoleBase> target, int castPos);
}
