#include "game/formation/GetReadyWindow.h"
#include "engine/ui/Button.h"
#include "game/MainGameManager.h"
#include "game/battle/BattleScene.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/formation/GetReadyManager.h"
#include "game/guide/GuideManager.h"
#include "message/proto/guide_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"

using namespace proto;

namespace {
/// Three heroes before the mission 10102.
class GetReadyWindowTest : public WindowTest {
protected:
    GetReadyWindowTest() : WindowTest({{"windows/WarWindow.yaml", Plain}}) {
        GCHeroListBuf heroes;
        for (const int id : {104, 503, 602}) {
            HeroInfo& hero = *heroes.add_heroinfolist();
            hero.set_uuid(heroes.heroinfolist_size());
            hero.set_templateid(id);
        }
        Say(heroes);
        Campaign().played = 10102;
        NetDataManage::Add(GCFormationInfoBuf());
        Open();
    }
    static void Open() {
        BattleScene::Enter();
        GetReadyWindow::OpenWindow();
        for (int frame = 0; frame < 3; ++frame) Engine::Step(0.1f);
    }
    static Scenode& Part(std::string_view name) { return *UIManager::GetUI("GetReadyWindow")->Node().FindDeep(name); }
    static void Press(std::string_view button) {
        Part(button).Get<Button>()->Click();
        Engine::Step(0.1f);
    }

    static constexpr const char* Plain = "window: { class: UIWindowBase }\nbg:\nroot:\n";
    GetReadyManager& team = Lineup();
    GameServer server;
};

TEST_F(GetReadyWindowTest, ReadySendsWhoStandsWhereAndBeginsTheFight) {
    for (const int64_t hero : {1, 2, 3}) team.AddRoleToDic(hero);
    team.RemoveRoleOutDic(2);
    Press("ready_btn");
    const auto formations = server.Heard<CGFormationInfoBuf>();
    ASSERT_EQ(formations.size(), 1u);
    EXPECT_EQ(std::vector<int64_t>(formations[0].formationidlist().begin(), formations[0].formationidlist().end()),
              (std::vector<int64_t>{1, 0, 3, 0, 0, 0}));
    EXPECT_EQ(formations[0].formationtype(), 1);
    EXPECT_EQ(GetReadyManager::GetFormationList(1), (std::vector<int64_t>{1, -1, 3, -1, -1, -1}))
        << "a server may take the team without a word";
    EXPECT_TRUE(UIManager::GetUI("WarWindow"));
}

TEST_F(GetReadyWindowTest, AtAKeyStepTheServerBeginsTheFight) {
    for (const bool isKeyStep : {false, true}) {
        if (isKeyStep) {
            Open();
            GCGuideStepInitBuf guides;
            GuideStepInfo& guide = *guides.add_info();
            guide.set_guideid(20); // which begins with its key step
            guide.set_state(START);
            Say(guides);
            GuideManager::Instance().Enter();
        }
        team.AddRoleToDic(1);
        Press("ready_btn");
        EXPECT_FALSE(UIManager::GetUI("GetReadyWindow")) << "the fight begins";
        const auto starts = server.Heard<CGStartMissionBuf>();
        ASSERT_EQ(starts.size(), isKeyStep ? 0u : 1u);
        if (!isKeyStep) EXPECT_EQ(std::pair(starts[0].missionid(), starts[0].missionfighttype()), std::pair(10102, 1));
    }
}

TEST_F(GetReadyWindowTest, NobodyFightsAlone) {
    Press("ready_btn");
    EXPECT_TRUE(server.Heard<CGFormationInfoBuf>().empty());
    EXPECT_TRUE(MainGameManager::HasTimeForNews()) << "there is no fight";
    Press("back_btn");
    EXPECT_FALSE(UIManager::GetUI("GetReadyWindow"));
}

TEST_F(GetReadyWindowTest, HeroesCantBeTouchedWhileACampIsChosen) {
    team.AddRoleToDic(1);
    Engine::Step(0.1f);
    EXPECT_TRUE(Part("place_0").IsActive());
    Press("select_camp_btn");
    EXPECT_FALSE(Part("place_0").IsActive());
    Press("camp_btn_2");
    EXPECT_TRUE(Part("place_0").IsActive());
    EXPECT_EQ(team.ChooseCampType, STARS_CAMP);
}
}
