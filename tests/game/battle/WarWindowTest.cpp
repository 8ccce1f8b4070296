#include "game/battle/WarWindow.h"
#include "client/messaging/Requests.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "game/MainGameManager.h"
#include "game/battle/BattleScene.h"
#include "game/battle/figures/BattleRoleInfoMgr.h"
#include "game/battle/figures/RoleManage.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/devtools/FightScript.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Wait.h"

namespace {
/// A battle in its window, from the request to what comes after.
class WarWindowTest : public WindowTest {
protected:
    WarWindowTest() : WindowTest({{"windows/War_winWindow.yaml", Plain}, {"windows/War_loseWindow.yaml", Plain}}) {
        Begin();
    }
    void Begin() {
        BattleScene::Enter();
        Engine::Step(0.1f);
        m_report = FightScript{{104}, {9001}, {"H0 1201 E0 -100"}}.Fight();
        m_report.set_missionid(10103); // a server may name the mission that comes next
        proto::CGStartMissionBuf start;
        start.set_missionid(Campaign().played = 10102);
        NetworkManager::Send(start);
        WarWindow::OpenWindow();
    }
    void TellWhoWon(int result) {
        m_report.mutable_battlereportrecordinfo()->set_battleresult(static_cast<proto::BattleResult>(result));
        Say(m_report);
    }
    static bool IsOpen(std::string_view window) { return static_cast<bool>(UIManager::GetUI(window)); }
    static void ExpectAllCleared() {
        EXPECT_FALSE(IsOpen("WarWindow"));
        EXPECT_FALSE(BattleScene::IsThere());
        EXPECT_TRUE(RoleManage::Instance().HeroList().empty() && RoleManage::Instance().MonsterList().empty());
        EXPECT_TRUE(BattleRoleInfoMgr::Instance().AllRolesInBattle.empty());
        EXPECT_EQ(MainGameManager::HasTimeForNews(), !IsOpen("War_winWindow")) << "which tells of a new level itself";
    }

    static constexpr const char* Plain = "window: { class: UIWindowBase }\nbg:\nroot:\n";
    GameServer m_server;
    proto::GCMissionBattleReportBuf m_report;
};

TEST_F(WarWindowTest, EveryResultLeadsOut) {
    for (const int result : {0, 1, 2, 7}) {
        if (!IsOpen("WarWindow")) Begin();
        TellWhoWon(result);
        Wait(4);
        EXPECT_TRUE(IsOpen("WarWindow")) << "two seconds to look at those who stand";
        Wait(1);
        ExpectAllCleared();
        EXPECT_EQ(IsOpen("War_winWindow"), result == 1);
        EXPECT_EQ(IsOpen("War_loseWindow"), result != 1);
        for (const char* window : {"War_winWindow", "War_loseWindow"})
            if (IsOpen(window)) UIManager::CloseUIWindow(window, false);
    }
}

TEST_F(WarWindowTest, BothTeamsShowWhatTheyHaveLeft) {
    TellWhoWon(1);
    Wait(4);
    const Ref<UIWindowBase> window = UIManager::GetUI("WarWindow");
    const auto filled = [&](const char* bar) { return window->Node().FindDeep(bar)->Get<Image>()->FillAmount(); };
    EXPECT_EQ(filled("attackHpBar"), 1);
    EXPECT_FLOAT_EQ(filled("defendHpBar"), 0.9f);
    EXPECT_FLOAT_EQ(filled("defendHpDelayBar"), 0.9f);
}

TEST_F(WarWindowTest, AnotherReportTakesThePlaceOfTheFirst) {
    TellWhoWon(2);
    Wait(2.5f);
    TellWhoWon(1);
    Wait(4);
    EXPECT_TRUE(IsOpen("WarWindow")) << "it begins anew";
    Wait(1.5f);
    ExpectAllCleared();
    EXPECT_TRUE(IsOpen("War_winWindow"));
    EXPECT_FALSE(IsOpen("War_loseWindow"));
    Say(m_report);
    EXPECT_FALSE(IsOpen("WarWindow")) << "what nobody waits for is kept, not played";
}

TEST_F(WarWindowTest, AVictoryShowsThoughTheServerSeemedToRefuseIt) {
    Refuse(proto::POWER_IS_MAX_LANG_TYPE);
    Wait(0.5f);
    ExpectAllCleared();
    TellWhoWon(1);
    Wait(0.5f);
    EXPECT_TRUE(IsOpen("War_winWindow"));
    EXPECT_FALSE(IsOpen("WarWindow"));
}

TEST_F(WarWindowTest, WhereNoReportWillComeNobodyWaitsForIt) {
    Wait(5);
    EXPECT_TRUE(IsOpen("WarWindow"));
    Refuse(proto::MISSION_NOT_ENTER_WITHOUT_POWER_LANG_TYPE);
    Wait(0.5f);
    ExpectAllCleared();

    NetworkManager::Send(proto::CGStartMissionBuf());
    WarWindow::OpenWindow();
    Wait(1);
    m_server.Leave();
    Requests::LoseLink();
    Wait(3);
    EXPECT_TRUE(IsOpen("WarWindow")) << "until the link is back";
    NetworkManager::Find(ServerKind::Game)->Connect();
    Wait(0.5f);
    ExpectAllCleared();
}
}
