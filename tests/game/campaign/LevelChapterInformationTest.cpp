#include "game/campaign/LevelChapterInformation.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tables/missions_hard_level.h"
#include "tables/missions_normal_level.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
class LevelChapterInformationTest : public ClientTest {
protected:
    const ContentAssets m_assets;
    LevelChapterInformation& chapters = Campaign();
};

TEST_F(LevelChapterInformationTest, OnlyALockedMissionIsNextAfterAStory) {
    GCOpenMissionStageBuf stage;
    for (const MissionStatus status : {MISSION_STATUS_PASSED, MISSION_STATUS_LOCKED, MISSION_STATUS_ATTACKABLE}) {
        stage.add_missioninfolist()->set_missionstatus(status);
        stage.mutable_missioninfolist()->rbegin()->set_missionid(10100 + stage.missioninfolist_size());
    }
    EXPECT_EQ(chapters.GetMissionId(), 0);
    Say(stage);
    EXPECT_EQ(chapters.GetMissionId(), 10101);
    EXPECT_EQ(chapters.NextIndex(), 1);
    EXPECT_EQ(chapters.GetMissionId(), 10102);
    EXPECT_EQ(chapters.NextIndex(), 2);
    EXPECT_EQ(chapters.GetMissionId(), 10102);
    chapters.nowIndex = 2;
    EXPECT_EQ(chapters.NextIndex(), 3);
    EXPECT_EQ(chapters.GetMissionId(), 10103);
}

TEST_F(LevelChapterInformationTest, EachModeReadsItsOwnTables) {
    EXPECT_TRUE(chapters.GetNormalLevel(10102));
    EXPECT_FALSE(chapters.GetHardLevel(20101));
    const std::string name = chapters.GetMissionName(10102);
    EXPECT_EQ(name.find("#d"), name.npos) << name;
    EXPECT_NE(name.find('2'), name.npos) << name;

    chapters.type = LevelType::OP_OPERATING;
    EXPECT_FALSE(chapters.GetNormalLevel(10102));
    EXPECT_TRUE(chapters.GetHardLevel(20101));
    EXPECT_NE(chapters.GetMissionName(20101), "");
    EXPECT_EQ(chapters.GetMissionName(10102), "");
    EXPECT_EQ(chapters.GetChapterNoText(20001), "第一章");
}

TEST_F(LevelChapterInformationTest, RequestsNameTheModeAndTheChosenMission) {
    GameServer server;
    GCOpenMissionStageBuf stage;
    stage.add_missioninfolist()->set_missionid(20101);
    Say(stage);
    chapters.type = LevelType::OP_OPERATING;
    chapters.SendOpenMission();
    const std::vector<CGOpenMissionBuf> asked = server.Heard<CGOpenMissionBuf>();
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(asked[0].missionid(), 20101);
    EXPECT_EQ(asked[0].missionfighttype(), 2);
}

TEST_F(LevelChapterInformationTest, WhatTheServerOpensUnaskedIsTheChosenMission) {
    GCOpenMissionStageBuf stage;
    stage.add_missioninfolist()->set_missionid(10101);
    Say(stage);
    chapters.Play();
    EXPECT_EQ(chapters.played, 10101);
}

TEST_F(LevelChapterInformationTest, SweepsCountBeforeTheChapterIsAskedForAgain) {
    GCOpenMissionStageBuf stage;
    for (const int mission : {20101, 20102}) stage.add_missioninfolist()->set_missionid(mission);
    stage.mutable_missioninfolist(1)->set_count(2);
    Say(stage);
    chapters.nowIndex = 1;
    GCCleanMissionBuf swept;
    swept.set_missionid(20102);
    for (int i = 0; i < 3; ++i) swept.add_rewardlist();
    Say(swept);
    EXPECT_EQ(chapters.GetFarmingNum(), 5);
    chapters.nowIndex = 0;
    EXPECT_EQ(chapters.GetFarmingNum(), 0);
}
}
