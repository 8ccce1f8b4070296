#include "practice/goods/Shop.h"
#include "client/ui/UIManager.h"
#include "game/bag/BagManager.h"
#include "game/main/MainScreens.h"
#include "game/player/AttributeManager.h"
#include "game/shop/Shop03VerWindow.h"
#include "game/shop/ShopInformation.h"
#include "message/proto/item_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/goods/Bag.h"
#include "practice/goods/Recharge.h"
#include "tables/shop_items.h"
#include "tests/client/GameServer.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"
#include <random>

using practice::Diamonds, practice::Gold, practice::Stamina, practice::StarDust;

namespace {
/// Somebody for whom the shops are open.
void CanShop(practice::Player& me) {
    WinMissions(me, 10110);
    me.Of<practice::Profile>().level = 15;
}

void Buy(Visitor& i, int cell) {
    i.Press(Str("Shop2Window/shop_item_nilc[", cell, "]/shop_item_btn"));
    i.Press("BuyItem_comfirm01Window/buy_btn");
    i.Press("GetItemWindow/shut_down_btn");
}
}

TOUR(GoodsAreBoughtWithEachCurrencyUntilTheyAreSoldOut) {
    i.Enter([](practice::Player& me) {
        CanShop(me);
        me.Of<practice::Profile>().currency = {{Gold, 3200}, {Diamonds, 100}, {StarDust, 500}, {Stamina, 90}};
    });
    i.Press("Main01Window/shop_btn_7");
    i.See("Shop2Window/shop_item_btn");
    i.Wait(0.5f);
    i.Shoot("shop_dust");
    Buy(i, 0);
    EXPECT_EQ(i.Me().Has(StarDust), 200);

    i.Press("Shop2Window/mystery_tgl");
    i.See("Shop2Window/item_name_txt", "桂花糕 ×1");
    Buy(i, 0); // free, once a day
    i.See("Shop2Window/shop_item_nilc[0]/sold_out_nilc");
    i.Shoot("shop");
    i.Press("Shop2Window/shop_item_nilc[1]/shop_item_btn");
    i.Press("BuyItem_comfirm01Window/add_btn");
    i.See("BuyItem_comfirm01Window/control_num_txt", "數量 2 / 2");
    i.Shoot("buying");
    i.Press("BuyItem_comfirm01Window/buy_btn");
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(Gold), 200);
    i.Press("Shop2Window/shop_item_nilc[1]/shop_item_btn");
    i.Press("BuyItem_comfirm01Window/buy_btn");
    i.See("UIPromptPopWindow/prompt_txt", "金幣不足");
    i.Press("UIPromptPopWindow/confirm_one_btn");
    EXPECT_EQ(i.Me().Has(Gold), 200);
    Buy(i, 4);
    EXPECT_EQ(i.Me().Has(Diamonds), 40);
    i.Drag("Shop2Window/item_list_scrv", {0, 0.5f});
    Buy(i, 10);
    EXPECT_EQ(i.Me().Has(Stamina), 70);
    i.Press("Shop2Window/back_btn");
    i.See("main02Window");
}

