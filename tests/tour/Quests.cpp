#include "practice/Player.h"
#include "practice/campaign/Campaign.h"
#include "practice/goods/Shop.h"
#include "practice/heroes/Heroes.h"
#include "practice/heroes/Recruit.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"

TOUR(QuestsAreTakenAndLeadToWhereTheyAreDone) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10103);
        me.Of<practice::Profile>().level = 10;
    });
    i.Press("main02Window/QuestEntry_btn_5");
    i.See("TaskWindow/storyLineTask_content_nilc/name_txt", "查清多出來的那一行");
    i.Wait(0.5f);
    i.Shoot("quests");
    i.Press("TaskWindow/storyLineTask_content_nilc/get_item_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("TaskWindow/storyLineTask_content_nilc/name_txt", "把燈街的燈要回來");
    i.Press("TaskWindow/storyLineTask_content_nilc/get_item_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("TaskWindow/Task_nilc[0]/name_txt", "等級達到10");
    i.Press("TaskWindow/Task_nilc[0]/get_item_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.CantSee("TaskWindow/Task_nilc[0]/get_item_btn");

    i.Press("TaskWindow/storyLineTask_content_nilc/jump_to_btn");
    i.CantSee("TaskWindow");
    i.Press("WorldMap2Window/back_btn");
    i.See("TaskWindow/storyLineTask_content_nilc/name_txt", "問出滅燈市集在哪裡");
    i.Press("TaskWindow/Button_Back"); // a script's business
    i.See("main02Window");
    i.CantSee("TaskWindow");
}

TOUR(ABusyDayOpensAllItsBoxes) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10103);
        me.Of<practice::Profile>().level = 15;
        practice::Happen(me, [&](practice::Replies& replies) {
            for (int time = 0; time < 3; ++time) {
                practice::Announce(me, practice::MissionWon{10101}, replies);
                practice::Announce(me, practice::HeroRaised{.level = 2}, replies);
            }
            practice::Announce(me, practice::StaminaSpent{60}, replies);
            practice::Announce(me, practice::Recruited{.count = 1}, replies);
            practice::Announce(me, practice::Bought{.count = 1}, replies);
        });
    });
    i.Press("Main01Window/chat_btn_20");
    i.Type("ChatWindow/chat_input", "帶燈了嗎");
    i.Press("ChatWindow/yes_btn");
    i.Press("ChatWindow/close_btn");
    i.Press("main02Window/QuestEntry_btn_5");
    i.Press("TaskWindow/daily_tgl");
    for (int done = 0; done < 7; ++done) {
        i.Press("TaskWindow/Task_nilc[0]/get_item_btn");
        i.Press("GetItemWindow/shut_down_btn");
        if (done != 3) continue;
        i.Wait(0.5f);
        i.Shoot("quests_daily");
    }
    i.See("TaskWindow/progress_all_num_txt", "100");
    for (int box = 1; box <= 5; ++box) {
        i.Press(Str("TaskWindow/box_", box, "_nilc/reward_btn"));
        i.Press("GetItemWindow/shut_down_btn");
        i.See(Str("TaskWindow/box_", box, "_nilc/obtained_nilc"));
    }
    i.CantSee("TaskWindow/daily_dot_nilc");
    i.Press("TaskWindow/Task_nilc[0]/jump_to_btn");
    i.Press("WorldMap2Window/back_btn");
    i.See("TaskWindow/main_tgl");
}

TOUR(QuestsAreDraggedByTheirMiddleAndDottedFromTheFirstMoment) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10103);
        me.Of<practice::Profile>().level = 10;
    });
    i.See("main02Window/QuestEntry_btn_5/RedDot");
    i.Press("main02Window/QuestEntry_btn_5");
    i.See("TaskWindow/daily_dot_nilc"); // who logs in has done the day's first
    const auto firstsPlace = [] { return PlaceOf(*FindControl("TaskWindow/Task_nilc[0]").node).y; };
    const float before = firstsPlace();
    i.Drag("TaskWindow/Task_nilc[1]/reward_scrv", {0, 0.15f});
    EXPECT_GT(firstsPlace(), before + 50);

    i.Press("TaskWindow/daily_tgl"); // a list of its own begins at its top
    i.Wait(0.5f);
    EXPECT_NEAR(firstsPlace(), before, 5);
}

TOUR(AQuestOfTheHarderMissionsLeadsToTheirMap) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        WinMissions(me, 20101);
    });
    i.Press("main02Window/QuestEntry_btn_5");
    i.Press("TaskWindow/daily_tgl");
    int sweep = 0;
    while (i.Read(Str("TaskWindow/Task_nilc[", sweep, "]/name_txt")) != "掃蕩逆潮三次") ++sweep;
    i.Drag("TaskWindow/mission_scrv", {0, 0.4f});
    i.Press(Str("TaskWindow/Task_nilc[", sweep, "]/jump_to_btn"));
    i.See("WorldMap2Window/hard_chosed_nilc");
    i.Press("WorldMap2Window/back_btn");

    for (int told = 0; told < 6; ++told) { // the story goes on in the other ones
        i.Press("TaskWindow/storyLineTask_content_nilc/get_item_btn");
        i.Press("GetItemWindow/shut_down_btn");
    }
    i.Press("TaskWindow/storyLineTask_content_nilc/jump_to_btn");
    i.See("WorldMap2Window/normal_chosed_nilc");
}
