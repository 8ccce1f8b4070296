/*
 * Holds the figures of one side in numbered slots and keeps their nodes placed and sorted below
 * the side's root. The root has to be set before the first `AddRole`, which hangs the figure
 * there.
 */
#include "game/formation/Team.h"
#include "game/battle/figures/RenderRole.h"

Vec2 Team::PlaceOf(TeamSide side, int slot) {
    constexpr std::array<Vec2, TeamPlaces> Friends{
        {{-138, 111}, {-275, -83}, {-396, -272}, {-534, 111}, {-677, -83}, {-815, -272}}},
        Enemies{{{138, 111}, {275, -83}, {412, -272}, {547, 111}, {681, -83}, {815, -272}}};
    return (side == TeamSide::OP_LEFT ? Friends : Enemies).at(static_cast<size_t>(slot));
}

int Team::GetFreeLocation() const {
    const auto free = std::ranges::find_if(m_roles, [](const Ref<RoleBase>& role) { return !role; });
    return free == m_roles.end() ? -1 : static_cast<int>(free - m_roles.begin());
}

// With a full team nothing happens. Otherwise all siblings are sorted anew, lane by lane: with
// three lanes the slots are drawn as 0, 3, 1, 4, 2, 5.
void Team::AddRole(Ref<RoleBase> role) {
    const int slot = GetFreeLocation();
    if (slot < 0) return;
    m_roles[static_cast<size_t>(slot)] = role;
    role->PosIndex = slot;
    Scenode& figure = role->Render->Node();
    figure.SetParent(m_root);
    if (m_side != TeamSide::OP_NONE) figure.SetLocalPosition(PlaceOf(m_side, slot));
    // The lower lanes stand in front.
    for (int i = 0; i < TeamPlaces; ++i)
        if (const Ref<RoleBase>& other = m_roles[static_cast<size_t>(i % 2 * Lanes + i / 2)])
            other->Render->Node().SetAsLastSibling();
}

// The others keep their slots, so a gap stays until the next `AddRole` fills it.
void Team::RemoveRoleByTeamIndex(int slot) {
    const Ref<RoleBase> role = std::exchange(m_roles.at(static_cast<size_t>(slot)), nullptr);
    if (!role) return;
    role->Render->Node().SetParent(nullptr);
    role->Render->Node().SetPosition(RoleBase::Parked);
}
