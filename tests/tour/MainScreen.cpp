#include "practice/Player.h"
#include "tests/tour/Tour.h"

TOUR(ANewPlayerChoosesAName) {
    i.Press("MainLoginWindow/start_btn");
    i.CantPress("NameWindow/close_btn", "hidden");
    i.CantPress("Main01Window/MailEntry_btn_15", "covered by NameWindow");
    i.Type("NameWindow/name_inputf", "月");
    i.Press("NameWindow/confirm_btn");
    i.Press("UIPromptPopWindow/confirm_one_btn"); // too short
    i.Press("NameWindow/dice_btn");
    i.Wait(0.5f);
    i.Shoot("name");
    const std::string name = i.Read("NameWindow/name_inputf");
    i.Press("NameWindow/confirm_btn");
    i.See("Main01Window/player_name_txt", name);
    i.Shoot("main");
}

TOUR(APlayerThinksBetterOfAnotherName) {
    i.Enter();
    const std::string name = i.Read("Main01Window/player_name_txt");
    i.Press("Main01Window/rename_btn");
    i.Shoot("rename");
    i.Press("NameWindow/close_btn");
    i.See("Main01Window/player_name_txt", name);
    i.Press("Main01Window/rename_btn");
    i.Type("NameWindow/name_inputf", "青燈行者");
    i.Press("NameWindow/confirm_btn");
    i.See("Main01Window/player_name_txt", "青燈行者");
}

TOUR(LockedWaysSayWhatTheyWaitFor) {
    i.Enter();
    i.Press("main02Window/TowerEntry_btn_13");
    i.See("UIPromptCenterWindow/prompt_txt", "通關第一章第8關後開放。樓梯還沒睡醒。");
    i.Shoot("locked");
    i.See("main02Window");
}

TOUR(StaminaCountsUp) {
    i.Enter([](practice::Player& me) { me.Of<practice::Profile>().currency[practice::Stamina] = 10; });
    i.See("CurrencyWindow/energy_img", "10/100");
    i.network.world.Pass(6 * 60 * 1000);
    i.See("CurrencyWindow/energy_img", "11/100");
}
