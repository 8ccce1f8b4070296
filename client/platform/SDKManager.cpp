#include "client/platform/SDKManager.h"
#include "client/app/Logged.h"
#include "client/data/ConfigManager.h"
#include "client/platform/SDKManagerNew.h"
#include "client/platform/phone/Phone.h"
#include "client/tables/StringPlus.h"
#include "engine/device/Device.h"
#include "engine/object/Engine.h"

namespace {
constexpr const char *c_ConfigName = "SDKConfig_Android", *c_KeyName = "SDKInfo", *PublicPay = "PublicPayClass";

struct SDKConfigData {
    std::string SDKName, SDKContent;
};
DESCRIBE(SDKConfigData, SDKName, SDKContent)
struct SchemeData {
    std::string SchemeName;
    bool UseNewSDKManager = false;
    std::vector<SDKConfigData> LogScheme, LoginScheme, ADScheme, PayScheme, RealNameScheme, OtherScheme;
};
DESCRIBE(SchemeData, SchemeName, UseNewSDKManager, LogScheme, LoginScheme, ADScheme, PayScheme, RealNameScheme,
         OtherScheme)

template<class Interface> using List = std::vector<std::unique_ptr<Interface>>;

struct State {
    bool isInit = false, usesBridge = false;
    List<LoginInterface> logins;
    List<PayInterface> pays;
    List<ADInterface> adverts;
    List<LogInterface> logs;
    List<RealNameInterface> realNames;
    List<OtherSDKInterface> others;
    std::string userID;
    std::optional<std::vector<PayPlatformInfo>> payPlatforms;
    std::map<std::string, std::string> properties;

