#include "tests/tour/Tour.h"

TOUR(AGuestEnters) {
    i.See("LoadingWindow");
    i.Shoot("loading");
    i.See("MainLoginWindow/name_txt");
    i.Shoot("gate");
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

TOUR(ALostLinkComesBackAndTheOpenScreenWithIt) {
    i.Enter();
    i.Press("Main01Window/rename_btn");
    i.See("NameWindow");
    i.network.Break();
    i.See("ReconnectWindow");
    i.CantPress("NameWindow/dice_btn", "covered by ReconnectWindow");
    i.Shoot("link_lost");
    const std::string name = i.Read("NameWindow/name_inputf");
    i.CantSee("ReconnectWindow");
    i.Press("NameWindow/dice_btn");
    i.Wait(1);
    EXPECT_NE(i.Read("NameWindow/name_inputf"), name) << "its next request is answered";
}

TOUR(TheDevelopersServerSelection) {
    i.Open("ServerSelectWindow"); // scripts open it
    i.Press("ServerSelectWindow/plan_btn");
    i.See("ServerSelectWindow/Tip_txt", "9101");
    i.Shoot("server_select");
    i.Press("ServerSelectWindow/confirm_btn");
    i.See("MainLoginWindow");
}
