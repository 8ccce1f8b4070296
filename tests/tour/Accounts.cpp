#include "engine/device/Preferences.h"
#include "game/accounts/PrivacyWindow.h"
#include "practice/Player.h"
#include "practice/campaign/Campaign.h"
#include "practice/goods/Recharge.h"
#include "tests/tour/Tour.h"

TOUR(DiamondsAreBoughtOnceAndMinorsAreKeptFromTooMany) {
    using practice::Diamonds, practice::Recharges;
    i.Enter([](practice::Player& me) {
        for (int mission = 10101; mission <= 10110; ++mission) me.Of<practice::Campaign>().won[mission] = 1;
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Profile>().currency[Diamonds] = 0;
    });
    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.See("RechargeWindow/shop_item_nilc[0]/diam_num_txt", "¥6");
    i.Wait(0.5f);
    i.Shoot("recharge");
    i.Press("RechargeWindow/shop_item_nilc[0]/shop_item_btn");
    i.See("GetItemWindow");
    i.Shoot("recharged");
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 60);

    // Nobody answers: the clock keeps the finger away, and there is a way out.
    i.network.hears = false;
    i.Press("RechargeWindow/shop_item_nilc[1]/shop_item_btn");
    i.CantPress("RechargeWindow/shop_item_nilc[1]/shop_item_btn", "covered by");
    i.Shoot("recharge_waits");
    i.network.hears = true;
    i.Press("RechargeWindow/back_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 60);

    // The server knows better than the screen how old somebody is.
    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.Wait(0.5f);
    i.Me().Of<Recharges>().age = 12;
    i.Press("RechargeWindow/shop_item_nilc[4]/shop_item_btn");
    i.CantPress("RechargeWindow/shop_item_nilc[4]/shop_item_btn", "covered by");
    i.Wait(1);
    EXPECT_EQ(i.Me().Has(Diamonds), 60);
    i.Press("RechargeWindow/back_btn");

    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.Wait(0.5f);
    i.Press("RechargeWindow/shop_item_nilc[4]/shop_item_btn");
    i.See("UIPromptPopWindow");
    i.Shoot("recharge_refused");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    i.Press("RechargeWindow/shop_item_nilc[2]/shop_item_btn"); // 50 are allowed
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 590);
}

TOUR(NewPlayersAgreeOnceToWhatIsKeptOfThem) {
    Preferences::Delete(PrivacyWindow::Agreed);
    i.Restart();
    i.See("PrivacyWindow/open_btn");
    i.CantPress("MainLoginWindow/start_btn", "covered by PrivacyWindow");
    i.Shoot("privacy");
    i.Press("PrivacyWindow/open_btn");
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
    i.Restart();
    i.Press("MainLoginWindow/start_btn");
}
