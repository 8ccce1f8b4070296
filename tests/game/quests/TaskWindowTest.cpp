#include "game/quests/TaskWindow.h"
#include "client/time/Timer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "message/proto/quest_message_desc.pb.h"
#include "tests/client/GameServer.h"
#include "tests/client/ui/WindowTest.h"

using namespace proto;

namespace {
class TaskWindowTest : public WindowTest {
protected:
    TaskWindowTest() {
        Timer::Init();
        TaskWindow::OpenWindow();
    }
    static void Wait(int seconds) {
        for (int tenth = 0; tenth < 10 * seconds; ++tenth) {
            Engine::Step(0.1f);
            ApplicationManager::s_OnApplicationUpdate();
        }
    }
    /// The server tells of the day; how full the bar is then.
    static float Tell(int activity, int64_t refreshTime = 0) {
        GCDailyQuestListBuf day;
        for (int i = 0; i < 5; ++i) day.add_rewardboxinfolist()->set_index(i);
        day.set_activityvalue(activity);
        day.set_refreshtime(refreshTime);
        Say(day);
        Engine::Step(0.1f);
        return UIManager::GetUI("TaskWindow")->Get<Image>("progress_line_img").FillAmount();
    }
    size_t Asked() { return m_server.Heard<CGDailyQuestListBuf>().size(); }

    GameServer m_server;
};
}

TEST_F(TaskWindowTest, TheBarReachesFromBoxToBox) {
    UIManager::GetUI("TaskWindow")->Get<Toggle>("daily_tgl").SetOn(true);
    for (const auto& [activity, amount] :
         {std::pair(0, 0.f), {10, 0.f}, {20, 0.2f}, {50, 0.5f}, {100, 1.f}, {110, 1.f}})
        EXPECT_FLOAT_EQ(Tell(activity), amount) << activity;
}

TEST_F(TaskWindowTest, NothingIsHandedOverWhereActivityIsAllThereIs) {
    UIManager::GetUI("TaskWindow")->Get<Toggle>("daily_tgl").SetOn(true);
    Tell(50);
    Asked();
    Say(GCFinishDailyQuestBuf());
    EXPECT_FALSE(UIManager::GetUI("GetItemWindow"));
    EXPECT_EQ(Asked(), 1u) << "the server hasn't said how much there is now";
    Engine::Step(0.1f);
    EXPECT_FLOAT_EQ(UIManager::GetUI("TaskWindow")->Get<Image>("progress_line_img").FillAmount(), 0.5f);
}

TEST_F(TaskWindowTest, EachListAsksForTheNextOneWhenItsTimeIsOver) {
    Asked();
    Tell(0, 0);
    Tell(0, -5);
    Wait(3);
    EXPECT_EQ(Asked(), 0u) << "a day without an end asks for nothing";
    Tell(0, 400);
    Wait(2);
    EXPECT_EQ(Asked(), 1u);
    Tell(0, 2000);
    TaskWindow::CloseWindow();
    Wait(3);
    EXPECT_EQ(Asked(), 1u);
}
