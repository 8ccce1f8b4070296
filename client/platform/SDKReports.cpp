/*
 * Passes reports about players on to the platform's services, with two different rules. Statistics
 * go through `ToLogs` to the bridge, if it is on, and also to each service for logs. Real names go
 * through `AskRealName` to a single place: the first service, or the bridge when there is no
 * service. Both read the shared `SDKServices`, and `ToLogs` demands that it be initialised. Each
 * public method supplies the members for the phone and a lambda for the service, which must say
 * the same thing.
 */
#include "client/platform/SDKManager.h"
#include "client/platform/SDKManagerNew.h"
#include "client/platform/SDKServices.h"
#include "engine/object/Guard.h"

// What the platform's services are told of players: statistics, and real names.

namespace {
SDKServices& Shared() { return SDKServices::Shared(); }

/// Tells the bridge and each service for statistics. One that fails costs the others nothing.
template<class Tell> void ToLogs(const char* function, Value::Map members, std::string_view failure, Tell&& tell) {
    // Thrown to the caller, outside any Guard: a report before `SDKManager::Init` is an error of
    // the program and not of a service.
    if (!Shared().isInit) throw std::runtime_error("SDKManager not init !");
    // `members` serves only the bridge and may be moved away; the services get the original values
    // through `tell`.
    if (Shared().usesBridge) SDKManagerNew::CallLog(function, std::move(members));
    for (const auto& log : Shared().logs) Guard(failure, [&] { tell(*log); });
}

/// Asks the service for real names, or else the phone. Without either no player needs one.
template<class Result, class ByService, class ByBridge>
Result AskRealName(Result otherwise, const char* operation, ByService&& byService, ByBridge&& byBridge) {
    // Stays the result when the service throws. The phone is not asked in that case, since the
    // bridge counts only when the list of services is empty.
    Result result = otherwise;
    if (const auto& services = Shared().realNames; !services.empty())
        Guard(Str("SDKManager ", operation, " Exception"), [&] { result = byService(*services.front()); });
    else if (Shared().usesBridge)
        result = byBridge();
    else
        Log::Info("realName SDK 没有配置！ ");
    return result;
}
/// The same for what has no result.
template<class ByService>
void TellRealName(const char* operation, const char* function, Value::Map members, ByService&& byService) {
    // `AskRealName` has to store a result, and void can't be stored, so the step is run and true
    // stands in for it. The value is then dropped.
    const auto done = [](auto&& step) { return step(), true; };
    AskRealName(
        true, operation, [&](RealNameInterface& service) { return done([&] { byService(service); }); },
        [&] { return done([&] { SDKManagerNew::CallRealName(function, std::move(members)); }); });
}
}