    Signal<const OnLoginInfo&> login;
    Signal<const OnPayInfo&> pay;
    Signal<const OnADInfo&> advert;
    Signal<const GoodsInfoFromSDK&> goods;
    Signal<const RealNameData&> realName;
    Signal<bool, int> payLimit;
    Signal<> realNameLogout;
};
State& Shared() { return Service<State>(); }

template<class Interface> std::unique_ptr<Interface> Make(const SDKConfigData& config) {
    std::unique_ptr<SDKInterfaceBase> made = Registry<SDKInterfaceBase>::Create(config.SDKName);
    auto* const service = dynamic_cast<Interface*>(made.get());
    if (!service) throw std::runtime_error(config.SDKName + " is no " + TypeName<Interface>());
    service->m_SDKName = config.SDKName;
    if (!config.SDKContent.empty()) service->Configure(ParseJson(config.SDKContent));
    made.release();
    return std::unique_ptr<Interface>(service);
}

template<class Interface> void Build(const std::vector<SDKConfigData>& scheme, List<Interface>& services) {
    services.clear();
    for (const SDKConfigData& config : scheme) services.push_back(Make<Interface>(config));
}

bool RunsHere(const SDKInterfaceBase& service) {
    const std::vector<std::string> systems = service.GetPlatform();
    return std::ranges::find(systems, Device::Facts().platform) != systems.end();
}

template<class Interface> void InitAll(const List<Interface>& services) {
    for (const auto& service : services)
        Logged(Str("Init ", TypeName<Interface>(), " SDK Exception:\n"), [&] { service->Init(); });
}

template<class Interface> Interface* Find(const List<Interface>& services, std::string_view name) {
    const auto found = std::ranges::find(services, name, [](const auto& service) { return service->m_SDKName; });
    return found == services.end() ? nullptr : found->get();
}

/// Tells the bridge and each service for statistics. One that fails costs the others nothing.
template<class Tell> void ToLogs(const char* function, Value::Map members, std::string_view failure, Tell&& tell) {
    if (!Shared().isInit) throw std::runtime_error("SDKManager not init !");
    if (Shared().usesBridge) SDKManagerNew::CallLog(function, std::move(members));
    for (const auto& log : Shared().logs) Logged(failure, [&] { tell(*log); });
}

/// Asks the service for real names, or else the phone. Without either nobody needs one.
template<class Result, class ByService, class ByBridge>
Result AskRealName(Result otherwise, const char* failure, ByService&& byService, ByBridge&& byBridge) {
    Result result = otherwise;
    if (const auto& services = Shared().realNames; !services.empty())
        Logged(failure, [&] { result = byService(*services.front()); });
    else if (Shared().usesBridge)
        result = byBridge();
    else
        Log::Info("realName SDK 没有配置！ ");
    return result;
}
/// The same for what has no result.
template<class ByService> void TellRealName(const char* function, Value::Map members, ByService&& byService) {
    AskRealName(
        true, "SDKManager real name Exception: ",
        [&](RealNameInterface& service) {
            byService(service);
            return true;
        },
        [&] {
            SDKManagerNew::CallRealName(function, std::move(members), "", "");
            return true;
        });
}

ADInterface* FindAdvert(const std::string& name) {
    const auto& adverts = Shared().adverts;
    return name.empty() && !adverts.empty() ? adverts.front().get() : Find(adverts, name);
}
void CallAdvert(const char* function, void (ADInterface::*call)(ADType, const std::string&), ADType type,
                const std::string& tag, const std::string& name) {
    if (ADInterface* advert = FindAdvert(name))
        Logged(Str("SDKManager ", function, " Exception: "), [&] { (advert->*call)(type, tag); });
    else if (Shared().usesBridge)
        SDKManagerNew::CallAD(function, name, type, tag);
    else
        Log::Error("广告SDK 没有配置！ ", function, " Not find: ", name);
}

void ReportPay(const OnPayInfo& info) {
    Log::Info("自动上报支付 success >", info.isSuccess, "<");
    if (info.isSuccess)
        SDKManager::LogPay(info.orderID, info.goodsId, 1, info.price, info.currency,
                           std::string(EnumName(info.storeName)));
}

void InitPay(const std::vector<SDKConfigData>& scheme) {
    List<PayInterface>& pays = Shared().pays;
    Build(scheme, pays);
    std::erase_if(pays, [](const auto& pay) { return !RunsHere(*pay); });
    // All have their names before the first one asks which channels there are.
    for (const auto& pay : pays) pay->m_SDKName = EnumName(pay->GetStoreName());
    SDKManager::GetAllPayPlatformInfos();
    InitAll(pays);
    pays.push_back(Make<PayInterface>({.SDKName = PublicPay, .SDKContent = ""}));
    pays.back()->Init();
}

std::vector<PayPlatformInfo> ReadPayPlatforms() {
    std::string names;
    for (const auto& pay : Shared().pays)
        if (pay->m_SDKName != PublicPay) names += (names.empty() ? "" : "|") + pay->m_SDKName;
    const std::string value = SDKManager::GetProperties("StoreName", Shared().pays.empty() ? "None" : names);
    Log::Info("payPlatformValueFromSDK:", value, " defaultValue:", names, "==", Shared().pays.size());
    std::vector<PayPlatformInfo> platforms;
    if (value.empty()) {
        Log::Error("GetAllPayPlatform valueFromSDKInterface is null");
        return platforms;
    }
    for (const auto& piece : StringPlus::SplitDelimiter('|', value)) {
        const auto parts = StringPlus::SplitDelimiter('@', piece);
        PayPlatformInfo& platform = platforms.emplace_back();
        if (piece.empty()) {
            Log::Error("PayPlatformInfo init error :", piece);
            continue;
        }
        platform.SDKName = parts[0];
        if (parts.size() > 1) platform.payPlatformTag = parts[1];
    }
    return platforms;
}

SchemeData LoadGameSchemeConfig() {
    SchemeData scheme;
    Read(ParseJson(ConfigManager::GetData(c_ConfigName, c_KeyName).m_content), scheme);
    return scheme;
}
}

void SDKManager::Init() {
    State& state = Shared();
    if (std::exchange(state.isInit, true) || !ConfigManager::GetIsExistConfig(c_ConfigName)) return;
    Logged("SDKManager Init Exception: ", [&] {
        const SchemeData scheme = LoadGameSchemeConfig();
        state.usesBridge = scheme.UseNewSDKManager;
        if (state.usesBridge) SDKManagerNew::Init();
        ::Log::Info("SDKManager Init");
        Build(scheme.LoginScheme, state.logins);
        Build(scheme.ADScheme, state.adverts);
        Build(scheme.LogScheme, state.logs);
        Build(scheme.RealNameScheme, state.realNames);
        Build(scheme.OtherScheme, state.others);
        InitAll(state.logins);
        InitAll(state.adverts);
        InitPay(scheme.PayScheme);
        InitAll(state.logs);
        InitAll(state.others);
        InitAll(state.realNames);
        state.pay.Add(&ReportPay);
    });
}

