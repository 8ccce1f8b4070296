#pragma once
#include "client/messaging/Login.h"
#include "game/battle/figures/RoleBase.h"
#include "game/formation/CampHalo.h"
#include "game/heroes/HeroMap.h"
#include <array>

/// Who stands where in the fight to come. The mission's enemies are given; the player places heroes against them.
///
/// Figures are made when they are first needed, and stay until the battlefield is left.
class GetReadyManager : public OfLogin<GetReadyManager> {
public:
    enum FormationType { OP_FORMATION_CUSTOMS = 1, OP_FORMATION_TOWER = 2 };
    /// Why a team is refused, as texts of `LanguageManage`.
    enum Refusal { Nobody = 77106, TwinIsPlaced = 77116, NoPlaceLeft = 77122 };
    /// The heroes by their places, 0 for a free one.
    using Places = std::array<int64_t, TeamPlaces>;
    struct Side {
        CampHalo halo;
        int64_t power = 0;
    };
    /// What a hero's card says.
    struct CardState {
        bool isChosen = false;
        bool isLocked = false; // another shape of the same hero is placed
    };

    /// What the server has kept, place by place; places without a hero hold -1.
    static std::vector<int64_t> GetFormationList(int type);

    /// Sets both sides up on the battlefield, which has to be there: the kept team, or another one.
    void ReFreshGetReadyData() { SetUp(GetFormationList(OP_FORMATION_CUSTOMS)); }
    void SetUp(const std::vector<int64_t>& team);
    /// Tells the server who stands where, and begins the fight for the mission that was opened.
    void BeginFight() const;
    /// The ground that belongs to that mission.
    static void ShowMap();

    const Places& GetNodeObjs() const { return m_places; }
    int CountPlaced() const;
    /// -1 for who isn't placed.
    int PlaceOf(int64_t uuid) const;
    bool IsPlaced(int64_t uuid) const { return PlaceOf(uuid) >= 0; }
    CardState GetItemState(const proto::HeroInfo& hero) const;
    const Side& Heroes() const { return m_heroes; }
    const Side& Enemies() const { return m_enemies; }
    /// Whether a hero of that template stands in front, or with another type behind.
    bool IsHaveCardOnBack(int type, int templateID) const;

    /// Takes the first free place, if there is one.
    void AddRoleToDic(int64_t uuid);
    /// Not while a tutorial leads the player.
    void RemoveRoleOutDic(int64_t uuid);
    /// The player's heroes are others than before: whoever is gone leaves, and the team's power is reckoned anew.
    void ForgetWhoIsGone();
    /// Whoever stands there changes places.
    void MoveRolePosition(int from, int to);

    /// Puts a hero back on its place, in front of those behind it.
    void StandAt(int place) const;
    /// The part of the battlefield that belongs to a place, such as "Role3".
    static Ref<Scenode> PlaceNode(std::string_view side, int place);

    /// The heroes to choose from, the strongest first: those of one camp, or for 0 all of them.
    std::shared_ptr<const HeroMap> FreshShowDic() const;
    int ChooseCampType = 0;

private:
    bool Place(int64_t uuid, int place);
    void Free(int64_t uuid);
    void SetDefaultEnemyRole();
    void TeamChanged();
    void SendFormationList() const;
    void HideRolePoint() const;

    Places m_places{};
    Side m_heroes, m_enemies;
};
inline GetReadyManager& Lineup() { return GetReadyManager::Instance(); }
