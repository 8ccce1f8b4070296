#include "game/campaign/LevelRoad.h"
#include "game/MainGameManager.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/WorldMap2Window.h"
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
    LevelChapterInformation::Instance().InitIndex();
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

TEST_F(LevelRoadTest, AChapterOfTheOtherModeStaysAway) {
    GCOpenMissionStageBuf stage;
    stage.set_missionfighttype(1);
    for (const int answered : {1, 2}) {
        bool isOpen = false;
        LevelChapterInformation::Instance().type = LevelType::OP_OPERATING;
        LevelRoad::OpenChapter(20001, [&] { isOpen = true; });
        stage.set_missionfighttype(answered);
        Say(stage);
        EXPECT_EQ(isOpen, answered == 2);
    }
}

TEST_F(LevelRoadTest, WhatWasLostWithTheLinkIsAskedForAgainOrGivenUp) {
    GCOpenMissionStageBuf stage;
    stage.add_missioninfolist()->set_missionid(10101); // a story
    Say(stage);
    LevelRoad::Play();
    EXPECT_EQ(MainGameManager::Instance().gameStates, GameRunningStatus::PLOT);
    ComeBack();
    EXPECT_EQ(MainGameManager::Instance().gameStates, GameRunningStatus::NIL);
    EXPECT_FALSE(LevelRoad::IsOnWay());
    EXPECT_TRUE(m_server.Heard<CGOpenMissionStageBuf>().empty());

    bool isClosed = false;
    LevelRoad::OpenChapter(10001, [&] { isClosed = true; });
    m_server.Heard<CGOpenMissionStageBuf>();
    ComeBack();
    const auto asked = m_server.Heard<CGOpenMissionStageBuf>();
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].missionstageid(), 10001);
    EXPECT_FALSE(isClosed);
    Say(stage);
    EXPECT_TRUE(isClosed);
    EXPECT_FALSE(LevelRoad::IsOnWay());
}
}
