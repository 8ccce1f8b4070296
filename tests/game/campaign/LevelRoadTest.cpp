#include "game/campaign/LevelRoad.h"
#include "game/MainGameManager.h"
#include "game/campaign/LevelChapterInformation.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/game/GameServer.h"

using namespace proto;

namespace {
class LevelRoadTest : public ClientTest {
protected:
    const ContentAssets m_assets;
    GameServer m_server;
};

TEST_F(LevelRoadTest, WhoIsNotLetIntoAMissionCanPressAgain) {
    GCOpenMissionStageBuf stage;
    stage.add_missioninfolist()->set_missionid(10101); // a story
    Say(stage);
    LevelChapterInformation::Instance().InitIndex();
    LevelRoad::Play();
    LevelRoad::Play();
    EXPECT_EQ(m_server.Heard<CGOpenMissionBuf>().size(), 1u);
    EXPECT_TRUE(LevelRoad::IsOnWay());

    GCSystemMessageBuf message;
    message.set_content(MISSION_STAGE_REWARD_IS_LOCKED_LANG_TYPE);
    Say(message);
    EXPECT_TRUE(LevelRoad::IsOnWay()) << "that was about something else";
    message.set_content(MISSION_NOT_ENTER_LANG_TYPE);
    Say(message);
    EXPECT_FALSE(LevelRoad::IsOnWay());
    EXPECT_EQ(MainGameManager::Instance().gameStates, GameRunningStatus::NIL);
    LevelRoad::Play();
    EXPECT_EQ(m_server.Heard<CGOpenMissionBuf>().size(), 1u);
}
}