TOUR(AHundredPurchasesUsesAndSalesAddUpOnEveryScreen) {
    i.Enter([](practice::Player& me) {
        CanShop(me);
        for (const int currency : {Gold, Diamonds, StarDust}) me.Of<practice::Profile>().currency[currency] = 90'000;
    });
    MainScreens::Leave();
    for (const char* screen : {"Shop03VerWindow", "BagWindow", "Shop2Window"}) i.Open(screen);
    i.Expect("refuse");
    std::mt19937 random{7}; // NOLINT: the same each time
    const auto any = [&](size_t count) { return std::uniform_int_distribution<size_t>(0, count - 1)(random); };
    BagManager& bag = BagManager::Instance();
    for (int act = 0; act < 100; ++act) {
        const size_t kind = any(4);
        if (kind < 2) {
            const int shop = kind == 0 ? ShopInformation::Mystery : ShopInformation::Disenchant;
            const std::vector<Goods> goods = ShopInformation::GetGoods(shop);
            ShopInformation::SendBuyShopInfoNet(shop, goods[any(goods.size())].Row().Id, 1);
        } else if (!bag.Entries().empty()) {
            bag.Select(bag.Entries()[any(bag.Entries().size())].id);
            if (kind == 2)
                bag.OnSellItem(bag.Selected(), 1);
            else
                bag.OnUseItem();
        }
        i.Wait(0.1f);
    }
    i.Wait(10); // until a slow link has brought all answers

    practice::Player& me = i.Me();
    const auto expect = [&](std::string_view text, CurrencyBase currency, int64_t held) {
        currency.amount = static_cast<int32_t>(held);
        EXPECT_EQ(i.Read(text), currency.GetCurrencyStr()) << text;
    };
    for (const char* text :
         {"CurrencyWindow/coin_img/num_txt", "BagWindow/coin_num_txt", "Shop03VerWindow/coin_num_txt"})
        expect(text, AttributeManager::GetGoldCoin(), me.Has(Gold));
    for (const char* text :
         {"CurrencyWindow/diamond_img/num_txt", "BagWindow/diamond_num_txt", "Shop03VerWindow/diam_num_txt"})
        expect(text, AttributeManager::GetDiamond(), me.Has(Diamonds));
    expect("CurrencyWindow/disenchant_img/num_txt", AttributeManager::GetHeroResolveCurrency(), me.Has(StarDust));

    const std::map<int, int>& items = me.Of<practice::Bag>().items;
    ASSERT_EQ(bag.Entries().size(), items.size());
    for (size_t cell = 0; cell < items.size(); ++cell)
        EXPECT_EQ(i.Read(Str("BagWindow/Bag_item_nilc[", cell, "]/Number")), Str(items.at(bag.Entries()[cell].id)));

    const auto expectLimits = [&](int shop, std::string_view cells, std::string_view soldOut, std::string_view limit) {
        int cell = 0, sold = 0;
        for (const Goods& goods : ShopInformation::GetGoods(shop)) {
            const std::string name = Str(cells, "[", cell++, "]/");
            const int most = goods.Row().limitcount, left = most - practice::TimesBought(me, goods.Row().Id);
            sold += most > 0 && left == 0;
            EXPECT_EQ(FindControl(name + std::string(soldOut)).node != nullptr, most > 0 && left == 0) << name;
            if (most > 0 && left > 0)
                EXPECT_NE(i.Read(name + std::string(limit)).find(Str("(", left, "/", most, ")")), std::string::npos);
        }
        EXPECT_GT(sold, 0);
    };
    expectLimits(ShopInformation::Mystery, "Shop03VerWindow/shop_item", "sold_out_img", "limit_num_txt");
    expectLimits(ShopInformation::Disenchant, "Shop2Window/shop_item_nilc", "sold_out_nilc", "item_limit_txt");
}

