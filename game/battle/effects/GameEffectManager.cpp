#include "game/battle/effects/GameEffectManager.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "client/tables/DataBasePlus.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/object/Clock.h"
#include "engine/scene/Template.h"
#include "tables/res_skill_effect_partical.h"

COMPONENT(GameEffect)

void GameEffect::OnCreate() { m_ps = Node().Get<ParticleSystem>(); }

void GameEffect::Play(float scale) {
    m_playTime = 0;
    Node().SetActive(true);
    if (m_ps) m_ps->Play();
    Node().EachBelow([scale](Scenode& node) { node.SetLocalScale({scale, scale, scale}); });
}

void GameEffect::OnFrame() {
    m_playTime += Clock::Delta();
    if (parent)
        Node().SetPosition(parent->Position());
    else if (!m_ps || m_playTime > m_ps->duration)
        Die();
}

void GameEffectManager::Expect(const std::string& path) {
    if (!path.empty() && !m_loaded.contains(path)) m_expected.insert(path);
}
void GameEffectManager::LoadNext() {
    if (!m_expected.empty()) Load(std::string(*m_expected.begin()));
}
void GameEffectManager::Forget() {
    m_expected.clear();
    m_loaded.clear();
}

std::shared_ptr<Template> GameEffectManager::Load(const std::string& path) {
    m_expected.erase(path);
    const auto [found, isNew] = m_loaded.try_emplace(path);
    if (isNew) found->second = OrNone([&] { return ResourceManager::Hold<Template>(path); });
    return found->second;
}

Ref<Scenode> GameEffectManager::Create(std::string_view kind, const std::string& path, Vec3 pos, Ref<Scenode> parent) {
    const std::shared_ptr<Template> original = Load(path);
    if (!original) return nullptr;
    Scenode& effect = original->Create();
    effect.SetName(Str(kind, path));
    effect.SetPosition(pos);
    if (parent) effect.SetParent(parent);
    return effect;
}

Ref<Scenode> GameEffectManager::CreateAttackEffect(Vec3 pos, const std::string& path, Ref<Scenode> parent,
                                                   float lifetime) {
    const Ref<Scenode> effect = Create("eff_attack_", path, pos, std::move(parent));
    if (effect) effect->DestroyAfter(lifetime);
    return effect;
}
Ref<Scenode> GameEffectManager::CreateBuffEffect(Vec3 pos, const std::string& path, Ref<Scenode> parent) {
    return Create("buff_", path, pos, std::move(parent));
}
Ref<Scenode> GameEffectManager::CreateShakeEffect(float lifetime, Ref<Scenode> parent) {
    const Ref<Scenode> effect = CreateAttackEffect({}, "SkillObject", std::move(parent), lifetime);
    if (effect) effect->SetName("eff_shake_screen");
    return effect;
}

Ref<GameEffect> GameEffectManager::GetEffect(int effectid) {
    std::vector<Ref<GameEffect>>& pool = m_effectPool[effectid];
    std::erase(pool, nullptr);
    for (const Ref<GameEffect>& effect : pool)
        if (!effect->Node().IsActive()) return effect;
    const auto rows = DataBasePlus::GetDicInt<res_skill_effect_particalCSVData>();
    const res_skill_effect_particalCSVData* row = rows.Find(effectid);
    if (!row || row->partical_type != 1) return nullptr;
    const Ref<Scenode> made = Create("", row->res_path, {}, nullptr);
    if (!made) return nullptr;
    pool.push_back(made->GetOrAdd<GameEffect>());
    pool.back()->Die();
    return pool.back();
}

void GameEffectManager::AddEffect(int effectid, Ref<Scenode> obj, Vec3 pos, float scale) {
    const Ref<GameEffect> effect = GetEffect(effectid);
    if (!effect) return;
    effect->parent = obj;
    effect->Node().SetPosition(obj ? obj->Position() : pos);
    effect->Play(scale);
}
