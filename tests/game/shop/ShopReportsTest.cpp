#include "game/shop/ShopInformation.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tables/shop_items.h"
#include "tests/client/GameServer.h"
#include "tests/game/accounts/PhoneTest.h"

using ShopReportsTest = PhoneTest;

TEST_F(ShopReportsTest, StatisticsHearOfEachPurchase) {
    Start("Android", "");
    ApplicationManager::Instance().settings.useSDK = true;
    const GameServer server;
    const Goods goods = ShopInformation::GetGoods(ShopInformation::Disenchant)[0];
    const auto marks = [&] {
        proto::GCShopBuyBuf answer;
        answer.set_shopid(goods.Row().Id);
        ::Say(answer);
        std::string marks;
        for (const auto& [name, point] : Books().events)
            if (point.find("resolveShop_buy") != point.npos) marks += point.substr(point.find("\"id\""));
        return marks;
    };
    EXPECT_EQ(marks(), "") << "nobody has ordered anything";
    const shop_itemsCSVData& row = goods.Row();
    ShopInformation::SendBuyShopInfoNet(row.shoptype, row.Id, 2);
    EXPECT_EQ(marks(), Str(R"("id":")", row.Id, R"(","num":"2","currency_type":")", row.sellitemid,
                           R"(","currency_count":")", row.price * 2, R"("})"));
}
