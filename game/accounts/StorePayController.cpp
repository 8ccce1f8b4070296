#include "game/accounts/StorePayController.h"
#include "client/platform/SDKManager.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/tables/DataBasePlus.h"
#include "client/values/JsonUtils.h"
#include "engine/device/Device.h"
#include "engine/object/Clock.h"
#include "game/accounts/PrePay.h"
#include "game/accounts/RealNameManager.h"
#include "tables/charge.h"

namespace {
enum class Stage { Idle, AskingLimit, Paying };

struct State {
    Signal<const PayResult&> results;
    Signal<const LocalizedGoodsInfo&, const std::vector<PayPlatformInfo>&> selection;
    std::vector<LocalizedGoodsInfo> goods;
    std::optional<User> user;

    // The purchase in progress.
    Stage stage = Stage::Idle;
    double handedOver = 0; // when the store got it
    LocalizedGoodsInfo bought;
    PayPlatformInfo platform;
    PaidOrders paid;

    // The players who went to the store, by order, and by goods for stores without orders; and the results that they
    // haven't been told yet.
    std::map<std::string, std::string> payersOfOrders, payersOfGoods;
    std::vector<std::pair<std::string, PayResult>> kept;
};
State& Shared() { return Service<State>(); }

void Relay(const PayResult& result) {
    Log::Info("支付返回：", result.code);
    Shared().results(result);
}

/// In hundredths, cut off as the platforms do it.
int32_t AmountOf(const LocalizedGoodsInfo& goods) { return static_cast<int32_t>(goods.localizedPrice * 100.0f); }

bool ChoosesStore() {
    const std::string& platform = Device::Facts().platform;
    return platform == "Android" || platform == "WindowsEditor";
}

bool IsStoreBusy() {
    const State& state = Shared();
    return state.stage == Stage::Paying && Clock::Time() - state.handedOver < StorePayController::Patience;
}

/// If not, the player is told why.
bool MayBegin(const std::string& goodID) {
    if (!Shared().user) {
        Log::Error("未登录，不能支付！");
        Shared().results({PayResult::NoLogin, goodID, "No login!"});
    } else if (IsStoreBusy()) {
        Relay({PayResult::StillPaying, goodID, "The last purchase is not over"});
    } else {
        return true;
    }
    return false;
}

/// A purchase of an earlier run has no known payer.
std::string PayerOf(const OnPayInfo& info) {
    const State& state = Shared();
    if (const auto order = state.payersOfOrders.find(info.orderID); order != state.payersOfOrders.end())
        return order->second;
    const auto goods = state.payersOfGoods.find(info.goodsId);
    return goods == state.payersOfGoods.end() ? "" : goods->second;
}

void PayAtStore() {
    State& state = Shared();
    state.stage = Stage::Paying;
    state.payersOfGoods[state.bought.goodsID] = state.user->userID;
    state.handedOver = Clock::Time();
    const PayInfo purchase{.userID = state.user->userID,
                           .goodsID = state.bought.goodsID,
                           .goodsName = state.bought.localizedTitle,
                           .storeName = state.platform.SDKName,
                           .tag = state.platform.payPlatformTag,
                           .price = state.bought.localizedPrice,
                           .currency = state.bought.isoCurrencyCode};
    const bool isTaken = Device::Facts().platform == "Android" ? SDKManager::Pay(purchase.storeName, purchase)
                                                               : SDKManager::Pay(purchase);
    if (isTaken) return;
    state.stage = Stage::Idle;
    Relay({PayResult::Failed, purchase.goodsID, "The store can't be reached"});
}

void OnCheckPayLimitResult(const CheckPayLimitResultEvent& answer) {
    State& state = Shared();
    Log::Info("OnCheckPayLimitResult SDK： ", EnumName(answer.payLimitType));
    if (state.stage != Stage::AskingLimit || answer.payAmount != AmountOf(state.bought)) return;
    state.stage = Stage::Idle;
    const std::string id = state.bought.goodsID;
    switch (answer.payLimitType) {
    case PayLimitType::ChildLimit: return Relay({PayResult::ChildLimit, id, "今日消费已超出未成年限制"});
    case PayLimitType::NoRealName: return Relay({PayResult::NoRealName, id, "请完成实名制认证后重试"});
    case PayLimitType::None: return PayAtStore();
    }
}

void OnPaid(const OnPayInfo& info) {
    State& state = Shared();
    if (info.isSuccess && !state.paid.Add(info)) return;
    const PayResult result{info.isSuccess ? PayResult::Paid : PayResult::Failed, info.goodsId, info.error,
                           info.storeName};
    const std::string payer = PayerOf(info);
    if (!payer.empty() && (!state.user || state.user->userID != payer))
        return void(state.kept.emplace_back(payer, result)); // until that player is back
    if (state.stage == Stage::Paying && info.goodsId == state.bought.goodsID) state.stage = Stage::Idle;
    Relay(result);
}

/// The phone will report the payment with one of the two ids.
void OnOrder(const PrePay2Client& order) {
    State& state = Shared();
    if (state.stage != Stage::Paying || order.goodsID != state.bought.goodsID) return;
    for (const std::string& id : {order.prepay_id, order.mch_orderID})
        if (!id.empty()) state.payersOfOrders[id] = state.user->userID;
}

void OnLogin(const UserLogin2Client& answer) {
    if (answer.code != ErrorCodeDefine::Success) return;
    State& state = Shared();
    // The same player may only have come back, with a purchase still at the store.
    if (!state.user || state.user->userID != answer.user.userID) state.stage = Stage::Idle;
    state.user = answer.user;
    for (const auto& [payer, result] : std::exchange(state.kept, {}))
        payer == answer.user.userID ? Relay(result) : void(state.kept.emplace_back(payer, result));
}

void OnLogout() {
    Shared().user.reset();
    Shared().stage = Stage::Idle;
}

/// What the table has to sell.
std::vector<LocalizedGoodsInfo> Charges() {
    std::vector<LocalizedGoodsInfo> goods;
    for (const chargeCSVData& charge : DataBasePlus::GetList<chargeCSVData>())
        goods.push_back({.goodsID = Str(charge.Id),
                         .localizedPriceString = Str("¥", charge.charge_num),
                         .localizedTitle = Str(charge.award_num),
                         .isoCurrencyCode = "CNY",
                         .localizedPrice = static_cast<float>(charge.charge_num)});
    return goods;
}
const ScriptFunctions s_functions{"StorePayController", {{"Charges", Charges}}};
}

