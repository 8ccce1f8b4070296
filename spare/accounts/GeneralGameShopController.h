#pragma once
#include "client/accounts/AccountAnswer.h"
#include "client/values/JsonUtils.h"
#include "engine/object/Signal.h"
#include "engine/object/TypeName.h"
#include "spare/accounts/GoodsRules.h"
#include <any>

// The account server's shop: what it sells is said by that server alone, in records. Scripts show it.

struct ShopGoodsInfoDetails {
    bool canBuy = true;
    int32_t goodsCanBuyStateCode = 0;
    std::string goodID, name, explain, iconName;
    float price = 0, nowPrice = -1;
    int32_t goodNum = 0;
    std::string payCoinType;
    GoodsDiscountInfo discountInfo;
    GoodsBuyTimeLimitInfo timeLimitInfo;
    GoodsBuyNumOfTimeLimitInfo numOfTimeLimitInfo;

    int32_t GetNowPriceInt() const { return static_cast<int32_t>(std::clamp<double>(nowPrice, INT32_MIN, INT32_MAX)); }
};
DESCRIBE(ShopGoodsInfoDetails, canBuy, goodsCanBuyStateCode, goodID, name, explain, iconName, price, nowPrice, goodNum,
         payCoinType, discountInfo, timeLimitInfo, numOfTimeLimitInfo)

struct GameShopInfoData {
    std::string shopType;
    std::vector<ShopGoodsInfoDetails> shopGoodsInfoDetails;

    const ShopGoodsInfoDetails* GetGoodsInfo(std::string_view goodID) const;
};
DESCRIBE(GameShopInfoData, shopType, shopGoodsInfoDetails)

struct GeneralShopBuyGoods2Client : AccountAnswer<GeneralShopBuyGoods2Client> {
    std::string shopType, goodsID;
    int32_t buyNum = 0;
};
DESCRIBE_MORE(GeneralShopBuyGoods2Client, CodeMessageBase, shopType, goodsID, buyNum)

/// Keeps what each shop holds, and the tables that its goods refer to, as the server last told them.
class GeneralGameShopController {
public:
    /// Begins to listen; once is enough.
    static void Init();
    static void Buy(const std::string& shopType, const std::string& goodsID, int32_t buyNum);

    /// None for a shop that the server hasn't told of.
    static std::optional<GameShopInfoData> GetShopInfo(const std::string& shopType);
    /// The rows whose table is named after their class; null for a table that hasn't come. They stay the same list
    /// until the server sends others.
    template<class Row> static std::shared_ptr<const std::vector<Row>> GetShopTableData() {
        using Rows = std::shared_ptr<const std::vector<Row>>;
        Table* table = Find(TypeName<Row>());
        if (!table) return nullptr;
        if (!table->rows.has_value()) {
            std::vector<Row> rows;
            for (const std::string& text : table->texts)
                if (std::optional<Row> row = JsonUtils::FromJson<Row>(text)) rows.push_back(std::move(*row));
            table->rows = std::make_shared<const std::vector<Row>>(std::move(rows));
        }
        return std::any_cast<Rows>(table->rows);
    }

    /// The same for scripts, which know no classes; empty for a table that hasn't come.
    static std::vector<Value> GetShopTableData(const std::string& classType);

    static Signal<const GameShopInfoData&>& OnGeneralShopInfoUpdate();
    static Signal<const GeneralShopBuyGoods2Client&>& OnPlayerBuyGoodsResult();
    /// All tables have come.
    static Signal<>& OnGeneralShopTableDataUpdate();

private:
    struct Table {
        std::vector<std::string> texts;
        std::any rows; // read when somebody first asks
    };
    struct State;
    static State& Shared();
    static Table* Find(const std::string& classType);
};
