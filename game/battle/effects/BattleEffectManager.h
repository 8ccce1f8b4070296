#pragma once
#include "client/app/Singleton.h"
#include "engine/object/Scenode.h"
#include <map>

/// What an effect belongs to: a hero's entrance, or the start or execution of a skill.
enum class SkillShowStyle { OP_BORN_SKILL = 0, OP_START_SKILL = 1, OP_EXECUTE_SKILL = 2 };

/// Effects that are made once and used again, such as those with which heroes take their places.
class BattleEffectManager : public Singleton<BattleEffectManager> {
public:
    /// By the id that was asked for. Removing an entry doesn't destroy its object.
    std::map<int, Ref<Scenode>> EffList;

    /// The first effect of a skill, or of a row of "born_animation". Throws when the tables lead nowhere.
    Ref<Scenode> CreateScreenShakeEffect(int id, SkillShowStyle style);
};
