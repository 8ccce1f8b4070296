#include "client/scripts/LuaEntry.h"
#include "client/values/Base64.h"
#include "spare/accounts/GeneralGameShopController.h"
#include "tests/game/accounts/PhoneTest.h"

namespace {
struct Lantern {
    std::string colour;
    int oil = 0;
};
DESCRIBE(Lantern, colour, oil)

class GeneralShopTest : public PhoneTest {
protected:
    GeneralShopTest() {
        Start("Android", "");
        GeneralGameShopController::Init();
    }
    void Hear(const std::string& type, const std::string& content) {
        Say(type, content);
        Wait(0.1f);
    }
    void Rows(const std::vector<std::string>& rows) {
        Hear("GeneralShopTableData2Client",
             WriteJson(Value::Map{{"classType", "Lantern"}, {"content", ToValue(rows)}}));
    }
    static std::string Colours() {
        std::string colours;
        for (const Lantern& row : *GeneralGameShopController::GetShopTableData<Lantern>()) colours += row.colour;
        return colours;
    }
};
}

TEST_F(GeneralShopTest, AShopIsReplacedWholeAndSellsOverTheAccountChannel) {
    std::string heard;
    GeneralGameShopController::OnGeneralShopInfoUpdate().Add(
        [&](const GameShopInfoData& shop) { heard += Str(shop.shopType, shop.shopGoodsInfoDetails.size(), ' '); });
    Hear("UpdateGeneralShopInfo2Client",
         R"({"shopInfo":{"shopType":"night","shopGoodsInfoDetails":[{"goodID":"old"}]}})");
    Hear("UpdateGeneralShopInfo2Client",
         R"({"shopInfo":{"shopType":"night","shopGoodsInfoDetails":[
             {"goodID":"oil","nowPrice":12.9,"timeLimitInfo":{"timeLimitType":"PerTime"}},{"goodID":"oil"},
             {"goodID":"moon","nowPrice":1e20}]}})");
    EXPECT_EQ(heard, "night1 night3 ");
    const std::optional<GameShopInfoData> shop = GeneralGameShopController::GetShopInfo("night");
    ASSERT_TRUE(shop);
    EXPECT_FALSE(shop->GetGoodsInfo("old"));
    EXPECT_EQ(shop->GetGoodsInfo("oil")->GetNowPriceInt(), 12);
    EXPECT_EQ(shop->GetGoodsInfo("moon")->GetNowPriceInt(), INT32_MAX);
    EXPECT_EQ(shop->GetGoodsInfo("oil")->timeLimitInfo.timeLimitType, GoodsBuyTimeLimitType::PerTime);
    EXPECT_FALSE(GeneralGameShopController::GetShopInfo("day"));

    GeneralGameShopController::Buy("night", "oil", 3);
    EXPECT_EQ(Heard("GeneralShopBuyGoods2Server"), 1);
    const Quiet log;
    int code = 0;
    GeneralGameShopController::OnPlayerBuyGoodsResult().Add(
        [&](const GeneralShopBuyGoods2Client& answer) { code = answer.code; });
    Hear("GeneralShopBuyGoods2Client", R"({"code":30103,"shopType":"night","goodsID":"oil"})");
    EXPECT_EQ(code, 30103);
    ASSERT_EQ(log.Lines().size(), 1u);
    EXPECT_NE(log.Lines()[0].find("night商店购买失败! GoodID:oil code:30103"), std::string::npos);
}

TEST_F(GeneralShopTest, ScriptsBuyWhatTheServerOffers) {
    const ContentAssets assets{{"scripts/Night.lua", R"(
        function OnShop(shop)
            local lanterns = GeneralGameShopController.GetShopTableData("Lantern")
            GeneralGameShopController.Buy(shop.shopType, shop.shopGoodsInfoDetails[1].goodID, lanterns[2].oil)
        end
        function OnCode(answer)
            if answer.code ~= 0 then AnnouncementController.ConfirmMessage(answer.code, answer.e) end
        end
        GeneralGameShopController.OnGeneralShopInfoUpdate("OnShop")
        JsonMessageProcessingController.ErrorCodeMessage("OnCode"))"}};
    LuaEntry::Start("Night");
    Rows({ToBase64(R"({"colour":"紅"})"), ToBase64(R"({"oil":3})")});
    Hear("UpdateGeneralShopInfo2Client",
         R"({"shopInfo":{"shopType":"night","shopGoodsInfoDetails":[{"goodID":"oil"}]}})");
    EXPECT_EQ(Told("GeneralShopBuyGoods2Server"),
              std::vector<std::string>{R"({"shopType":"night","goodsID":"oil","buyNum":3})"});
    const Quiet log;
    Hear("GeneralShopBuyGoods2Client", R"({"code":30103,"e":"sold out"})");
    EXPECT_EQ(Told("AnnouncementConfirm2Server"), std::vector<std::string>{R"({"id":"30103","useTag":"sold out"})"});
}

TEST_F(GeneralShopTest, TablesAreReadOnceAndBadRowsLeaveTheOldOnes) {
    EXPECT_FALSE(GeneralGameShopController::GetShopTableData<Lantern>());
    Rows({ToBase64(R"({"colour":"紅","oil":1})"), ToBase64(R"({"colour":"藍"})")});
    const auto rows = GeneralGameShopController::GetShopTableData<Lantern>();
    EXPECT_EQ(Colours(), "紅藍");
    EXPECT_EQ(GeneralGameShopController::GetShopTableData<Lantern>(), rows);
    {
        const Quiet log;
        Rows({"no base64!"});
        EXPECT_FALSE(log.Lines().empty());
    }
    EXPECT_EQ(Colours(), "紅藍");
    Rows({ToBase64(R"({"colour":"金"})")});
    EXPECT_EQ(Colours(), "金");
}
