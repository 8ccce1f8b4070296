#include "practice/accounts/Orders.h"
#include "client/tables/DataBasePlus.h"
#include "practice/accounts/AccountServer.h"
#include "practice/accounts/Accounts.h"
#include "practice/goods/Recharge.h"
#include "tables/charge.h"

// What players buy at their phone's store: it wants an order first, and says when that has been paid.

namespace practice {
namespace {
constexpr int NoUser = 20103, NoSuchGoods = 30104;

struct Order {
    int64_t uuid = 0;
    int goods = 0;
};
DESCRIBE(Order, uuid, goods)
struct OpenOrders {
    std::map<std::string, Order> orders;
};
DESCRIBE(OpenOrders, orders)

std::optional<chargeCSVData> FindCharge(int id) {
    const auto charges = DataBasePlus::GetDicInt<chargeCSVData>();
    const chargeCSVData* const found = charges.Find(id);
    return found ? std::optional(*found) : std::nullopt;
}

struct PrePay2Service {
    std::string storeName, goodsID;
};
DESCRIBE(PrePay2Service, storeName, goodsID)
struct PrePay2Client {
    int code = 0;
    std::string storeName, goodsID, prepay_id, mch_orderID;
};
DESCRIBE(PrePay2Client, code, storeName, goodsID, prepay_id, mch_orderID)

PrePay2Client OrderGoods(Caller& caller, const PrePay2Service& ask) {
    PrePay2Client answer{.storeName = ask.storeName, .goodsID = ask.goodsID};
    const int goods = ParseNumber<int>(ask.goodsID).value_or(0);
    if (!caller.player) return answer.code = NoUser, answer;
    if (!FindCharge(goods)) return answer.code = NoSuchGoods, answer;
    answer.prepay_id = answer.mch_orderID = NewToken(); // some stores go by one, some by the other
    caller.world.Of<OpenOrders>().orders[answer.mch_orderID] = {caller.player->uuid, goods};
    return answer;
}

const AccountFeature s_orders{OrderGoods};
}

bool CreditOrder(World& world, const std::string& order) {
    const auto paid = world.Of<OpenOrders>().orders.extract(order);
    Player* const player = paid ? world.Find(paid.mapped().uuid) : nullptr;
    const std::optional<chargeCSVData> charge = paid ? FindCharge(paid.mapped().goods) : std::nullopt;
    if (!player || !charge) return false;
    Credit(*player, *charge);
    return true;
}
}
