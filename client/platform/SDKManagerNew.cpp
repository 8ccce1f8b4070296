/*
 * Carries requests from the game to the phone and brings the phone's answers back. A request is
 * built as an ordered list of members, turned into text by `RequestText` and sent by `Call`. An
 * answer enters at `OnSDKCallBack`, which reads it into a map of texts and picks a Take function
 * by its ModuleName; that function fills a record and fires the matching signal of `SDKManager`,
 * or a listener kept in `State`. `Init` must run first, since it hooks up the answers. A few
 * questions, such as `ADIsLoaded` and `GetPrePay`, get their result straight from the phone
 * instead.
 */
#include "client/platform/SDKManagerNew.h"
#include "client/platform/SDKManager.h"
#include "client/platform/phone/Phone.h"
#include "client/tables/StringPlus.h"
#include "engine/device/Device.h"
#include "engine/object/Guard.h"
#include <cctype>

using Members = std::map<std::string, std::string>;

namespace {
struct State {
    bool isInit = false;
    // Listeners for answers of the module Other, keyed by the FunctionName they wait for. Entries
    // outlive `Dispose`, so listeners need not be added again after a new `Init`.
    std::map<std::string, Signal<const OnOtherInfo&>> others;
};

std::string RequestText(Value::Map request) { return WriteJson(std::move(request), {.nothing = "undefined"}); }

/// The members of a request, in the order in which the phone has always got them.
Value::Map Request(const std::string& sdkName, const char* module, const char* function, Value::Map more = {}) {
    Value::Map request;
    // An empty name adds no member at all, so the phone can tell "no service named" from a name.
    // With "X", "Pay" and "OnPay" the list starts SDKName, ModuleName, FunctionName, and the
    // members in `more` follow.
    if (!sdkName.empty()) request.emplace_back("SDKName", sdkName);
    request.emplace_back("ModuleName", module);
    request.emplace_back("FunctionName", function);
    std::ranges::move(more, std::back_inserter(request));
    return request;
}

// Reads a member that the answer must have. A missing one throws, which the Guard in
// `OnSDKCallBack` catches, so the whole answer is dropped and no callback gets a half-filled
// record.
template<class T> T Need(const Members& answer, const std::string& name) {
    const auto found = answer.find(name);
    if (found == answer.end()) throw std::runtime_error("the answer has no " + name);
    std::string text = found->second;
    // "True" becomes "true" here before it is read; texts of other types keep their case, as ids
    // and names need.
    if constexpr (std::is_same_v<T, bool>) // in any case of letters
        std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return ReadAs<T>(std::move(text));
}
// For members that may be missing: absent and empty look the same to the caller.
std::string Text(const Members& answer, const std::string& name) {
    const auto found = answer.find(name);
    return found == answer.end() ? "" : found->second;
}

// IsSuccess and AccountId are required even when the login failed; the name and portrait may be
// missing.
void TakeLogin(const Members& answer) {
    OnLoginInfo info{.isSuccess = Need<bool>(answer, "IsSuccess"),
                     .accountId = Need<std::string>(answer, "AccountId"),
                     .nickName = Text(answer, "NickName"),
                     .headPortrait = Text(answer, "HeadPortrait")};
    // The phone's error text counts only for a failed login. A failure without one keeps
    // `LoginErrorEnum::None`, so callers must look at `isSuccess` and not at `error`.
    if (!info.isSuccess && answer.contains("Error")) {
        info.error = LoginErrorEnum::SDKError;
        info.sdkError = answer.at("Error");
    }
    // Without a platform in the answer the record keeps its default, `AccountLogin`.
    if (!Text(answer, "loginPlatform").empty()) info.loginPlatform = Need<LoginPlatform>(answer, "loginPlatform");
    SDKManager::LoginCallBack()(info);
}

void TakePay(const Members& answer) {
    // The module Pay has two kinds of answer. This one only tells a price; whatever else arrives
    // is taken as the result of a purchase.
    if (Text(answer, "FunctionName") == "GetGoodsInfo") {
        const GoodsInfoFromSDK goods{Need<std::string>(answer, "GoodsID"),
                                     Need<std::string>(answer, "localizedPriceString")};
        SDKManager::GoodsInfoCallBack()(goods);
        return;
    }
    // Each member up to GoodsType must be there, for failed purchases too, or nobody hears of the
    // result. Error is optional, and `userID` stays empty because it is not read from the answer.
    OnPayInfo info;
    info.isSuccess = Need<bool>(answer, "IsSuccess");
    info.storeName = Need<StoreName>(answer, "Payment");
    info.goodsId = Need<std::string>(answer, "GoodsID");
    info.orderID = Need<std::string>(answer, "OrderID");
    info.currency = Need<std::string>(answer, "Currency");
    info.goodsName = Need<std::string>(answer, "GoodsName");
    info.receipt = Need<std::string>(answer, "Receipt");
    info.price = Need<float>(answer, "Price");
    info.goodsType = Need<GoodsType>(answer, "GoodsType");
    info.error = Text(answer, "Error");
    SDKManager::PayCallBack()(info);
}

void TakeAD(const Members& answer) {
    if (Text(answer, "FunctionName") != "OnAD") return;
    SDKManager::ADCallBack()(
        {Need<ADType>(answer, "ADType"), Need<ADResult>(answer, "ADResult"), Need<std::string>(answer, "Tag")});
}

void TakeRealName(const Members& answer) {
    const std::string function = Text(answer, "FunctionName");
    // Only the status and the age are read from this answer; `canPlay`, `onlineTime` and `isNight`
    // keep the defaults of `RealNameData`.
    if (function == "RealNameCallBack")
        SDKManager::RealNameCallBack()({.realNameStatus = Need<RealNameStatus>(answer, "RealNameStatus"),
                                        .isAdult = Need<bool>(answer, "IsAdult")});
    else if (function == "PayLimitCallBack")
        SDKManager::PayLimitCallBack()(Need<bool>(answer, "IsPayLimit"), Need<int>(answer, "PayAmount"));
    else if (function == "RealNameLogout")
        SDKManager::RealNameLogoutCallBack()();
}

void TakeOther(const Members& answer) {
    auto& others = Service<State>().others;
    // An answer that nobody listens for is dropped silently. Listeners get a copy of all members,
    // and their exceptions are logged under a message of their own.
    if (const auto found = others.find(Need<std::string>(answer, "FunctionName")); found != others.end())
        Guard("DispatchOtherCallBack Error", [&] { found->second({answer}); });
}

void TakeDebug(const Members& answer) {
    const std::string function = Need<std::string>(answer, "FunctionName");
    const std::string message = Str("SDKManagerNew ", function, " : ", Need<std::string>(answer, "Content"));
    if (function == "OnError") Log::Error(message);
    if (function == "OnLog") Log::Info(message);
}
}

