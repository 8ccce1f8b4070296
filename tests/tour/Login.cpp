#include "tests/tour/Tour.h"

TOUR(AGuestEnters) {
    i.See("LoadingWindow");
    i.Shoot("loading");
    i.See("MainLoginWindow/name_txt");
    i.Shoot("gate");
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}

TOUR(TheDevelopersServerSelection) {
    i.Open("ServerSelectWindow"); // scripts open it
    i.Press("ServerSelectWindow/plan_btn");
    i.See("ServerSelectWindow/Tip_txt", "9101");
    i.Shoot("server_select");
    i.Press("ServerSelectWindow/confirm_btn");
    i.See("MainLoginWindow");
}