Signal<const PayResult&>& StorePayController::OnPayCallBack() { return Shared().results; }
Signal<const LocalizedGoodsInfo&, const std::vector<PayPlatformInfo>&>& StorePayController::
    NeedSelectPayPlatformCallBack() {
    return Shared().selection;
}

void StorePayController::EventAdd() {
    GlobalEvent::AddTypeEvent<UserLogin2Client>(&OnLogin);
    GlobalEvent::AddTypeEvent<UserLogout2Client>(&OnLogout);
    GlobalEvent::AddTypeEvent<PrePay2Client>(&OnOrder);
    GlobalEvent::AddTypeEvent<CheckPayLimitResultEvent>(&OnCheckPayLimitResult);
    SDKManager::PayCallBack().Add(&OnPaid);
}

void StorePayController::Init(const std::vector<LocalizedGoodsInfo>& productDefinitions) {
    const std::string json = JsonUtils::ToJson(productDefinitions);
    Log::Info("商店初始化：", json);
    Shared().goods = productDefinitions;
    Log::Info("支付商店初始化");
    SDKManager::ExtraInit(SDKType::Pay, "", json);
}

std::optional<LocalizedGoodsInfo> StorePayController::GetGoodsInfo(const std::string& goodID) {
    if (std::optional<LocalizedGoodsInfo> goods = SDKManager::GetGoodsInfo(goodID)) return goods;
    const auto found = std::ranges::find(Shared().goods, goodID, &LocalizedGoodsInfo::goodsID);
    return found == Shared().goods.end() ? std::nullopt : std::optional(*found);
}

void StorePayController::Pay(const std::string& goodID) {
    State& state = Shared();
    if (!MayBegin(goodID)) return;
    const std::optional<LocalizedGoodsInfo> goods = GetGoodsInfo(goodID);
    if (!goods) return Relay({PayResult::UnknownGoods, goodID, "No such goods"});
    if (!ChoosesStore()) return OnSelectPayPlatform(*goods, PayPlatformInfo());
    const std::vector<PayPlatformInfo>& platforms = SDKManager::GetAllPayPlatformInfos();
    if (platforms.empty()) {
        Relay({PayResult::NoPayPlatform, goodID, "No Pay Platform"});
        Log::Error("SelectPayPlatform error: no Pay Platform ->", SDKManager::GetProperties("StoreName", "--"));
    } else if (platforms.size() == 1) {
        OnSelectPayPlatform(*goods, platforms.front());
    } else if (state.selection.Empty()) {
        Log::Error("请监听 StorePayController.NeedSelectPayPlatformCallBack , 并在回调时打开选择支付方式的界面。 "
                   "玩家选择支付方式后， 再调用StorePayController.OnSelectPayPlatformCallBack 通知框架");
        Log::Error("为了不卡住流程， 暂时默认调用第一个支付方式");
        OnSelectPayPlatform(*goods, platforms.front());
    } else {
        state.selection(*goods, platforms);
    }
}

void StorePayController::OnSelectPayPlatform(const LocalizedGoodsInfo& goods,
                                             const std::optional<PayPlatformInfo>& platform) {
    State& state = Shared();
    if (!platform) return Relay({PayResult::NoPlatformSelected, goods.goodsID, "No Select Pay Platform"});
    if (!MayBegin(goods.goodsID)) return; // the player may have taken a long time to choose
    Log::Info("OnOnSelectPayPlatform SDK： ", platform->SDKName, " tag:", platform->payPlatformTag);
    state.bought = goods;
    state.platform = *platform;
    state.stage = Stage::AskingLimit; // the answer may come at once
    RealNameManager::CheckPayLimit(AmountOf(goods));
}
