#include "practice/Campaign.h"
#include "practice/Player.h"
#include "tests/tour/Tour.h"

TOUR(GoodsAreBoughtWithEachCurrencyUntilTheyAreSoldOut) {
    i.Enter([](practice::Player& me) {
        for (int mission = 10101; mission <= 10110; ++mission) me.Of<practice::Campaign>().won[mission] = 1;
        me.Of<practice::Profile>().level = 15;
        me.Of<practice::Profile>().currency[practice::StarDust] = 500;
        me.Of<practice::Profile>().currency[practice::Gold] = 3200;
    });
    i.Press("Main01Window/shop_btn_7");
    i.See("Shop2Window/shop_item_btn");
    i.Wait(0.5f);
    i.Shoot("shop");
    i.Press("Shop2Window/shop_item_nilc[0]/shop_item_btn"); // free, once a day
    i.Press("BuyItem_comfirm01Window/buy_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("Shop2Window/shop_item_nilc[0]/sold_out_nilc");

    i.Press("Shop2Window/shop_item_nilc[1]/shop_item_btn");
    i.Press("BuyItem_comfirm01Window/add_btn");
    i.Wait(0.5f);
    i.Shoot("buying");
    i.Press("BuyItem_comfirm01Window/buy_btn");
    i.See("GetItemWindow");
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(practice::Gold), 200);
    i.Press("Shop2Window/shop_item_nilc[1]/shop_item_btn");
    i.Press("BuyItem_comfirm01Window/buy_btn");
    i.See("UIPromptPopWindow");
    i.Press("UIPromptPopWindow/confirm_one_btn");

    i.Press("Shop2Window/disenchant_tgl");
    i.Wait(0.5f);
    i.Press("Shop2Window/shop_item_nilc[0]/shop_item_btn");
    i.Press("BuyItem_comfirm01Window/buy_btn");
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(practice::StarDust), 200);
    i.Press("Shop2Window/back_btn");
    i.See("main02Window");
}
