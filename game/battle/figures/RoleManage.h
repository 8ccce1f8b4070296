#pragma once
#include "client/app/Singleton.h"
#include "game/battle/figures/RoleBase.h"
#include <memory>
#include <vector>

namespace proto {
class EnemyInfo;
class HeroInfo;
}

/// The figures on the battlefield. The formation puts them there, and they are removed after the fight.
///
/// Once there was a battlefield, it also lets the server know every five seconds of game time that the player is here.
class RoleManage : public StagelSingleton<RoleManage> {
public:
    using Roles = std::vector<std::unique_ptr<RoleBase>>;

    /// A new figure, which idles at the world's origin. None, and a line in the log, when a table or template lacks it.
    Ref<RoleBase> AddRole(const proto::HeroInfo& hero);
    Ref<RoleBase> AddRole(int64_t id, const proto::EnemyInfo& enemy);
    static int64_t CreateID();

    const Roles& HeroList() const { return m_heroes; }
    const Roles& MonsterList() const { return m_monsters; }
    /// A hero before an enemy; none when neither has the id.
    Ref<RoleBase> GetRoleByUUID(int64_t uuid) const;

    void RemovePlayerRole();
    void RemoveEnemyRole();
    /// Takes all figures off the battlefield, and keeps them for the next one.
    void FreshRoleData();
    /// Lets figures without life fall.
    void CheckIsRoleDead();

private:
    void OnFrame() override;

    Roles m_heroes, m_monsters;
    bool m_isPinging = false;
};
