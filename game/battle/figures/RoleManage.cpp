#include "game/battle/figures/RoleManage.h"
#include "client/assets/ResourceManager.h"
#include "client/net/NetworkManager.h"
#include "client/time/DelayManager.h"
#include "engine/object/Guard.h"
#include "engine/scene/Template.h"
#include "game/battle/BattleTables.h"
#include "game/battle/effects/BattleEffectManager.h"
#include "game/battle/figures/RenderRole.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tables/character.h"
#include "tables/client_res_anim.h"
#include "tables/enemyarmy.h"
#include <random>

COMPONENT(RoleManage)

namespace {
constexpr float PingSeconds = 5;

/// Adds a figure that looks like the row of "client_res_anim" says.
Ref<RoleBase> Add(RoleManage::Roles& roles, int64_t uuid, int templateId, int look) {
    const client_res_animCSVData& row = BattleDataManager::Tables().AnimData.At(look);
    Scenode& figure = ResourceManager::Hold<Template>(row.res_path)->Create();
    figure.SetName(Str(row.res_path, "-", uuid));
    figure.SetLocalScale(row.scale);
    figure.SetPosition({});

    auto role = std::make_unique<RoleBase>();
    role->Uuid = uuid;
    role->TemplateId = templateId;
    role->Render = figure.GetOrAdd<RenderRole>();
    role->Render->SetRenderScale(row.scale);
    role->Render->Hud().Uuid = uuid;
    role->Render->PlayIdle();
    return roles.emplace_back(std::move(role)).get();
}

void Clear(RoleManage::Roles& roles) {
    for (const auto& role : roles)
        if (role->Render) role->Render->Node().Destroy();
    roles.clear();
}
}

Ref<RoleBase> RoleManage::AddRole(const proto::HeroInfo& hero) {
    Ref<RoleBase> role;
    Guard(Str("the figure of hero ", hero.templateid()), [&] {
        const characterCSVData& row = BattleDataManager::Tables().CharacterData.At(hero.templateid());
        role = Add(m_heroes, hero.uuid(), row.Id, static_cast<int>(row.res_animation));
        role->Render->Hud().ShowLevel(hero.level(), hero.camptype());
    });
    return role;
}

Ref<RoleBase> RoleManage::AddRole(int64_t id, const proto::EnemyInfo& enemy) {
    Ref<RoleBase> role;
    Guard(Str("the figure of enemy ", enemy.templateid()), [&] {
        const enemyarmyCSVData& row = BattleDataManager::Tables().EnemyData.At(enemy.templateid());
        role = Add(m_monsters, id, row.Id, static_cast<int>(row.res_animation));
        role->PosIndex = enemy.positionindex();
        role->Render->Hud().SetEnemy();
        role->Render->Hud().ShowLevel(enemy.level(), static_cast<int>(row.camptypeId));
        role->Render->LookLeft(true); // at the heroes
    });
    return role;
}

int64_t RoleManage::CreateID() {
    static std::random_device chance;
    return static_cast<int64_t>(uint64_t{chance()} << 32 | chance());
}

Ref<RoleBase> RoleManage::GetRoleByUUID(int64_t uuid) const {
    for (const Roles* roles : {&m_heroes, &m_monsters})
        for (const auto& role : *roles)
            if (role->Uuid == uuid) return role.get();
    return nullptr;
}

void RoleManage::RemovePlayerRole() {
    const auto& heroes = BattleDataManager::Tables().CharacterData;
    for (const auto& role : m_heroes)
        if (const characterCSVData* row = heroes.Find(role->TemplateId))
            BattleEffectManager::Instance().EffList.erase(static_cast<int>(row->born_show));
    Clear(m_heroes);
}
void RoleManage::RemoveEnemyRole() { Clear(m_monsters); }

void RoleManage::FreshRoleData() {
    for (const Roles* roles : {&m_heroes, &m_monsters})
        for (const auto& role : *roles)
            if (role->Render) {
                role->Render->Node().SetParent(nullptr);
                role->Render->Node().SetLocalPosition(RoleBase::Parked);
            }
}

void RoleManage::CheckIsRoleDead() {
    for (const Roles* roles : {&m_heroes, &m_monsters})
        for (const auto& role : *roles)
            if (role->isInit && role->Hp <= 0 && !role->IsDead) {
                role->IsDead = true;
                if (role->Render) role->Render->PlayDead();
            }
}

void RoleManage::OnFrame() {
    if (std::exchange(m_isPinging, true)) return;
    DelayManager::Call(PingSeconds, {this, [this] {
                                         m_isPinging = false;
                                         if (NetworkManager::IsConnect()) NetworkManager::Send(proto::CGPingBuf());
                                     }});
}