Signal<const OnLoginInfo&>& SDKManager::LoginCallBack() { return Shared().login; }
Signal<const OnPayInfo&>& SDKManager::PayCallBack() { return Shared().pay; }
Signal<const OnADInfo&>& SDKManager::ADCallBack() { return Shared().advert; }
Signal<const GoodsInfoFromSDK&>& SDKManager::GoodsInfoCallBack() { return Shared().goods; }
Signal<const RealNameData&>& SDKManager::RealNameCallBack() { return Shared().realName; }
Signal<bool, int>& SDKManager::PayLimitCallBack() { return Shared().payLimit; }
Signal<>& SDKManager::RealNameLogoutCallBack() { return Shared().realNameLogout; }
std::string& SDKManager::UserID() { return Shared().userID; }

bool SDKManager::LoginByPlatform(LoginPlatform loginPlatform, const std::string& tag) {
    bool isTaken = false;
    Logged("SDKManager Login Exception: ", [&] {
        for (const auto& service : Shared().logins) {
            if (service->GetLoginPlatform() != loginPlatform || !RunsHere(*service)) continue;
            service->Login(tag);
            isTaken = true;
            return;
        }
        if (Shared().usesBridge && Phone::Current()) {
            SDKManagerNew::Login(std::string(EnumName(loginPlatform)), tag);
            isTaken = true;
            return;
        }
        ::Log::Error("SDKManager Login dont find class by platform:", Device::Facts().platform,
                     " loginPlatform:", EnumName(loginPlatform));
    });
    return isTaken;
}

void SDKManager::LoginOut(const std::string& sdkName, const std::string& tag) {
    if (Shared().usesBridge) return SDKManagerNew::LoginOut(sdkName, tag);
    if (LoginInterface* service = Find(Shared().logins, sdkName))
        Logged("SDKManager Login Exception: ", [&] { service->LoginOut(tag); });
}

std::vector<LoginPlatform> SDKManager::GetSupportLoginPlatform() {
    std::vector<LoginPlatform> platforms;
    for (const auto& service : Shared().logins)
        if (RunsHere(*service)) platforms.push_back(service->GetLoginPlatform());
    if (Shared().usesBridge)
        for (const LoginPlatform platform : SDKManagerNew::GetSupportLoginPlatform())
            if (std::ranges::find(platforms, platform) == platforms.end()) platforms.push_back(platform);
    return platforms;
}

void SDKManager::ExtraInitPay(const std::string& tag) {
    for (const auto& pay : Shared().pays)
        Logged(Str("AllExtraInit Exception ", pay->m_SDKName, ' '), [&] { pay->ExtraInit(tag); });
}

void SDKManager::Pay(const PayInfo& purchase) {
    if (Shared().pays.empty()) return ::Log::Error("支付SDK 没有配置！ ");
    Logged("SDKManager Pay Exception: ", [&] { Shared().pays.front()->Pay(purchase); });
}

void SDKManager::Pay(const std::string& sdkName, const PayInfo& purchase) {
    PayInterface* service = Find(Shared().pays, sdkName);
    ::Log::Info("Pay  SDKname ", sdkName, " GetHasSDKService ", service != nullptr);
    if (!service && !Shared().usesBridge) return ::Log::Error("支付SDK 没有配置！ ");
    if (!service && GetPrePay(sdkName)) service = Find(Shared().pays, PublicPay);
    if (service)
        Logged("SDKManager Pay Exception: ", [&] { service->Pay(purchase); });
    else
        SDKManagerNew::Pay(purchase);
}

void SDKManager::ConfirmPay(const std::string& sdkName, const std::string& goodID, const std::string& tag) {
    PayInterface* service = Find(Shared().pays, sdkName);
    if (!service) service = Find(Shared().pays, PublicPay);
    if (service) Logged("SDKManager Pay Exception: ", [&] { service->ConfirmPay(goodID, tag, sdkName); });
}

bool SDKManager::GetPrePay(const std::string& storeName) { return SDKManagerNew::GetPrePay(storeName); }

std::optional<LocalizedGoodsInfo> SDKManager::GetGoodsInfo(const std::string& goodsID) {
    return Shared().pays.empty() ? std::nullopt : Shared().pays.front()->GetGoodsInfo(goodsID);
}

const std::vector<PayPlatformInfo>& SDKManager::GetAllPayPlatformInfos() {
    std::optional<std::vector<PayPlatformInfo>>& platforms = Shared().payPlatforms;
    if (!platforms) platforms = ReadPayPlatforms();
    return *platforms;
}

