#include "client/messaging/NetDataManage.h"
#include "engine/object/Engine.h"
#include "engine/render/SortingGroup.h"
#include "engine/scene/Scenes.h"
#include "game/battle/figures/RenderRole.h"
#include "game/battle/figures/RoleManage.h"
#include "game/formation/GetReadyManager.h"
#include "game/formation/Team.h"
#include "game/heroes/CharacterManager.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
class FormationTest : public ClientTest {
protected:
    FormationTest() { SortingGroup::SetLayers({"Default", "RoleLayer"}); }

    /// The player has heroes of these templates, whose uuids count from 1.
    void Have(std::initializer_list<int> templates) {
        GCHeroListBuf list;
        for (const int id : templates) {
            HeroInfo& hero = *list.add_heroinfolist();
            hero.set_uuid(list.heroinfolist_size());
            hero.set_templateid(id);
            (*hero.mutable_properties())[FIGHT_POWER_ROLE_PROPERTY] = "100";
        }
        Say(list);
    }
    void Open(std::initializer_list<int64_t> kept, std::initializer_list<int> enemies = {}) {
        GCFormationInfoBuf formations;
        Formation& formation = *formations.add_formationlist();
        formation.set_formationtype(1);
        for (const int64_t uuid : kept) formation.add_formationidlist(uuid);
        Say(formations);
        GCOpenMissionBuf mission;
        for (const int id : enemies) {
            EnemyInfo& enemy = *mission.add_enemyinfolist();
            enemy.set_templateid(id);
            enemy.set_fightpower(70);
            enemy.set_positionindex(static_cast<PositionIndex>(mission.enemyinfolist_size() - 1));
        }
        NetDataManage::Add(std::move(mission));
        Scenes::Load("BattleScene");
        Engine::Step(0.1f);
        team.ReFreshGetReadyData();
    }
    GetReadyManager::CardState CardOf(int64_t uuid) const {
        return team.GetItemState(*CharacterManager::GetCharacterByKey(uuid));
    }

    const ContentAssets m_assets;
    GetReadyManager& team = Lineup();
    using Places = GetReadyManager::Places;
};

TEST_F(FormationTest, AKeptTeamStandsWhereItStood) {
    Have({104, 503, 602});
    Open({2, 0, 99, 1, 0, 0, 3}, {9001, 9003});
    EXPECT_EQ(GetReadyManager::GetFormationList(1), (std::vector<int64_t>{2, -1, 99, 1, -1, -1, 3}));
    EXPECT_EQ(team.GetNodeObjs(), (Places{2, 0, 0, 1, 0, 0})) << "who is gone, or beyond the last place, stays away";
    EXPECT_EQ(team.Heroes().power, 200);
    EXPECT_EQ(team.Enemies().power, 140);
    EXPECT_TRUE(team.IsHaveCardOnBack(0, 503));
    EXPECT_FALSE(team.IsHaveCardOnBack(1, 503));
    EXPECT_EQ(RoleManage::Instance().HeroList().size(), 2u);
}

TEST_F(FormationTest, HeroesTakeTheFirstFreePlaceAndChangePlaces) {
    Have({104, 503, 602, 105});
    Open({1, 0, 2});
    team.AddRoleToDic(3);
    EXPECT_EQ(team.GetNodeObjs(), (Places{1, 3, 2}));
    team.MoveRolePosition(2, 0);
    team.MoveRolePosition(1, 5);
    EXPECT_EQ(team.GetNodeObjs(), (Places{2, 0, 1, 0, 0, 3}));
    for (const auto& [hero, place] : {std::pair{2, "Role0"}, {1, "Role2"}, {3, "Role5"}})
        EXPECT_EQ(RoleManage::Instance().GetRoleByUUID(hero)->Render->Node().Parent()->Name(), place);

    EXPECT_TRUE(CardOf(4).isLocked) << "the same hero in another colour";
    EXPECT_FALSE(CardOf(1).isLocked);
    team.RemoveRoleOutDic(1);
    EXPECT_FALSE(CardOf(4).isLocked);
    EXPECT_FALSE(CardOf(1).isChosen);
}

TEST_F(FormationTest, OneWithoutAFigureIsLeftOut) {
    Have({104, 99999});
    Open({2, 1}, {88888, 9001});
    EXPECT_EQ(team.GetNodeObjs(), (Places{0, 1}));
    EXPECT_EQ(RoleManage::Instance().MonsterList().size(), 1u);
}

TEST_F(FormationTest, TheOlderScreenHasSixFixedPlaces) {
    Have({104, 503, 602, 105, 106, 107, 108});
    Scenode& root = Scenode::Create("FriendTeamList");
    Team friends(TeamSide::OP_LEFT);
    friends.SetRoot(root);
    std::vector<Ref<RoleBase>> roles;
    for (const HeroMap::Hero& hero : CharacterManager::GetCharacterList())
        friends.AddRole(roles.emplace_back(RoleManage::Instance().AddRole(*hero)));
    const auto placeOf = [&](size_t role) { return roles[role]->Render->Node().LocalPosition(); };
    EXPECT_EQ(root.ChildCount(), 6) << "the seventh finds no place";
    EXPECT_EQ(placeOf(3), Vec3(-534, 111));

    friends.RemoveRoleByTeamIndex(2);
    EXPECT_EQ(placeOf(2), RoleBase::Parked);
    friends.AddRole(roles[6]);
    EXPECT_EQ(placeOf(6), Vec3(-396, -272));
    EXPECT_EQ(friends.GetFreeLocation(), -1);
    EXPECT_EQ(Team::PlaceOf(TeamSide::OP_RIGHT, 3), Vec2(547, 111));
}

TEST(CampHaloTest, CountsCamps) {
    struct Case {
        std::vector<int> camps;
        int same1, same2, dark;
    };
    for (const Case& one :
         {Case{{}, 0, 0, 0}, Case{{1, 1, 1, 11, 2, 2}, 4, 2, 0}, Case{{1, 1, 1, 1, 2, 3}, 4, 0, 0},
          Case{{1, 1, 1, 1, 1, 12}, 5, 0, 1}, Case{{11, 11, 11, 11, 11, 11}, 5, 0, 0},
          Case{{1, 1, 2, 2, 11, 11}, 4, 2, 0}, Case{{1, 1, 1, 2, 2, 2}, 0, 0, 0}, Case{{12, 12}, 0, 0, 2}}) {
        const CampHalo halo = CampHalo::Of(one.camps);
        EXPECT_EQ(std::tuple(halo.same1, halo.same2, halo.dark), std::tuple(one.same1, one.same2, one.dark))
            << testing::PrintToString(one.camps);
    }
}
}
