#include "practice/campaign/Guide.h"
#include "practice/Player.h"
#include "tests/tour/Tour.h"

namespace {
std::string Words(std::string_view hero) {
    if (hero == "一豆") return "先請一豆。他習慣站前面，他的火也是。";
    return hero == "茶婆" ? "再請茶婆。茶她自己會帶。" : "鷺也去。什麼時候上場的？別問，沒有人知道。";
}
int PlaceOf(std::string_view hero) { return hero == "一豆" ? 0 : hero == "茶婆" ? 2 : 1; }
}

TOUR(ANewPlayerIsLedIntoTheFirstStoryAndTheFirstBattle) {
    i.Enter([](practice::Player& me) { me.Of<practice::Guides>().states.clear(); });
    i.See("GuideUIWindow/dialog_txt", "我是貓。教學歸我管。請點這裡，海就在後面。");
    i.Wait(0.5f);
    i.Shoot("guide");
    i.CantPress("main02Window/BagEntry_btn_6", "covered by GuideUIWindow");
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Wait(0.5f);
    i.Shoot("guide_chapter");
    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow");
    i.CantSee("GuideUIWindow");
    i.Press("PlotWindow/story_tiaoguo_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.Press("GetItemWindow/shut_down_btn");

    // The first battle.
    i.See("GuideUIWindow/dialog_txt", "這一關有人擋路。請派人去談談。");
    i.Press("GameLevel2Window/play_btn");
    i.See("GetReadyWindow");
    for (const char* hero : {"一豆", "茶婆", "鷺"}) {
        i.See("GuideUIWindow/dialog_txt", Words(hero));
        i.Press(Str("GetReadyWindow/getready_card_nilc[", PlaceOf(hero), "]/click_btn"));
    }
    i.See("GuideUIWindow/dialog_txt", "人到齊了。剩下的交給他們，你負責緊張。");
    i.Press("GetReadyWindow/ready_btn");
    i.See("WarWindow");
    i.CantSee("GuideUIWindow");
    i.Press("WarWindow/Button_skip"); // the fight that the client didn't ask for
    i.See("War_winWindow");
}

TOUR(TheCatPaysForTheFirstRecruit) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10104);
        me.Of<practice::Guides>().states = {{1, 2}, {2, 2}};
        me.Of<practice::Profile>().level = 3;
    });
    i.See("GuideUIWindow/dialog_txt", "有人想加入。先別高興，他會放煙火。");
    i.Press("main02Window/DrawEntry_btn_14");
    i.See("GuideUIWindow/dialog_txt", "點一下。這次由望月塔付帳，就這一次。");
    const int64_t before = i.Me().Has(practice::Diamonds);
    i.Press("DrawCardWindow/draw_one_btn");
    i.See("ShowCardWindow");
    i.CantSee("GuideUIWindow");
    EXPECT_EQ(i.Me().Has(practice::Diamonds), before);
}

TOUR(WhoLeavesInTheMiddleOfAGuideCanAlwaysGoOn) {
    i.Enter([](practice::Player& me) { me.Of<practice::Guides>().states.clear(); });
    const auto startAgain = [&] {
        i.Restart();
        i.Press("MainLoginWindow/start_btn");
        i.See("main02Window");
    };
    i.See("GuideUIWindow");
    startAgain();
    i.See("GuideUIWindow/dialog_txt", "我是貓。教學歸我管。請點這裡，海就在後面。");
    i.Press("main02Window/LevelEntry_btn_2");
    i.See("WorldMap2Window");
    startAgain();
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn"); // a key step: for the server this guide is over
    i.See("GameLevel2Window");
    startAgain();
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.Press("GameLevel2Window/play_btn");
    i.See("PlotWindow");
}
