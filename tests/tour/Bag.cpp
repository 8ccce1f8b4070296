#include "practice/goods/Bag.h"
#include "practice/Player.h"
#include "practice/heroes/Heroes.h"
#include "tests/tour/Tour.h"

TOUR(ThingsOfTheBagAreUsedAndSold) {
    i.Enter([](practice::Player& me) {
        for (const auto& [item, count] : std::map<int, int>{{1003, 4}, {1006, 2}, {1001, 3}, {1007, 12}, {2003, 30}})
            me.Of<practice::Bag>().items[item] = count;
        me.Of<practice::Profile>().currency[practice::Gold] = 0;
    });
    i.Press("main02Window/BagEntry_btn_6");
    i.See("BagWindow/ItemInfoName", "朱砂晶");
    i.Wait(0.5f);
    i.Shoot("bag");
    i.Press("BagWindow/Button_Sell");
    i.Press("UseItemWindow/Plus");
    i.See("UseItemWindow/Text_EnterNum", "2");
    i.Wait(0.5f);
    i.Shoot("selling");
    i.Press("UseItemWindow/Button_Yes");
    i.See("BagWindow/ItemInfoNum", ": 1");
    i.See("BagWindow/coin_num_txt", "1000");

    i.Press("BagWindow/Bag_item_nilc[4]/click_btn");
    i.See("BagWindow/ItemInfoName", "一袋金子");
    i.Press("BagWindow/Button_Use"); // both bags
    i.See("BagWindow/coin_num_txt", "3000");
    i.See("BagWindow/ItemInfoName", "朱砂晶");
    i.See("BagWindow/Bag_item_nilc[15]"); // the empty places stay
    i.Shoot("bag_used");

    i.Press("BagWindow/equip_tgl");
    i.Press("BagWindow/Bag_item_nilc[5]/click_btn");
    i.network.server.trouble.late = 100;
    i.Press("BagWindow/Button_Use"); // chips make a hero
    i.Press("BagWindow/Button_Back");
    i.network.server.trouble = {};
    i.CantPress("main02Window/LevelEntry_btn_2", "covered by GetCardWindow");
    i.See("GetCardWindow/card_name_txt");
    i.Wait(1);
    i.Shoot("new_hero");
    i.Press("GetCardWindow/close_btn");
    i.Press("main02Window/BagEntry_btn_6");
    i.Press("BagWindow/coin_plus_btn");
    i.Press("Shop03VerWindow/back_btn");
    i.Press("main02Window/BagEntry_btn_6");
    i.Press("BagWindow/Button_Back");
    i.See("main02Window");
}

TOUR(TooFewChipsAreRefusedInWords) {
    i.Enter([](practice::Player& me) { me.Of<practice::Bag>().items = {{2001, 29}}; });
    i.Press("main02Window/BagEntry_btn_6");
    i.Press("BagWindow/Button_Use");
    i.See("UIPromptCenterWindow/prompt_txt", "螢令片不足。");
    i.Shoot("bag_refused");
}

TOUR(AStackOfTokensBringsAsManyAsFindRoom) {
    i.Enter([](practice::Player& me) {
        me.Of<practice::Bag>().items = {{1004, 10}};
        me.Of<practice::Profile>().heroPlaces = static_cast<int>(me.Of<practice::Heroes>().all.size()) + 5;
    });
    i.Press("main02Window/BagEntry_btn_6");
    i.Press("BagWindow/Button_Use");
    i.Press("ShowCardWindow/skip_btn");
    i.See("ShowCardWindow/common_card_nilc[4]");
    i.Press("ShowCardWindow/confirm_btn");
    i.See("BagWindow/ItemInfoNum", ": 5");
    i.Wait(0.5f); // else it is the second tap of a hasty finger
    i.Press("BagWindow/Button_Use");
    i.See("UIPromptCenterWindow/prompt_txt", "英雄欄已滿，請先整理。");
}
