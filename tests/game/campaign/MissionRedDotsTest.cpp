#include "game/campaign/MissionRedDots.h"
#include "game/campaign/LevelChapterInformation.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
constexpr int Chapter = 10001, NextChapter = 10002;

class MissionRedDotsTest : public ClientTest {
protected:
    template<class Message = GCRedPointListBuf> static void Mark(RedPointType type, const char* param) {
        Message message;
        RedPointInfo& info = *message.add_redpointinfolist();
        info.set_type(type);
        info.set_param(param);
        Say(message);
    }
    /// A chapter of three missions.
    static void OpenChapter(std::initializer_list<RewardStatus> chests, int passed = 0, bool isForScript = false) {
        if (!isForScript) Campaign().SendOpenMissionNet(Chapter);
        GCOpenMissionStageBuf stage;
        stage.set_passmissioncount(passed);
        for (int i = 0; i < 3; ++i) {
            MissionInfo& mission = *stage.add_missioninfolist();
            mission.set_missionid(10101 + i);
            mission.set_missionstatus(i < passed    ? MISSION_STATUS_PASSED
                                      : i == passed ? MISSION_STATUS_ATTACKABLE
                                                    : MISSION_STATUS_LOCKED);
        }
        for (const RewardStatus status : chests) stage.add_missionstagerewardinfolist()->set_rewardstatus(status);
        Say(stage);
    }
    static void TakeChest(int chest) {
        Campaign().SendDrawMissionStageRewardNet(chest);
        Say(GCDrawMissionStageRewardBuf());
    }
    static bool MainButton() { return RedDotManage::CheckRedPointStatus(MainInterfaceRPEntry::LevelEntry); }

    const ContentAssets m_assets;
};

TEST_F(MissionRedDotsTest, ChestsMarkTheirChapterUntilTheLastIsTaken) {
    Mark(MISSION_REWARD_BOX, "1:10001|10002,2:20001");
    EXPECT_EQ(MissionRedDots::GetRedDot(Chapter), RedDotType::Dot);
    EXPECT_EQ(MissionRedDots::GetMapRedDot(LevelType::OP_OPERATING), RedDotType::Dot);
    EXPECT_TRUE(MainButton());

    Mark(MISSION_REWARD_BOX, "1:10001"); // the list comes again, with less in it
    EXPECT_EQ(MissionRedDots::GetRedDot(NextChapter), std::nullopt);
    Say(GCRedPointListBuf());
    EXPECT_EQ(MissionRedDots::GetRedDot(Chapter), std::nullopt);
    EXPECT_FALSE(MainButton());

    OpenChapter({REWARD_GETABLE}, 0, true);
    OpenChapter({REWARD_GETABLE, REWARD_GETABLE, REWARD_LOCKED});
    TakeChest(0);
    EXPECT_TRUE(MainButton());
    TakeChest(1);
    EXPECT_EQ(MissionRedDots::GetRedDot(Chapter), std::nullopt);
    EXPECT_FALSE(MainButton());
}

TEST_F(MissionRedDotsTest, ANewMissionIsNewUntilItIsStarted) {
    SayPlayer(1);
    Mark(NEW_MISSION, "1:0|10102,2:0|20101");
    EXPECT_EQ(MissionRedDots::GetRedDot(Chapter), RedDotType::New);
    EXPECT_TRUE(MissionRedDots::GetNewLevelRedDot(10102));

    OpenChapter({}, 1);
    Campaign().nowIndex = 1;
    MissionRedDots::NewLevelRedDotOnClick();
    EXPECT_EQ(MissionRedDots::GetMapRedDot(LevelType::OP_ORDINARY), std::nullopt);
    EXPECT_EQ(MissionRedDots::GetMapRedDot(LevelType::OP_OPERATING), RedDotType::New);

    // This device remembers it, until the server names another one.
    Mark(NEW_MISSION, "1:0|10102");
    EXPECT_EQ(MissionRedDots::GetMapRedDot(LevelType::OP_ORDINARY), std::nullopt);
    Mark<GCRedPointUpdateBuf>(NEW_MISSION, "1:0|10103");
    EXPECT_TRUE(MissionRedDots::GetNewLevelRedDot(10103));
}

TEST_F(MissionRedDotsTest, WhatIsNewToAPlayerIsntToTheNext) {
    for (const int player : {1, 2}) {
        Login::Begin();
        if (player == 1)
            Mark(NEW_MISSION, "1:0|10102");
        else
            Say(GCRedPointListBuf());
        SayPlayer(player);
        EXPECT_EQ(MissionRedDots::GetMapRedDot(LevelType::OP_ORDINARY).has_value(), player == 1);
    }
}

TEST_F(MissionRedDotsTest, BrokenGroupsAreLeftOut) {
    Mark(NEW_MISSION, "1,2:7,:,,1:0|10102");
    EXPECT_TRUE(MissionRedDots::GetNewLevelRedDot(10102));
    Mark(MISSION_REWARD_BOX, "10001,1:10002");
    EXPECT_EQ(MissionRedDots::GetRedDot(NextChapter), RedDotType::Dot);
}
}