void SDKManagerNew::Init() {
    // The exchange sets the flag and returns its old value, so a second call does nothing until
    // `Dispose` has cleared it. The flag is set even when there is no phone.
    if (std::exchange(Service<State>().isInit, true)) return;
    Log::Info("SDKManagerNew Init");
    Phone* const phone = Phone::Current();
    Log::Info("isRePackage:", phone ? "True" : "False");
    // Hooked up before the request below goes out, so that an answer to Init already finds its way
    // back.
    if (phone) phone->answered = &SDKManagerNew::OnSDKCallBack;
    Call({{"ModuleName", "Init"}, {"ListenerName", "CallBackObject"}});
}

void SDKManagerNew::Dispose() {
    if (!std::exchange(Service<State>().isInit, false)) return;
    // Sent while answers are still connected; only afterwards is the hook taken away.
    Call({{"ModuleName", "Dispose"}});
    if (Phone* phone = Phone::Current()) phone->answered = nullptr;
}

bool SDKManagerNew::Call(Value::Map request) {
    Phone* const phone = Phone::Current();
    if (!phone) { // the usual case on a desktop
        Log::Warning("SDKManagerNew Call Error there is no phone");
        return false;
    }
    // True means only that the request was handed over without an exception. What came of it
    // arrives later through `OnSDKCallBack`.
    return Guard("SDKManagerNew Call Error", [&] {
        Log::Warning("SDKManagerNew Call Success ->");
        phone->VeskRequestFunction(RequestText(std::move(request)));
    });
}

bool SDKManagerNew::Login() { return Call({{"ModuleName", "Login"}, {"Device", Device::Facts().productName}}); }
bool SDKManagerNew::Login(const std::string& sdkName, const std::string& tag) {
    return Call({{"ModuleName", "Login"},
                 {"FunctionName", "Login"},
                 {"Device", Device::UniqueId()},
                 {"SDKName", sdkName},
                 {"Tag", tag}});
}
void SDKManagerNew::LoginOut(const std::string& sdkName, const std::optional<std::string>& tag) {
    Call({{"ModuleName", "Login"},
          {"FunctionName", "LoginOut"},
          {"Device", Device::UniqueId()},
          {"SDKName", sdkName},
          {"Tag", ToValue(tag)}});
}

// The result comes to `PayCallBack` by way of `TakePay`. Numbers and enums travel as texts, the
// goods type by its name, for example "ONCE_ONLY".
bool SDKManagerNew::Pay(const PayInfo& purchase) {
    return Call(Request(purchase.storeName, "Pay", "OnPay",
                        {{"GoodsID", purchase.goodsID},
                         {"GoodsType", EnumName(purchase.goodsType)},
                         {"OrderID", purchase.orderID},
                         {"Price", Str(purchase.price)},
                         {"GoodsName", purchase.goodsName},
                         {"Currency", purchase.currency},
                         {"UserID", purchase.userID},
                         {"Tag", ToValue(purchase.tag)},
                         {"PrepayID ", ToValue(purchase.prepay_id)}})); // the phone's side spells it with the blank
}
// Answered through `TakePay`, which sends the price on to `GoodsInfoCallBack`.
void SDKManagerNew::GetGoodsInfoFromSDK(const std::string& sdkName, const std::string& goodsID) {
    Call(Request(sdkName, "Pay", "GetGoodsInfo", {{"GoodsID", goodsID}}));
}
void SDKManagerNew::ClearPurchaseBySDK(const std::string& sdkName, const std::string& goodsID,
                                       const std::string& token) {
    // The phone knows the token under the name Receipt, the same name under which `TakePay` reads
    // it.
    Call(Request(sdkName, "Pay", "ClearPurchase", {{"GoodsID", goodsID}, {"Receipt", token}}));
}

