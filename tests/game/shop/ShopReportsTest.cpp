#include "game/shop/BuyItem_comfirm01Window.h"
#include "game/shop/ShopInformation.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tables/shop_items.h"
#include "tests/client/GameServer.h"
#include "tests/game/accounts/PhoneTest.h"

using ShopReportsTest = PhoneTest;

TEST_F(ShopReportsTest, StatisticsHearOfAPurchaseFromTheScreenThatMadeIt) {
    Start("Android", "");
    ApplicationManager::Instance().settings.useSDK = true;
    const std::vector<Goods> goods = ShopInformation::GetGoods(ShopInformation::Disenchant);
    BuyItem_comfirm01Window::OpenWindow(goods[0]);
    const auto marks = [&](const Goods& bought) {
        proto::GCShopBuyBuf answer;
        answer.set_shopid(bought.Row().Id);
        ::Say(answer);
        std::string marks;
        for (const auto& [name, point] : Books().events)
            if (point.find("resolveShop_buy") != point.npos) marks += point.substr(point.find("\"id\""));
        return marks;
    };
    EXPECT_EQ(marks(goods[1]), "");
    const shop_itemsCSVData& row = goods[0].Row();
    EXPECT_EQ(marks(goods[0]), Str(R"("id":")", row.Id, R"(","num":"1","currency_type":")", row.sellitemid,
                                   R"(","currency_count":")", row.price, R"("})"));
}