TOUR(ASecondTapPaysNothing) {
    i.Enter([](practice::Player& me) {
        CanShop(me);
        me.Of<practice::Profile>().currency = {{Gold, 9000}, {Diamonds, 500}, {Stamina, 10}};
        me.Of<practice::Bag>().items = {{1003, 5}, {1005, 1}, {1008, 3}};
    });
    const auto tapTwice = [&i = i](std::string_view control) {
        i.See(control);
        i.Wait(0.5f);
        const Vec2 at = PlaceOf(*FindControl(control).node);
        i.Touch(at);
        i.Touch(at);
        i.Wait(2);
    };
    i.Press("CurrencyWindow/energy_img/plus_btn");
    tapTwice("BuyVitalityWindow/yes_btn");
    EXPECT_EQ(i.Me().Has(Stamina), 70);
    i.Press("GetItemWindow/shut_down_btn");

    i.Press("CurrencyWindow/diamond_img/plus_btn");
    const int64_t before = i.Me().Has(Diamonds);
    tapTwice("RechargeWindow/shop_item_nilc[0]/shop_item_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), before + 60);
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("RechargeWindow/back_btn");

    i.Press("main02Window/BagEntry_btn_6");
    tapTwice("BagWindow/Button_Use");
    EXPECT_FALSE(i.Me().Of<practice::Bag>().items.contains(1003));
    EXPECT_TRUE(i.Me().Of<practice::Bag>().items.contains(1005)) << "it took the place of what was used";
    i.Press("BagWindow/Bag_item_nilc[1]/click_btn");
    i.Press("BagWindow/Button_Sell");
    tapTwice("UseItemWindow/Button_Yes");
    EXPECT_EQ(i.Me().Of<practice::Bag>().items[1008], 2);
    i.Press("BagWindow/Button_Back");

    i.Press("Main01Window/shop_btn_7");
    i.Press("Shop2Window/mystery_tgl");
    i.Press("Shop2Window/shop_item_nilc[1]/shop_item_btn");
    const int64_t gold = i.Me().Has(Gold);
    tapTwice("BuyItem_comfirm01Window/buy_btn");
    EXPECT_EQ(i.Me().Has(Gold), gold - 1500);
}

TOUR(AnswersLostWithTheLinkCostNobodyAnything) {
    i.Enter([](practice::Player& me) {
        CanShop(me);
        me.Of<practice::Profile>().currency = {{Gold, 3000}, {Diamonds, 500}, {Stamina, 10}};
        me.Of<practice::Bag>().items = {{1006, 2}};
    });
    const auto pressInATunnel = [&i = i](std::string_view button) {
        i.See(button);
        i.Wait(0.5f);
        i.network.server.trouble.never = 100;
        i.Press(button);
        i.Wait(1);
        i.network.server.trouble = {};
        i.network.Break();
    };
    i.Press("CurrencyWindow/energy_img/plus_btn");
    pressInATunnel("BuyVitalityWindow/yes_btn");
    i.See("CurrencyWindow/energy_img/num_txt", Str("70/", AttributeManager::GetVitality().m_maxValue));

    i.Press("CurrencyWindow/diamond_img/plus_btn");
    pressInATunnel("RechargeWindow/shop_item_nilc[0]/shop_item_btn");
    i.See("CurrencyWindow/diamond_img/num_txt", "530");
    i.See("GetItemWindow/RewardItem_nilc/item_num_txt", "60");
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("RechargeWindow/shop_item_nilc[0]/shop_item_btn"); // it waits for nothing any more
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(Diamonds), 590);
    i.Press("RechargeWindow/back_btn");

    i.Press("main02Window/BagEntry_btn_6");
    pressInATunnel("BagWindow/Button_Use");
    i.See("BagWindow/none");
    i.See("BagWindow/coin_num_txt", "5000");
    i.See("GetItemWindow/RewardItem_nilc/item_num_txt", "2000");
    i.Shoot("gained_in_a_tunnel");
    i.Press("GetItemWindow/shut_down_btn");
    i.Press("BagWindow/Button_Back");

    i.Press("Main01Window/shop_btn_7");
    i.Press("Shop2Window/mystery_tgl");
    i.Press("Shop2Window/shop_item_nilc[1]/shop_item_btn");
    pressInATunnel("BuyItem_comfirm01Window/buy_btn");
    i.See("Shop2Window/shop_item_nilc[1]/item_limit_txt", "每日限購 (4/5)");
    i.See("CurrencyWindow/coin_img/num_txt", "3500");
}

TOUR(TheNextPlayerHasNothingOfTheFirst) {
    const std::string offer = "RechargeWindow/shop_item_nilc[0]/shop_item_btn";
    i.Enter([](practice::Player& me) {
        CanShop(me);
        me.Of<practice::Recharges>().age = 7;
    });
    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.Wait(0.5f);
    i.Press(offer);
    i.See("UIPromptPopWindow/prompt_txt", "未滿8歲的玩家不能儲值。");
    proto::GCBagUpdateBuf bag;
    bag.set_bagid(2);
    bag.add_items()->set_templateid(3001);
    bag.mutable_items(0)->set_count(1);
    Say(bag);
    EXPECT_EQ(BagManager::GetItemNum(3001), 1);

    i.EnterElsewhere();
    i.Prepare(CanShop, 2);
    i.Press("MainLoginWindow/start_btn");
    i.Press("CurrencyWindow/diamond_img/plus_btn");
    i.Wait(0.5f);
    i.Press(offer);
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(BagManager::GetItemNum(3001), 0);
}

TOUR(TheOldMarketSellsTheSame) {
    i.Enter();
    MainScreens::Leave();
    i.Open("Shop03VerWindow");
    i.See("Shop03VerWindow/item_btn");
    i.Wait(0.5f);
    i.Shoot("shop_old");
    i.Press("Shop03VerWindow/shop_item[0]/item_btn");
    i.Press("BuyItem_comfirm01Window/buy_btn");
    i.Press("GetItemWindow/shut_down_btn");
    i.See("Shop03VerWindow/shop_item[0]/sold_out_img");

    BuyItem_comfirm02Window::OpenWindow(ShopInformation::GetGoods(ShopInformation::Mystery)[1]);
    i.See("BuyItem_comfirm02Window/diam_num_txt", "1500");
    i.Shoot("buying_one");
    i.Press("BuyItem_comfirm02Window/buy_btn");
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Has(Gold), 500);
    i.Press("Shop03VerWindow/back_btn");
    i.See("main02Window");
}
