#include "game/login/LoadingWindow.h"
#include "tests/tour/Tour.h"

TOUR(AGuestEnters) {
    i.See("LoadingWindow");
    i.See("MainLoginWindow/name_txt");
    i.Shoot("gate");
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

TOUR(AServerThatIsAwayLeavesTheGateFree) {
    i.network.isReachable = false;
    i.Press("MainLoginWindow/start_btn");
    i.See("UIPromptCenterWindow");
    i.Shoot("unreachable");
    i.CantSee("ReconnectWindow");
    i.network.isReachable = true;
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

TOUR(ALongWayIsCovered) {
    float progress = 0.64f;
    i.See("MainLoginWindow");
    LoadingWindow::OpenWindow("MainLoginWindow", [&] { return progress; });
    i.See("LoadingWindow/loading_txt", "正在載入 64%");
    i.CantPress("MainLoginWindow/start_btn", "covered by LoadingWindow");
    i.Shoot("loading");
    progress = 1;
    i.Press("MainLoginWindow/start_btn");
}

TOUR(ThePlayerIsThereWhenTheGameStartsAgain) {
    i.Enter([](practice::Player& me) { me.Of<practice::Profile>().currency[practice::Gold] = 1234; });
    const std::string name = i.Read("Main01Window/player_name_txt");
    i.Restart();
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window/player_name_txt", name);
    i.See("CurrencyWindow/coin_img", "1234");
}

TOUR(TheDevelopersServerSelection) {
    i.Open("ServerSelectWindow"); // scripts open it
    i.Press("ServerSelectWindow/plan_btn");
    i.See("ServerSelectWindow/Tip_txt", "9101");
    i.Shoot("server_select");
    i.Press("ServerSelectWindow/confirm_btn");
    i.See("MainLoginWindow");
}