void SDKManagerNew::CallAD(const char* function, const std::string& sdkName, ADType type, const std::string& tag) {
    Call(Request(sdkName, "AD", function, {{"ADType", EnumName(type)}, {"Tag", tag}}));
}
// Needs its result at once, so it asks the phone directly and does not go through `Call`. Without
// a phone nothing is loaded.
bool SDKManagerNew::ADIsLoaded(const std::string& sdkName, ADType type, const std::string& tag) {
    Phone* const phone = Phone::Current();
    return phone && phone->ADIsLoad(
                        RequestText(Request(sdkName, "AD", "ADIsLoaded", {{"ADType", EnumName(type)}, {"Tag", tag}})));
}

// Statistics, real names and the other functions name no service, so the empty name keeps SDKName
// out of the request.
void SDKManagerNew::CallLog(const char* function, Value::Map members) {
    Call(Request("", "Log", function, std::move(members)));
}

void SDKManagerNew::CallRealName(const char* function, Value::Map members) {
    Call(Request("", "RealName", function, std::move(members)));
}

void SDKManagerNew::CallOther(const char* function, Value::Map members) {
    Call(Request("", "Other", function, std::move(members)));
}
void SDKManagerNew::QuitApplication() { Call(Request("", "LifeCycle", "OnApplicationQuit")); }

std::string SDKManagerNew::GetProperties(const std::string& file, const std::string& key,
                                         const std::string& defaultValue) {
    // Starts as the default, so that a phone that throws leaves the caller with a usable value.
    std::string value = defaultValue;
    if (Phone* phone = Phone::Current())
        Guard("GetProperties Error", [&] { value = phone->GetProperties(file, key, defaultValue); });
    else
        Log::Info("isRePackage == false, return defaultValue: ", defaultValue);
    return value;
}

std::vector<LoginPlatform> SDKManagerNew::GetSupportLoginPlatform() {
    std::vector<LoginPlatform> platforms;
    Phone* const phone = Phone::Current();
    const std::string names = phone ? phone->GetSupportLoginPlatform() : "";
    // No phone and a phone that names nothing end alike, with an empty list and no error line.
    if (names.empty()) return platforms;
    for (const auto& name : StringPlus::SplitDelimiter('|', names)) {
        // An unknown name costs only itself: from "A|B" with B unknown, A is still offered and B
        // is logged.
        if (const std::optional<LoginPlatform> platform = EnumByName<LoginPlatform>(name))
            platforms.push_back(*platform);
        else
            Log::Error("SDKManagerNew GetSupportLoginPlatform error:", name);
    }
    return platforms;
}

bool SDKManagerNew::GetPrePay(const std::string& storeName) {
    Phone* const phone = Phone::Current();
    return phone && phone->GetPrePay(storeName);
}

void SDKManagerNew::AddOtherCallBackListener(const std::string& functionName, OtherCallBack callBack) {
    // The first listener for a name creates its signal; later ones join it.
    Service<State>().others[functionName].Add(std::move(callBack));
}
void SDKManagerNew::RemoveOtherCallBackListener(const std::string& functionName, const OtherCallBack& callBack) {
    auto& others = Service<State>().others;
    // Looks up with `find`, since `[]` would create an empty signal for a mistyped name and hide
    // the mistake. The entry remains after its last listener has gone, so the error line means
    // that the name was never added.
    if (const auto found = others.find(functionName); found != others.end())
        found->second.Remove(callBack);
    else
        Log::Error("RemoveOtherCallBackListener 不存在的 function Name ->", functionName, "<-");
}

// The entry point for the phone's answers. Text that can't be read is logged and dropped, without
// the parser's message.
void SDKManagerNew::OnSDKCallBack(const std::string& answer) {
    static const std::map<std::string, void (*)(const Members&), std::less<>> Modules{
        {"Debug", TakeDebug}, {"Login", TakeLogin},       {"Pay", TakePay},
        {"AD", TakeAD},       {"RealName", TakeRealName}, {"Other", TakeOther}};
    Members members;
    try {
        members = ReadAs<Members>(ParseJson(answer));
    } catch (const std::exception&) { // its text may contain an account
        return Log::Error("SDKManagerNew can't read an answer");
    }
    // Covers both missing members and exceptions from callbacks, so neither reaches the phone's
    // side. A module that is not in the table is ignored.
    Guard("SDKManagerNew can't take an answer", [&] {
        const auto module = Modules.find(Need<std::string>(members, "ModuleName"));
        if (module != Modules.end()) module->second(members);
    });
}
