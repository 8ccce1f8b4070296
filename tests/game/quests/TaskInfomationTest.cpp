#include "game/quests/TaskInfomation.h"
#include "client/events/EventFactoryClass.h"
#include "game/quests/QuestEvents.h"
#include "message/proto/quest_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
constexpr int StoryQuest = 1, Recruiting = 101, Collecting = 102, Unknown = 99999;

class TaskInfomationTest : public ClientTest {
protected:
    static void Fill(QuestInfo& quest, int id, QuestStatus status) {
        quest.set_questid(id);
        quest.set_queststatus(status);
    }
    static void Update(int id, QuestStatus status) {
        GCQuestUpdateBuf update;
        Fill(*update.mutable_questinfo(), id, status);
        Say(update);
    }
    std::string Main() const {
        std::string ids;
        for (const QuestInfo& quest : quests.GetAllQuestInfo(TaskType::MainLine)) ids += Str(quest.questid(), " ");
        return ids;
    }

    const ContentAssets m_assets;
    TaskInfomation& quests = TaskInfomation::Instance();
};

TEST_F(TaskInfomationTest, TheMainLineFollowsTheServer) {
    GCCommonQuestListBuf list;
    Fill(*list.add_questinfolist(), Recruiting, UNFINISH_QUEST_STATUS);
    Fill(*list.add_questinfolist(), StoryQuest, UNFINISH_QUEST_STATUS);
    Fill(*list.add_questinfolist(), Unknown, UNFINISH_QUEST_STATUS);
    Fill(*list.add_questinfolist(), Collecting, UNFINISH_QUEST_STATUS);
    Say(list);
    EXPECT_EQ(Main(), "101 102 ");
    ASSERT_TRUE(quests.StoryLine());
    EXPECT_FALSE(quests.CheckNeedShowRedPoint(TaskType::MainLine));

    Update(Collecting, CAN_FINISH_QUEST_STATUS);
    EXPECT_EQ(Main(), "102 101 ") << "what can be taken comes first";
    EXPECT_TRUE(quests.CheckNeedShowRedPoint(TaskType::MainLine));

    GCFinishQuestBuf taken;
    taken.set_questid(Collecting);
    Say(taken);
    EXPECT_EQ(Main(), "101 ");
    Update(StoryQuest, CAN_FINISH_QUEST_STATUS);
    EXPECT_TRUE(quests.CheckNeedShowRedPoint(TaskType::MainLine));
    EXPECT_EQ(Main(), "101 ");
}

TEST_F(TaskInfomationTest, AnotherPlayerHasQuestsOfHisOwn) {
    const auto list = [](int quest, QuestStatus status) {
        GCCommonQuestListBuf list;
        Fill(*list.add_questinfolist(), quest, status);
        Say(list);
    };
    list(StoryQuest, CAN_FINISH_QUEST_STATUS);
    list(Recruiting, UNFINISH_QUEST_STATUS);
    EXPECT_TRUE(quests.StoryLine() && quests.CheckNeedShowRedPoint(TaskType::MainLine)) << "a further list only adds";
    Login::Begin();
    list(Collecting, UNFINISH_QUEST_STATUS);
    EXPECT_EQ(Main(), "102 ");
    EXPECT_FALSE(quests.StoryLine());
}
}
