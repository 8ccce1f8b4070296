#include "practice/campaign/Tower.h"
#include "game/main/FunctionOpenWindow.h"
#include "message/proto/func_message_desc.pb.h"
#include "practice/Player.h"
#include "tests/client/GameServer.h"
#include "tests/tour/Tour.h"

TOUR(TheTowersFloorsAreLookedAt) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Tower>().highest = 2;
    });
    i.Press("main02Window/TowerEntry_btn_13");
    i.See("TowerWindow/layer_title_txt", "第三層　影子寄放處");
    i.Wait(0.5f);
    i.Shoot("tower");
    i.Press("TowerWindow/layer_nilc[9]/click_btn");
    i.See("UIPromptCenterWindow/prompt_txt", "這座塔現在只能看，還不能爬。");
    i.Drag("TowerWindow/tower_scrv", {0, -0.5f});
    i.Press("TowerWindow/question_btn");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    i.Press("TowerWindow/reward_btn");
    i.See("TowerWindow/stage_reward_detail_nilc[0]");
    i.Shoot("tower_rewards");
    i.Press("TowerWindow/stage_reward_shut_btn");
    i.CantSee("TowerWindow/stage_reward_nilc");
    i.Press("TowerWindow/Button_Back");
    i.See("main02Window");

    i.Me().Of<practice::Tower>().highest = 12; // all of them
    i.Press("main02Window/TowerEntry_btn_13");
    i.See("TowerWindow/layer_title_txt", "第十二層　摸得到月亮，請勿摸");
}

TOUR(NewsOverTheTowerLeadsOnFromThere) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Profile>().level = 15;
    });
    i.Press("main02Window/TowerEntry_btn_13");
    proto::GCFuncUpdateBuf news;
    news.add_funcinfolist()->set_functype(201); // the hard chapters
    Say(news);
    i.See("TowerWindow");
    FunctionOpenWindow::OpenWindow(); // as scripts may
    i.Press("FunctionOpenWindow/confirm_one_btn");
    i.Press("WorldMap2Window/back_btn");
    i.See("main02Window");
    i.CantSee("TowerWindow");
}
