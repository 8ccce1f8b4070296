#pragma once
#include "engine/object/Scenode.h"
#include "game/battle/figures/RoleBase.h"

class ParticleSystem;

enum class EFFECT_MOVE_TYPE { OP_HOLD, OP_MOVE_TO_TARGET };

/// An effect that stands somewhere or flies, and lives for some seconds.
struct EffectItem {
    float lifeTime = 0, delayShowTime = 0;
    Ref<Scenode> effectObj;
    Vec3 startPos, endPos;
    EFFECT_MOVE_TYPE moveType{};

    void DestroyEffect() {
        if (effectObj) effectObj->DestroyAfter(lifeTime);
        effectObj = nullptr;
    }
};

/// The effects of a side by their number: what they look like, where they stand and when they begin.
struct EffectObjData {
    TeamSide teamType = TeamSide::OP_NONE;
    std::map<int, std::string> EffectPathList;
    std::map<int, Vec3> EffectPosList;
    std::map<int, float> EffectDelayList;
};

/// Lets particles fly while its object is active.
class EffectTool_Stop : public Component {
public:
    void StopParticle();

private:
    SETTINGS(EffectTool_Stop, particleSystem)
    void OnEnable() override;
    void OnDisable() override { StopParticle(); }

    Ref<ParticleSystem> particleSystem;
};
