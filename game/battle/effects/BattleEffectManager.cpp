#include "game/battle/effects/BattleEffectManager.h"
#include "client/assets/ResourceManager.h"
#include "engine/scene/Template.h"
#include "game/battle/BattleTables.h"
#include "tables/born_animation.h"
#include "tables/skill_effect_res.h"
#include "tables/skill_show.h"
#include "tables/skillconfig.h"

namespace {
int ShowOf(int id, SkillShowStyle style) {
    const BattleDataManager& tables = BattleDataManager::Tables();
    if (style == SkillShowStyle::OP_BORN_SKILL) return tables.BornAnimData.At(id).effect_id;
    const skillconfigCSVData& skill = tables.Skill.At(id);
    return style == SkillShowStyle::OP_START_SKILL ? skill.start_skill_show : skill.execute_skill_show;
}
}

Ref<Scenode> BattleEffectManager::CreateScreenShakeEffect(int id, SkillShowStyle style) {
    Ref<Scenode>& effect = EffList[id];
    if (effect) return effect;
    const BattleDataManager& tables = BattleDataManager::Tables();
    const int first = tables.SkillShow.At(ShowOf(id, style)).effect_id.at(0);
    return effect = ResourceManager::Hold<Template>(tables.Effect.At(first).res_path)->Create();
}
