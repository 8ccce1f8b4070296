#include "client/ui/UIManager.h"
#include "engine/device/Desktop.h"
#include "game/rewards/GetItemWindow.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/goods/Gift.h"
#include "tests/tour/Tour.h"

TOUR(WhatWasGainedCanBeLookedAt) {
    i.Enter();
    GetItemWindow::OpenWindow(practice::Show({.currency = {{2, 2000}, {3, 50}}, .item = {{1003, 3}, {1004, 1}}}));
    i.See("GetItemWindow/item_name_txt", "前人手札");
    i.Wait(1);
    i.Shoot("gained");
    i.Press("GetItemWindow/item_click_btn");
    i.See("ItemDetailWindow/item_num_txt", "3");
    i.Shoot("item_detail");
    i.Press("ItemDetailWindow/return_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.CantSee("GetItemWindow");

    GetItemWindow::OpenWindow(practice::Show({.item = {{1003, 2}}}));
    GetItemWindow::OpenWindow(practice::Show({.item = {{1003, 1}}}));
    i.See("GetItemWindow/item_num_txt", "1");
    i.Wait(1);
    i.Shoot("gained_one");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("GetItemWindow/item_num_txt", "2"); // what came before is behind it
    i.Press("GetItemWindow/shut_down_btn");
    i.CantSee("GetItemWindow");

    practice::Gift many{.currency = {{2, 2000}, {3, 50}, {4, 30}, {5, 10}}, .hero = {104, 602}}; // twenty in all
    for (int item = 1001; item <= 1014; ++item) many.item[item] = item;
    GetItemWindow::OpenWindow(practice::Show(many));
    i.Wait(3);
    i.Shoot("gained_many");
    for (int drag = 0; drag < 3; ++drag) i.Drag("GetItemWindow/reward_scrv", {-1, 0});
    i.Press("GetItemWindow/RewardItem_nilc[17]/item_click_btn"); // the last one
    i.Press("ItemDetailWindow/return_btn");
    i.Press("GetItemWindow/shut_down_btn");
}

namespace {
void ReachAnotherLevel(Visitor& i) {
    i.network.server.Send(practice::Happen(i.Me(), [&](practice::Replies& replies) {
        practice::Give(i.Me(), {.experience = {{1, 200}}}, replies);
    }));
}
}

TOUR(ANewLevelIsCelebratedOnce) {
    i.Enter();
    GetItemWindow::OpenWindow(practice::Show({.currency = {{practice::Gold, 2000}}}));
    ReachAnotherLevel(i);
    i.See("PlayerLvUpWindow");
    i.CantSee("PlayerLvUpWindow/level_now_txt"); // what was gained is looked at first
    i.Press("GetItemWindow/shut_down_btn");
    i.See("PlayerLvUpWindow/level_now_txt");
    i.Wait(1);
    i.Shoot("level_up");
    i.Press("PlayerLvUpWindow/black_rawimg");
    i.Press("main02Window/LevelEntry_btn_2");
}

TOUR(ANewLevelOnTheWayToAFightIsCelebratedBeforeIt) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.Press("main02Window/LevelEntry_btn_2");
    i.Press("WorldMap2Window/chapter_1_btn/click_btn");
    i.See("GameLevel2Window");
    i.network.server.trouble.seconds = [](int) { return 3; };
    i.Press("GameLevel2Window/play_btn");
    ReachAnotherLevel(i);
    i.Wait(1);
    i.CantSee("PlayerLvUpWindow");
    i.See("GetReadyWindow");
    i.Press("PlayerLvUpWindow/black_rawimg");
    i.CantSee("PlayerLvUpWindow");
}

TOUR(WhatIsGainedShowsWhateverScreenIsOpenByThen) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Profile>().currency[practice::StarDust] = 500;
    });
    Desktop::ReplaceBrowser([](const std::string&) {});
    i.Press("Main01Window/question_btn_35");
    i.Press("QuestionnaireWindow/open_btn");
    i.CantSee("QuestionnaireWindow");
    Desktop::ReplaceBrowser({});

    const struct {
        std::vector<const char*> way;
        const char *button, *leave;
    } gains[] = {
        {{"main02Window/QuestEntry_btn_5"},
         "TaskWindow/storyLineTask_content_nilc/get_item_btn",
         "TaskWindow/Button_Back"},
        {{"main02Window/QuestEntry_btn_5", "TaskWindow/daily_tgl"},
         "TaskWindow/Task_nilc[0]/get_item_btn",
         "TaskWindow/Button_Back"},
        {{"Main01Window/MailEntry_btn_15", "MailWindow/Mail_nilc[0]/click_btn"},
         "MailWindow/confirm2_btn",
         "MailWindow/close_btn"},
        {{"Main01Window/shop_btn_7", "Shop2Window/shop_item_nilc[0]/shop_item_btn"},
         "BuyItem_comfirm01Window/buy_btn",
         "Shop2Window/back_btn"},
        {{"Main01Window/question_btn_35"}, "QuestionnaireWindow/open_btn", "QuestionnaireWindow/close_btn"},
    };
    for (const auto& [way, button, leave] : gains) {
        SCOPED_TRACE(button);
        for (const char* step : way) i.Press(step);
        i.See(button);
        i.network.server.trouble.late = 100;
        i.Press(button);
        i.Press(leave);
        i.network.server.trouble = {};
        UIManager::DestroyAllHideUI(); // as when memory is short
        i.Press("GetItemWindow/shut_down_btn");
    }
}
