#pragma once
#include "engine/object/Scenode.h"
#include "game/battle/figures/RoleBase.h"
#include <array>

/// A side of the older formation screen: six fixed places below one object.
class Team {
public:
    explicit Team(TeamSide side) : m_side(side) {}
    void SetRoot(Ref<Scenode> root) { m_root = std::move(root); }
    /// From the root, in units of the canvas.
    static Vec2 PlaceOf(TeamSide side, int slot);

    /// Takes the lowest free place, if there is one.
    void AddRole(Ref<RoleBase> role);
    /// Whoever stands there leaves.
    void RemoveRoleByTeamIndex(int slot);
    int GetFreeLocation() const; // -1 when all are taken
    bool CheckIsCanAdd() const { return GetFreeLocation() >= 0; }
    const std::array<Ref<RoleBase>, TeamPlaces>& Team_list_by_index() const { return m_roles; }

private:
    TeamSide m_side;
    Ref<Scenode> m_root;
    std::array<Ref<RoleBase>, TeamPlaces> m_roles;
};