bool SDKManager::IncludeThePayPlatform(StoreName store) {
    return std::ranges::find(GetAllPayPlatformInfos(), EnumName(store), &PayPlatformInfo::SDKName) !=
           GetAllPayPlatformInfos().end();
}

std::string SDKManager::GetNowADSDKName() {
    const std::string name = GetProperties("ADPlatform", "");
    return name.empty() && !Shared().adverts.empty() ? Shared().adverts.front()->m_SDKName : name;
}
void SDKManager::LoadAD(ADType type, const std::string& tag, std::string sdkName) {
    CallAdvert("LoadAD", &ADInterface::LoadAD, type, tag, sdkName);
}
void SDKManager::PlayAD(ADType type, const std::string& tag, std::string sdkName) {
    CallAdvert("PlayAD", &ADInterface::PlayAD, type, tag, sdkName);
}
void SDKManager::CloseAD(ADType type, const std::string& tag, std::string sdkName) {
    CallAdvert("CloseAD", &ADInterface::CloseAD, type, tag, sdkName);
}
bool SDKManager::ADIsLoaded(ADType type, const std::string& tag, std::string sdkName) {
    bool isLoaded = false;
    Logged("SDKManager ADIsLoaded Exception: ", [&] {
        if (ADInterface* advert = FindAdvert(sdkName))
            isLoaded = advert->IsLoaded(type, tag);
        else if (Shared().usesBridge)
            isLoaded = SDKManagerNew::ADIsLoaded(sdkName, type, tag);
        else
            ::Log::Error("SDKManager ADIsLoaded Not find: ", sdkName);
    });
    return isLoaded;
}

void SDKManager::Log(const std::string& eventID, const Datas& data) {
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
    TellRealName("OnLogin", {{"UserID", userID}}, [&](RealNameInterface& service) { service.OnLogin(userID); });
}
void SDKManager::RealNameLogout() {
    TellRealName("OnLogout", {}, [](RealNameInterface& service) { service.OnLogout(); });
}
RealNameStatus SDKManager::GetRealNameType() {
    return AskRealName(
        RealNameStatus::NotNeed,
        "SDKManager GetRealNameType Exception: ", [](RealNameInterface& service) { return service.GetRealNameType(); },
        [] { return RealNameStatus::NotNeed; });
}
bool SDKManager::IsAdult() {
    return AskRealName(
        true, "SDKManager IsAdult Exception: ", [](RealNameInterface& service) { return service.IsAdult(); },
        [] { return false; }); // until the phone says so
}
int SDKManager::GetTodayOnlineTime() {
    return AskRealName(
        -1, "SDKManager GetTodayOnlineTime Exception: ",
        [](RealNameInterface& service) { return service.GetTodayOnlineTime(); }, [] { return 1; });
}
void SDKManager::StartRealNameAttestation() {
    TellRealName("StartRealNameAttestation", {},
                 [](RealNameInterface& service) { service.StartRealNameAttestation(); });
}
void SDKManager::CheckPayLimit(int payAmount) {
    TellRealName("CheckPayLimit", {{"PayAmount", Str(payAmount)}},
                 [&](RealNameInterface& service) { service.CheckPayLimit(payAmount); });
}
void SDKManager::LogPayAmount(int payAmount) {
    TellRealName("LogPayAmount", {{"PayAmount", Str(payAmount)}},
                 [&](RealNameInterface& service) { service.LogPayAmount(payAmount); });
}

void SDKManager::ToClipboard(const std::string& content) {
    SDKManagerNew::CallOther("CopyToClipboard", {{"Content", content}});
}
void SDKManager::DownloadApk(const std::string& url) {
    SDKManagerNew::CallOther("DownloadAPK", {{"DownloadURL", url}});
}
void SDKManager::GetAPKSize(const std::string& url) { SDKManagerNew::CallOther("GetAPKSize", {{"DownloadURL", url}}); }
void SDKManager::QuitApplication() {
    ::Log::Info("QuitApplication");
    if (Phone::Current())
        SDKManagerNew::QuitApplication();
    else
        Engine::Quit();
}

std::string SDKManager::GetProperties(const std::string& key, const std::string& defaultValue) {
    const auto found = Shared().properties.find(key);
    return SDKManagerNew::GetProperties("Channel", key,
                                        found == Shared().properties.end() ? defaultValue : found->second);
}
void SDKManager::SetProperties(const std::string& key, const std::string& value) { Shared().properties[key] = value; }
