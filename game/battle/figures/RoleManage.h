#pragma once
#include "client/app/Singleton.h"
#include "game/battle/figures/RoleBase.h"
#include <memory>
#include <vector>

namespace proto {
class EnemyInfo;
class HeroInfo;
}

/// Who stands on the battlefield. A formation puts them there, a fight uses them and takes them away.
///
/// While there is a battlefield it also lets the server know, every five seconds of game time, that the player is here.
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
    /// Everybody leaves the stage, and stays ready for another one.
    void FreshRoleData();
    /// Whoever has no life left falls now.
    void CheckIsRoleDead();

private:
    void OnFrame() override;

    Roles m_heroes, m_monsters;
    bool m_isPinging = false;
};
