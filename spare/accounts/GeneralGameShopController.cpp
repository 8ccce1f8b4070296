#include "spare/accounts/GeneralGameShopController.h"
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/values/Base64.h"

namespace {
struct GeneralShopBuyGoods2Server {
    using Answer = GeneralShopBuyGoods2Client;
    std::string shopType, goodsID;
    int32_t buyNum = 0;
};
DESCRIBE(GeneralShopBuyGoods2Server, shopType, goodsID, buyNum)

struct UpdateGeneralShopInfo2Client : AccountAnswer<UpdateGeneralShopInfo2Client, MessageClassInterface> {
    GameShopInfoData shopInfo;
};
DESCRIBE(UpdateGeneralShopInfo2Client, shopInfo)

struct GeneralShopTableData2Client : AccountAnswer<GeneralShopTableData2Client, MessageClassInterface> {
    std::string classType;
    std::vector<std::string> content; // each row's JSON in Base64
};
DESCRIBE(GeneralShopTableData2Client, classType, content)

struct GeneralShopTableDataComplete2Client : AccountAnswer<GeneralShopTableDataComplete2Client, MessageClassInterface> {
};
DESCRIBE(GeneralShopTableDataComplete2Client)

const bool s_known = AddAnswers<GeneralShopBuyGoods2Client, UpdateGeneralShopInfo2Client, GeneralShopTableData2Client,
                                GeneralShopTableDataComplete2Client>();

SCRIPT_FUNCTIONS(GeneralGameShopController, Init, Buy, GetShopInfo, OnGeneralShopInfoUpdate, OnPlayerBuyGoodsResult,
                 OnGeneralShopTableDataUpdate)
const ScriptFunctions s_tables{"GeneralGameShopController",
                               {{"GetShopTableData", [](const std::string& classType) {
                                     return GeneralGameShopController::GetShopTableData(classType);
                                 }}}};
}

struct GeneralGameShopController::State {
    bool isListening = false;
    std::map<std::string, GameShopInfoData> shops;
    std::map<std::string, Table> tables;
    Signal<const GameShopInfoData&> infoUpdate;
    Signal<const GeneralShopBuyGoods2Client&> buyResult;
    Signal<> tableDataUpdate;
};

GeneralGameShopController::State& GeneralGameShopController::Shared() { return Service<State>(); }

Signal<const GameShopInfoData&>& GeneralGameShopController::OnGeneralShopInfoUpdate() { return Shared().infoUpdate; }
Signal<const GeneralShopBuyGoods2Client&>& GeneralGameShopController::OnPlayerBuyGoodsResult() {
    return Shared().buyResult;
}
Signal<>& GeneralGameShopController::OnGeneralShopTableDataUpdate() { return Shared().tableDataUpdate; }

const ShopGoodsInfoDetails* GameShopInfoData::GetGoodsInfo(std::string_view goodID) const {
    const auto found = std::ranges::find(shopGoodsInfoDetails, goodID, &ShopGoodsInfoDetails::goodID);
    return found == shopGoodsInfoDetails.end() ? nullptr : &*found;
}

void GeneralGameShopController::Init() {
    if (std::exchange(Shared().isListening, true)) return;
    GlobalEvent::AddTypeEvent<UpdateGeneralShopInfo2Client>([](const UpdateGeneralShopInfo2Client& news) {
        Shared().shops[news.shopInfo.shopType] = news.shopInfo;
        Shared().infoUpdate(news.shopInfo);
    });
    GlobalEvent::AddTypeEvent<GeneralShopBuyGoods2Client>([](const GeneralShopBuyGoods2Client& answer) {
        Shared().buyResult(answer);
        if (answer.code != 0)
            Log::Error(answer.shopType, "商店购买失败! GoodID:", answer.goodsID, " code:", answer.code);
    });
    GlobalEvent::AddTypeEvent<GeneralShopTableData2Client>([](const GeneralShopTableData2Client& table) {
        std::vector<std::string> texts;
        for (const std::string& row : table.content) texts.push_back(FromBase64(row));
        Shared().tables[table.classType] = {std::move(texts), {}};
    });
    GlobalEvent::AddTypeEvent<GeneralShopTableDataComplete2Client>([] { Shared().tableDataUpdate(); });
}

void GeneralGameShopController::Buy(const std::string& shopType, const std::string& goodsID, int32_t buyNum) {
    JsonMessageProcessingController::SendMessage(GeneralShopBuyGoods2Server{shopType, goodsID, buyNum});
}

std::optional<GameShopInfoData> GeneralGameShopController::GetShopInfo(const std::string& shopType) {
    const auto found = Shared().shops.find(shopType);
    return found == Shared().shops.end() ? std::nullopt : std::optional(found->second);
}

std::vector<Value> GeneralGameShopController::GetShopTableData(const std::string& classType) {
    std::vector<Value> rows;
    if (const Table* const table = Find(classType))
        for (const std::string& text : table->texts)
            if (std::optional<Value> row = JsonUtils::FromJson<Value>(text)) rows.push_back(std::move(*row));
    return rows;
}

GeneralGameShopController::Table* GeneralGameShopController::Find(const std::string& classType) {
    const auto found = Shared().tables.find(classType);
    return found == Shared().tables.end() ? nullptr : &found->second;
}
