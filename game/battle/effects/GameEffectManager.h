#pragma once
#include "engine/object/Scenode.h"
#include <map>
#include <set>

class ParticleSystem;
class Template;

/// A particle effect that is used again and again. It hides when it is over, unless it follows an object.
class GameEffect : public Component {
public:
    Ref<Scenode> parent; // the object that it follows

    void Play(float scale);
    void Die() { Node().SetActive(false); }

private:
    void OnCreate() override;
    void OnFrame() override;

    Ref<ParticleSystem> m_ps;
    float m_playTime = 0;
};

/// Makes the effects of a fight.
class GameEffectManager {
public:
    /// Notes a template that will be needed; each `LoadNext` loads one, so that no skill has to wait for its pictures.
    void Expect(const std::string& path);
    void LoadNext();
    /// The fight is over.
    void Forget();

    // At a place of the world, and under `parent` from there on. None when there is no such template.
    Ref<Scenode> CreateAttackEffect(Vec3 pos, const std::string& path, Ref<Scenode> parent, float lifetime = 10);
    Ref<Scenode> CreateBuffEffect(Vec3 pos, const std::string& path, Ref<Scenode> parent);
    Ref<Scenode> CreateShakeEffect(float lifetime, Ref<Scenode> parent);

    /// A hidden effect, or a new one, by the id of "res_skill_effect_partical". None for a kind that isn't used again.
    Ref<GameEffect> GetEffect(int effectid);
    /// Follows the object, or stays at a place of the world when there is none.
    void AddEffect(int effectid, Ref<Scenode> obj, Vec3 pos = {}, float scale = 1);
    void AddWorldEffect(int effectid, Vec3 pos, float scale) { AddEffect(effectid, nullptr, pos, scale); }

private:
    std::shared_ptr<Template> Load(const std::string& path);
    Ref<Scenode> Create(std::string_view kind, const std::string& path, Vec3 pos, Ref<Scenode> parent);

    std::set<std::string> m_expected;
    std::map<std::string, std::shared_ptr<Template>> m_loaded;
    std::map<int, std::vector<Ref<GameEffect>>> m_effectPool;
};
