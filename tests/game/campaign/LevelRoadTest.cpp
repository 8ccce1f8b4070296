#include "game/campaign/LevelRoad.h"
#include "game/MainGameManager.h"
#include "game/campaign/GameLevel2Window.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/WorldMap2Window.h"
#include "game/story/PlotManage.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
class LevelRoadTest : public ClientTest {
protected:
    const ContentAssets m_assets;
    GameServer m_server;
};

TEST_F(LevelRoadTest, WhoIsNotLetIntoAMissionCanPressAgain) {
    GCOpenMissionStageBuf stage;
    stage.add_missioninfolist()->set_missionid(10102); // a fight
    Say(stage);
    LevelRoad::Play();
    LevelRoad::Play();
    EXPECT_EQ(m_server.Heard<CGOpenMissionBuf>().size(), 1u);
    EXPECT_TRUE(LevelRoad::IsOnWay());

    Refuse(MISSION_NOT_ENTER_LANG_TYPE);
    EXPECT_FALSE(LevelRoad::IsOnWay());
    LevelRoad::Play();
    EXPECT_EQ(m_server.Heard<CGOpenMissionBuf>().size(), 1u);
}

TEST_F(LevelRoadTest, TheMapIsAskedForOnceAtEachOpening) {
    for (int opening = 0; opening < 2; ++opening) { // the second time it is open already
        WorldMap2Window::OpenWindow();
        EXPECT_EQ(m_server.Heard<CGEnterMissionStageMapBuf>().size(), 1u);
        Say(GCEnterMissionStageMapBuf());
    }
}

TEST_F(LevelRoadTest, BehindAChaptersLastMissionComesTheNextChapter) {
    struct Case {
        MissionStatus first, second;
        int played, chapter, asked;
    };
    for (const auto& [first, second, played, chapter, asked] :
         {Case{MISSION_STATUS_PASSED, MISSION_STATUS_ATTACKABLE, 2, 20001, 20002},
          {MISSION_STATUS_PASSED, MISSION_STATUS_ATTACKABLE, 2, 20002, 0},
          {MISSION_STATUS_PASSED, MISSION_STATUS_ATTACKABLE, 1, 20001, 20001},
          {MISSION_STATUS_ATTACKABLE, MISSION_STATUS_LOCKED, 1, 20001, 20001},
          {MISSION_STATUS_PASSED, MISSION_STATUS_PASSED, 2, 20001, 20001}}) {
        UIManager::CloseAllUI(UIType::Normal, {});
        Campaign().type = LevelType::OP_OPERATING;
        LevelRoad::OpenChapter(chapter);
        GCOpenMissionStageBuf stage;
        stage.set_nextstageid(2);                           // servers count as they like
        const int before = 20000 + 100 * (chapter - 20000); // the chapter's missions are counted from here
        for (const auto& [place, status] : {std::pair(1, first), {2, second}}) {
            MissionInfo& mission = *stage.add_missioninfolist();
            mission.set_missionid(before + place);
            mission.set_missionstatus(status);
            stage.set_passmissioncount(stage.passmissioncount() + (status == MISSION_STATUS_PASSED));
        }
        stage.set_missiontotalcount(2);
        Say(stage);
        Campaign().played = before + played;
        m_server.Heard<CGOpenMissionStageBuf>();
        LevelRoad::GoOn();
        const auto heard = m_server.Heard<CGOpenMissionStageBuf>();
        EXPECT_EQ(heard.empty() ? 0 : heard.front().missionstageid(), asked);
        EXPECT_EQ(UIManager::GetUI<WorldMap2Window>() != nullptr, asked != 20001)
            << "where nothing comes, the map stays";
    }
}

TEST_F(LevelRoadTest, AChapterThatThePlayerHasLeftStaysAway) {
    for (const auto& [mode, chapter] : {std::pair(1, 10001), {2, 20001}, {2, 20002}}) {
        Campaign().type = static_cast<LevelType>(mode);
        LevelRoad::OpenChapter(chapter);
    }
    for (const int mission : {10101, 20101, 20201}) {
        EXPECT_FALSE(UIManager::GetUI<GameLevel2Window>());
        GCOpenMissionStageBuf stage;
        stage.add_missioninfolist()->set_missionid(mission);
        Say(stage);
    }
    EXPECT_TRUE(UIManager::GetUI<GameLevel2Window>());
}

TEST_F(LevelRoadTest, WhatIsToBeSweptStaysChosen) {
    LevelChapterInformation& campaign = Campaign();
    campaign.type = LevelType::OP_OPERATING;
    GCOpenMissionStageBuf stage;
    for (const int mission : {20101, 20102}) {
        MissionInfo& info = *stage.add_missioninfolist();
        info.set_missionid(mission);
        info.set_missionstatus(mission == 20101 ? MISSION_STATUS_PASSED : MISSION_STATUS_ATTACKABLE);
    }
    stage.set_passmissioncount(1);
    stage.set_missiontotalcount(2);
    Say(stage);
    for (const int pressed : {1, 0}) { // the second mission can't be swept yet
        LevelRoad::OpenChapter(20001); // its answer chooses the next mission
        campaign.nowIndex = pressed;
        LevelRoad::Sweep();
        campaign.nowIndex = 0;
        Say(stage);
        EXPECT_EQ(campaign.nowIndex, pressed);
    }
}

TEST_F(LevelRoadTest, TheStoryThatWasAskedForIsToldWhateverIsChosenMeanwhile) {
    GCOpenMissionStageBuf stage;
    for (const int mission : {10101, 10102}) stage.add_missioninfolist()->set_missionid(mission);
    Say(stage);
    LevelRoad::Play();
    EXPECT_FALSE(MainGameManager::HasTimeForNews());
    Campaign().nowIndex = 1; // a fight
    Say(GCOpenMissionStoryBuf());
    EXPECT_TRUE(PlotManage::IsOpen());
    EXPECT_EQ(PlotManage::Instance().SubsectionIndex, 1);
}

TEST_F(LevelRoadTest, AChapterThatComesTooLateInterruptsNoStory) {
    GCOpenMissionStageBuf stage;
    stage.add_missioninfolist()->set_missionid(10101);
    Say(stage);
    LevelRoad::OpenChapter(10001);
    LevelRoad::Play();
    Say(GCOpenMissionStoryBuf());
    EXPECT_TRUE(PlotManage::IsOpen());
    Say(stage);
    EXPECT_FALSE(UIManager::GetUI<GameLevel2Window>());
}

TEST_F(LevelRoadTest, WhatWasLostWithTheLinkIsAskedForAgainOrGivenUp) {
    GCOpenMissionStageBuf stage;
    stage.add_missioninfolist()->set_missionid(10101); // a story
    Say(stage);
    LevelRoad::Play();
    EXPECT_FALSE(MainGameManager::HasTimeForNews());
    ComeBack();
    EXPECT_TRUE(MainGameManager::HasTimeForNews());
    EXPECT_FALSE(LevelRoad::IsOnWay());
    EXPECT_TRUE(m_server.Heard<CGOpenMissionStageBuf>().empty());

    LevelRoad::OpenChapter(10001);
    m_server.Heard<CGOpenMissionStageBuf>();
    ComeBack();
    const auto asked = m_server.Heard<CGOpenMissionStageBuf>();
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].missionstageid(), 10001);
    EXPECT_FALSE(UIManager::GetUI<GameLevel2Window>());
    Say(stage);
    EXPECT_TRUE(UIManager::GetUI<GameLevel2Window>());
    EXPECT_FALSE(LevelRoad::IsOnWay());
}
}
