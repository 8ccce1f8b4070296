#include "client/ui/UIManager.h"
#include "game/bag/BagManager.h"
#include "game/main/MainScreens.h"
#include "game/player/AttributeManager.h"
#include "game/shop/ShopInformation.h"
#include "practice/Player.h"
#include "practice/campaign/Campaign.h"
#include "practice/goods/Bag.h"
#include "tables/shop_items.h"
#include "tests/tour/Tour.h"
#include <random>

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

TOUR(AHundredPurchasesUsesAndSalesAddUpOnEveryScreen) {
    i.Enter([](practice::Player& me) {
        for (int mission = 10101; mission <= 10110; ++mission) me.Of<practice::Campaign>().won[mission] = 1;
        me.Of<practice::Profile>().level = 15;
        for (const int currency : {practice::Gold, practice::Diamonds, practice::StarDust})
            me.Of<practice::Profile>().currency[currency] = 90'000;
    });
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
                bag.OnSellItem(1);
            else
                bag.OnUseItem();
        }
        i.Wait(0.1f);
    }
    UIManager::CloseAllUI();
    i.Open("BagWindow");
    i.Open("CurrencyWindow");
    i.Wait(1);
    practice::Player& me = i.Me();
    for (const auto& [item, count] : me.Of<practice::Bag>().items) EXPECT_EQ(BagManager::GetItemNum(item), count);
    EXPECT_EQ(AttributeManager::GetGoldCoin().GetCurrency(), me.Has(practice::Gold));
    EXPECT_EQ(AttributeManager::GetDiamond().GetCurrency(), me.Has(practice::Diamonds));
    EXPECT_EQ(AttributeManager::GetHeroResolveCurrency().GetCurrency(), me.Has(practice::StarDust));
    const BagEntry& first = bag.Entries().front();
    i.See("BagWindow/Bag_item_nilc[0]/Number", Str(first.count));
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
    i.Press("Shop03VerWindow/back_btn");
    i.See("main02Window");
}