void SDKManager::Log(const std::string& eventID, const Datas& data) {
    // EventLabel has no value and reaches the phone as undefined. EventMap is left out for empty
    // data; otherwise it is JSON written into a text, because a request holds only texts. The
    // services get `data` itself.
    Value::Map members{{"EventID", eventID}, {"EventLabel", Value()}};
    if (!data.empty()) members.emplace_back("EventMap", WriteJson(ToValue(data)));
    ToLogs("LogEvent", std::move(members),
           "SDKManager Log Exception: ", [&](LogInterface& log) { log.Log(eventID, data); });
}
void SDKManager::LogLogin(const std::string& accountID, const Datas& data) {
    Value::Map members{{"AccountId", accountID}};
    if (!data.empty()) members.emplace_back("EventMap", WriteJson(ToValue(data)));
    ToLogs("LogLogin", std::move(members),
           "SDKManager LogLogin Exception: ", [&](LogInterface& log) { log.LogLogin(accountID, data); });
}
void SDKManager::LogLoginOut(const std::string& accountID) {
    ToLogs("LogLoginOut", {{"AccountId", accountID}},
           "SDKManager LogLoginOut Exception: ", [&](LogInterface& log) { log.LogLoginOut(accountID); });
}
void SDKManager::LogPay(const std::string& orderID, const std::string& goodsID, int count, float price,
                        const std::string& currency, const std::string& payment) {
    // Price and count become texts for the phone, while the services get them as numbers.
    ToLogs("LogPay",
           {{"OrderID", orderID},
            {"GoodsID", goodsID},
            {"Price", Str(price)},
            {"Currency", currency},
            {"Payment", payment},
            {"Count", Str(count)}},
           "SDKManager LogPay Exception: ", [&](LogInterface& log) {
               log.LogPay(orderID, goodsID, count, price, currency, payment);
           });
}
void SDKManager::LogPaySuccess(const std::string& orderID) {
    ToLogs("LogPaySuccess", {{"OrderID", orderID}},
           "SDKManager LogPaySuccess Exception: ", [&](LogInterface& log) { log.LogPaySuccess(orderID); });
}
void SDKManager::LogRewardVirtualCurrency(float count, const std::string& reason) {
    ToLogs("LogRewardVirtualCurrency", {{"Count", Str(count)}, {"RewardReason", reason}},
           "SDKManager RewardVirtualCurrency Exception: ", [&](LogInterface& log) {
               log.LogRewardVirtualCurrency(count, reason);
           });
}
void SDKManager::LogPurchaseVirtualCurrency(const std::string& goodsID, int num, float price) {
    ToLogs("LogPurchaseVirtualCurrency", {{"GoodsID", goodsID}, {"Count", Str(num)}, {"Price", Str(price)}},
           "SDKManager PurchaseVirtualCurrency Exception: ", [&](LogInterface& log) {
               log.LogPurchaseVirtualCurrency(goodsID, num, price);
           });
}
void SDKManager::LogUseItem(const std::string& goodsID, int num) {
    ToLogs("LogUseItem", {{"GoodsID", goodsID}, {"Count", Str(num)}},
           "SDKManager LogUseItem Exception: ", [&](LogInterface& log) { log.LogUseItem(goodsID, num); });
}

void SDKManager::RealNameLogin(const std::string& userID) {
    // The phone calls this OnLogin; "RealNameLogin" only names the operation in the log. The Tag
    // without a value travels as undefined.
    TellRealName("RealNameLogin", "OnLogin", {{"UserID", userID}, {"Tag", Value()}},
                 [&](RealNameInterface& service) { service.OnLogin(userID); });
}
void SDKManager::RealNameLogout() {
    TellRealName("RealNameLogout", "OnLogout", {{"Tag", Value()}},
                 [](RealNameInterface& service) { service.OnLogout(); });
}
// The bridge can't answer at once, so with it this is `NotNeed`; the status the phone knows comes
// through `RealNameCallBack`.
RealNameStatus SDKManager::GetRealNameType() {
    return AskRealName(
        RealNameStatus::NotNeed, "GetRealNameType",
        [](RealNameInterface& service) { return service.GetRealNameType(); }, [] { return RealNameStatus::NotNeed; });
}
bool SDKManager::IsAdult() {
    // Three cases: a service decides by itself; a failing service, or neither service nor bridge,
    // gives true; with the bridge alone it is false.
    return AskRealName(
        true, "IsAdult", [](RealNameInterface& service) { return service.IsAdult(); },
        [] { return false; }); // until the phone says so
}
// -1 means that no time is known, because the service threw or there is nobody to ask. With the
// bridge the result is a constant 1, not a measured time.
int SDKManager::GetTodayOnlineTime() {
    return AskRealName(
        -1, "GetTodayOnlineTime", [](RealNameInterface& service) { return service.GetTodayOnlineTime(); },
        [] { return 1; });
}
void SDKManager::StartRealNameAttestation() {
    TellRealName("StartRealNameAttestation", "StartRealNameAttestation", {{"Tag", Value()}},
                 [](RealNameInterface& service) { service.StartRealNameAttestation(); });
}
// Gives no result here. From the phone it comes later to `PayLimitCallBack`, with the verdict and
// the amount.
void SDKManager::CheckPayLimit(int payAmount) {
    TellRealName("CheckPayLimit", "CheckPayLimit", {{"Tag", Value()}, {"PayAmount", Str(payAmount)}},
                 [&](RealNameInterface& service) { service.CheckPayLimit(payAmount); });
}
void SDKManager::LogPayAmount(int payAmount) {
    TellRealName("CheckPayLimit", "LogPayAmount", {{"PayAmount", Str(payAmount)}, {"Tag", Value()}},
                 [&](RealNameInterface& service) { service.LogPayAmount(payAmount); });
}
