#include "practice/Player.h"
#include "practice/campaign/Campaign.h"
#include "tests/tour/Tour.h"

TOUR(QuestsAreTakenAndLeadToWhereTheyAreDone) {
    i.Enter([](practice::Player& me) {
        for (const int mission : {10101, 10102, 10103}) me.Of<practice::Campaign>().won[mission] = 1;
        me.Of<practice::Profile>().level = 10;
    });
    i.Press("Main01Window/chat_btn_20");
    i.Type("ChatWindow/chat_input", "帶燈了嗎"); // is one of the day's quests
    i.Press("ChatWindow/yes_btn");
    i.Press("ChatWindow/close_btn");
    i.Press("main02Window/QuestEntry_btn_5");
    i.See("TaskWindow/storyLineTask_content_nilc/name_txt", "查清多出來的那一行");
    i.Wait(0.5f);
    i.Shoot("quests");
    i.Press("TaskWindow/storyLineTask_content_nilc/get_item_btn");
    i.See("GetItemWindow");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("TaskWindow/storyLineTask_content_nilc/name_txt", "把燈街的燈要回來");

    i.Press("TaskWindow/daily_tgl");
    i.Wait(0.5f);
    i.Shoot("quests_daily");
    for (int done = 0; done < 2; ++done) {
        i.Press("TaskWindow/Task_nilc[0]/get_item_btn");
        i.Press("GetItemWindow/shut_down_btn");
    }
    i.See("TaskWindow/progress_all_num_txt", "20");
    i.Press("TaskWindow/box_1_nilc/reward_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("TaskWindow/box_1_nilc/obtained_nilc");
    i.Press("TaskWindow/main_tgl");
    i.Press("TaskWindow/storyLineTask_content_nilc/get_item_btn");
    i.Press("GetItemWindow/shut_down_btn");

    i.Press("TaskWindow/storyLineTask_content_nilc/jump_to_btn");
    i.CantSee("TaskWindow");
    i.Press("WorldMap2Window/back_btn");
    i.See("TaskWindow/storyLineTask_content_nilc/name_txt", "問出滅燈市集在哪裡");
    i.Press("TaskWindow/Button_Back");
    i.See("main02Window");
    i.CantSee("TaskWindow");
}
