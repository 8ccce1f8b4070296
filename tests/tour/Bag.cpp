#include "practice/goods/Bag.h"
#include "practice/Player.h"
#include "tests/tour/Tour.h"

TOUR(ThingsOfTheBagAreUsedAndSold) {
    i.Enter([](practice::Player& me) {
        for (const auto& [item, count] : std::map<int, int>{{1003, 4}, {1006, 2}, {1001, 3}, {1007, 12}, {2003, 30}})
            me.Of<practice::Bag>().items[item] = count;
    });
    i.Press("main02Window/BagEntry_btn_6");
    i.See("BagWindow/ItemInfoName");
    i.Wait(0.5f);
    i.Shoot("bag");
    i.Press("BagWindow/Button_Sell");
    i.Press("UseItemWindow/Plus");
    i.See("UseItemWindow/Text_EnterNum", "2");
    i.Wait(0.5f);
    i.Shoot("selling");
    i.Press("UseItemWindow/Button_Yes");
    i.See("BagWindow/ItemInfoNum", ": 1");
    i.Press("BagWindow/Button_Back");
    i.See("main02Window");
}
