#include "practice/Campaign.h"
#include "practice/Player.h"
#include "tests/tour/Tour.h"

TOUR(ADevelopersCommandDoesWhatItSays) {
    i.Enter();
    i.Open("UIGMWindow");
    i.Press("UIGMWindow/entrance_btn");
    i.Press("UIGMWindow/all_tab_btn");
    i.Wait(0.3f);
    i.Shoot("gm");
    i.Press("UIGMWindow/gm_command_nilc[0]/copy_btn");
    i.See("UIGMWindow/typed_txt", "!givemoney 1 {1}");
    i.Press("UIGMWindow/send_btn"); // nothing was filled in: the server refuses it
    i.Expect("refuse");
    for (const char* command : {"!givemoney 1 500", "!passmission 1 10101", "!giveitem 1003 2", "!addexp 120"}) {
        i.Type("UIGMWindow/command_input", command);
        i.Press("UIGMWindow/send_btn");
        i.Wait(0.5f);
    }
    EXPECT_EQ(i.Me().Has(practice::Diamonds), 800);
    EXPECT_EQ(i.Me().Of<practice::Campaign>().won[10101], 1);
    EXPECT_GT(i.Me().Of<practice::Profile>().level, 1);
}

TOUR(HexagonsMakeAField) {
    i.Enter();
    i.Open("HexagonWindow");
    i.Wait(1);
    i.Shoot("hexagons");
    i.Press("HexagonWindow/back_btn");
    i.See("Main01Window");
}
