#include "engine/scene/Camera.h"
#include "game/main/MainScreens.h"
#include "game/story/PlotManage.h"
#include "message/proto/mission_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/campaign/Campaign.h"
#include "practice/goods/Gift.h"
#include "tests/client/GameServer.h"
#include "tests/tour/Tour.h"

namespace {
void TellFirstStory(Visitor& i, std::string_view answer, std::string_view reply) {
    i.Enter();
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow/title_text");
    i.Wait(7);
    for (int line = 1; line < 15; ++line) {
        i.Press("PlotWindow/dialog_box_btn");
        i.Wait(5);
    }
    i.Press(Str("PlotWindow/Options_nilc[", answer, "]/Options_btn"));
    i.Wait(5);
    i.See("PlotWindow/text_display_text", reply);
}
}

TOUR(AMissionTellsAStory) {
    TellFirstStory(i, "0", "好。查清楚以前，這屋裡誰也不許熄滅。");
    i.Shoot("story");
    i.network.server.Send(practice::Happen(i.Me(), [&](practice::Replies& replies) {
        practice::Give(i.Me(), {.experience = {{1, 200}}}, replies);
    }));
    i.Press("PlotWindow/story_zhanting_btn");
    i.Wait(1);
    i.CantSee("PlayerLvUpWindow"); // before the story is over
    i.Wait(120);
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("PlayerLvUpWindow/black_rawimg");
    i.See("GameLevel2Window");
    EXPECT_EQ(i.Me().Of<practice::Campaign>().won[10101], 1);
}

TOUR(AStoryIsSkippedAfterAnotherAnswer) {
    TellFirstStory(i, "1", "你剛寫完，那團火噼啪一聲，跳出一點火星，把「誤」字燒了個洞。");
    i.Press("PlotWindow/barrage_btn");
    i.Wait(12);
    i.See("BulletScreenWindow/content_txt");
    i.Shoot("story_remarks");
    i.Press("BulletScreenControlWindow/input");
    i.Shoot("story_remark");
    i.Type("BulletScreenControlWindow/input_field", "門在，我就在");
    i.Touch(Camera::ScreenSize() * 0.5f);
    i.CantSee("BulletScreenControlWindow/input_field");
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.CantSee("BulletScreenWindow");
    i.See("GetItemWindow");
}

namespace {
void BeginFirstStory(Visitor& i) {
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow/title_text");
}
void SkipStory(Visitor& i) {
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
}
}

TOUR(BehindAStoryIsItsChapterWhateverBecomesOfTheAnswer) {
    i.Enter();
    BeginFirstStory(i);
    i.network.server.trouble.never = 100;
    SkipStory(i);
    i.Press("GetItemWindow/shut_down_btn");
    i.See("GameLevel2Window/back_btn");
    i.network.server.trouble = {};
    i.Wait(10);
    i.Press("GameLevel2Window/play_btn"); // the next one, since the answer has come
    i.See("GetReadyWindow");
}

TOUR(TheLastStoryOfAChapterLeadsIntoTheNextOne) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10109);
        me.Of<practice::Profile>().level = 9;
    });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/play_btn");
    SkipStory(i);
    i.Press("GetItemWindow/shut_down_btn");
    i.See("GameLevel2Window/title_CN_txt", "海底的門");
    i.See("GameLevel2Window/level_num_txt", "2-1 明天的水");
    i.CantSee("WorldMap2Window");
    i.Wait(1);
    i.Shoot("chapter_next");
    i.Press("GameLevel2Window/back_btn");
    i.Wait(1);
    i.Shoot("map_next");
}

TOUR(AStorysFirstRewardOutlivesAnotherAnswer) {
    i.Enter();
    BeginFirstStory(i);
    proto::GCOpenMissionStoryBuf again; // which brings nothing
    again.set_missionid(10101);
    again.set_storyid(1);
    Say(again);
    SkipStory(i);
    i.Press("GetItemWindow/shut_down_btn");
    i.See("GameLevel2Window");
}

TOUR(WhoeverIsThrownOutOfAStorySeesTheLoginScreenAlone) {
    i.Enter();
    BeginFirstStory(i);
    i.EnterElsewhere();
    i.Wait(2);
    i.CantSee("GetItemWindow");
    i.CantSee("GameLevel2Window");
    i.Press("MainLoginWindow/start_btn");
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Drag("GameLevel2Window/level_scrv", {0, -0.4f});
    i.Press("GameLevel2Window/level_cell_nilc[0]/click_btn");
    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow/title_text");
    SkipStory(i);
    i.See("GameLevel2Window");
}

TOUR(AStoryIsToldOnTheOlderPage) {
    i.Enter();
    MainScreens::Leave();
    ASSERT_TRUE(PlotManage::Instance().Begin(1, 1, 1));
    i.Open("UIPlotWindow");
    i.Wait(12);
    i.Shoot("story_older");
    i.Press("UIPlotWindow/barrage_btn");
    i.See("BulletScreenWindow");
    i.Press("UIPlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.Wait(4);
    EXPECT_FALSE(PlotManage::IsOpen());
    i.CantSee("BulletScreenWindow");
    i.See("UIPlotWindow"); // until somebody closes it
}

TOUR(TheStoryMenuAndTheOlderScreensLeadIntoStories) {
    i.Enter();
    MainScreens::Leave();
    i.Open("MainWindow");
    i.Press("MainWindow/Button_Start");
    i.Wait(0.5f);
    i.Shoot("stories_cover");
    i.Press("UIPlotMainWindow/PlotOne_btn");
    i.Wait(0.5f);
    i.Shoot("stories_books");
    i.Press("UIChapterWindow/book_1_btn");
    i.Wait(0.5f);
    i.Shoot("stories_pages");
    i.Press("LevelSelectWindow/Level[1]/click_btn");
    i.See("PlotWindow");
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.CantSee("PlotWindow");
    i.Open("UISubsectionWindow");
    i.Press("UISubsectionWindow/book_2_btn");
    i.See("PlotWindow");
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.CantSee("PlotWindow");

    i.Open("WorldMapWindow");
    i.Wait(0.5f);
    i.Shoot("map_old");
    i.Press("WorldMapWindow/statue_btn");
    i.See("GameLevel2Window");
    i.Open("GameLevelWindow");
    i.Wait(0.5f);
    i.Shoot("chapter_old");
    i.Press("GameLevelWindow/combat_btn");
    i.See("PlotWindow");
    i.CantSee("CurrencyWindow/coin_img");
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("GameLevelWindow");
    i.CantSee("GameLevel2Window");
}
