#include "client/platform/SDKManager.h"
#include "client/data/ConfigManager.h"
#include "client/platform/SDKManagerNew.h"
#include "client/platform/SDKServices.h"
#include "client/platform/phone/Phone.h"
#include "client/tables/StringPlus.h"
#include "engine/device/Device.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"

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

template<class Interface> using List = SDKServices::List<Interface>;
SDKServices& Shared() { return SDKServices::Shared(); }

template<class Interface> std::unique_ptr<Interface> Make(const SDKConfigData& config) {
    std::unique_ptr<SDKInterfaceBase> made = Registry<SDKInterfaceBase>::Create(config.SDKName);
    auto* const service = dynamic_cast<Interface*>(made.get());
    if (!service) throw std::runtime_error(config.SDKName + " is no " + TypeName<Interface>());
    if (!config.SDKContent.empty()) service->Configure(ParseJson(config.SDKContent));
    // A login has no name but what the config gives it; stores take another when they begin.
    if constexpr (!std::is_same_v<Interface, LoginInterface>) service->m_SDKName = config.SDKName;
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
        Guard(Str("Init ", TypeName<Interface>(), " SDK Exception"), [&] { service->Init(); });
}

template<class Interface> Interface* Find(const List<Interface>& services, std::string_view name) {
    const auto found = std::ranges::find(services, name, [](const auto& service) { return service->m_SDKName; });
    return found == services.end() ? nullptr : found->get();
}

template<class Interface> Interface& Get(const List<Interface>& services, const std::string& name) {
    Interface* const service = Find(services, name);
    if (!service)
        throw std::runtime_error(Str("GetSDKService ", TypeName<Interface>(), " Exception dont find ->", name, "<-"));
    return *service;
}
/// The first one needs no name.
PayInterface& GetPay(const std::string& name) {
    const List<PayInterface>& pays = Shared().pays;
    return name.empty() && !pays.empty() ? *pays.front() : Get(pays, name);
}

std::string AdvertName(const std::string& sdkName) { return sdkName.empty() ? SDKManager::GetNowADSDKName() : sdkName; }
void CallAdvert(const char* function, void (ADInterface::*call)(ADType, const std::string&), ADType type,
                const std::string& tag, const std::string& sdkName) {
    const std::string name = AdvertName(sdkName);
    if (ADInterface* advert = Find(Shared().adverts, name))
        Guard(Str("SDKManager ", function, " Exception"), [&] { (advert->*call)(type, tag); });
    else if (Shared().usesBridge)
        SDKManagerNew::CallAD(function, name, type, tag);
    else if (call == &ADInterface::LoadAD)
        Log::Error("广告SDK 没有配置！ ");
    else
        Log::Error("SDKManager ", function, " Not find: ", name);
}

void ReportPay(const OnPayInfo& info) {
    Log::Info("自动上报支付 success >", StringPlus::StringByT(info.isSuccess), "<");
    if (info.isSuccess && Shared().reported.Add(info))
        SDKManager::LogPay(info.orderID, info.goodsId, 1, info.price, info.currency,
                           std::string(EnumName(info.storeName)));
}

void InitPay() {
    List<PayInterface>& pays = Shared().pays;
    std::erase_if(pays, [](const auto& pay) { return !RunsHere(*pay); });
    // All get their names first, because the first one may ask which channels there are.
    for (const auto& pay : pays) pay->m_SDKName = EnumName(pay->GetStoreName());
    SDKManager::GetAllPayPlatformInfos();
    InitAll(pays);
    pays.push_back(Make<PayInterface>({.SDKName = PublicPay, .SDKContent = ""}));
    pays.back()->Init();
}

/// By a store's own service; else by the one for all that want an order first; else by the phone alone.
bool PayBy(PayInterface* service, const std::string& store, const PayInfo& purchase) {
    if (!service && !Shared().usesBridge) {
        Log::Error("支付SDK 没有配置！ ");
        return false;
    }
    const bool wantsOrder = !service && SDKManager::GetPrePay(store);
    if (!service && !wantsOrder) return SDKManagerNew::Pay(purchase);
    return Guard(wantsOrder ? "SDKManager PublicPayClass Exception" : "SDKManager Pay Exception",
                 [&] { (service ? *service : Get(Shared().pays, PublicPay)).Pay(purchase); });
}

std::vector<PayPlatformInfo> ReadPayPlatforms() {
    std::string names = Shared().pays.empty() ? "None" : "";
    for (const auto& pay : Shared().pays) {
        if (pay->m_SDKName == PublicPay) continue;
        names += (names.empty() ? "" : "|") + pay->m_SDKName;
        ::Log::Warning(names);
    }
    const std::string value = SDKManager::GetProperties("StoreName", names);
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
    return ReadAs<SchemeData>(ParseJson(ConfigManager::GetData(c_ConfigName, c_KeyName).m_content));
}
}

void SDKManager::Init() {
    SDKServices& state = Shared();
    if (std::exchange(state.isInit, true) || !ConfigManager::GetIsExistConfig(c_ConfigName)) return;
    Guard("SDKManager Init Exception", [&] {
        const SchemeData scheme = LoadGameSchemeConfig();
        state.usesBridge = scheme.UseNewSDKManager;
        if (state.usesBridge) SDKManagerNew::Init();
        ::Log::Info("SDKManager Init");
        Build(scheme.LoginScheme, state.logins);
        Build(scheme.ADScheme, state.adverts);
        Build(scheme.PayScheme, state.pays);
        Build(scheme.LogScheme, state.logs);
        Build(scheme.RealNameScheme, state.realNames);
        Build(scheme.OtherScheme, state.others);
        InitAll(state.logins);
        InitAll(state.adverts);
        InitPay();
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
    const auto& logins = Shared().logins;
    const auto service = std::ranges::find_if(
        logins, [&](const auto& login) { return login->GetLoginPlatform() == loginPlatform && RunsHere(*login); });
    if (service != logins.end()) return Guard("SDKManager Login Exception", [&] { (*service)->Login(tag); });
    if (Shared().usesBridge && Phone::Current()) {
        ::Log::Warning(EnumName(loginPlatform));
        return SDKManagerNew::Login(std::string(EnumName(loginPlatform)), tag);
    }
    ::Log::Error("SDKManager Login dont find class by platform:", Device::Facts().platform,
                 " loginPlatform:", EnumName(loginPlatform));
    return false;
}

bool SDKManager::Login(const std::string& tag) {
    if (Shared().usesBridge) return SDKManagerNew::Login();
    return Guard("SDKManager Login Exception", [&] { Shared().logins.at(0)->Login(tag); });
}
bool SDKManager::LoginBySDKName(const std::string& sdkName, const std::string& tag) {
    if (Shared().usesBridge) return SDKManagerNew::Login(sdkName, tag);
    return Guard(Str("SDKManager Login Exception: ", sdkName), [&] { Get(Shared().logins, sdkName).Login(tag); });
}
void SDKManager::LoginOut(const std::string& sdkName) {
    if (Shared().usesBridge) return SDKManagerNew::LoginOut(sdkName, std::nullopt);
    Guard(Str("SDKManager Login Exception: ", sdkName), [&] { Get(Shared().logins, sdkName).LoginOut(""); });
}

std::vector<LoginPlatform> SDKManager::GetSupportLoginPlatform() {
    std::vector<LoginPlatform> platforms;
    for (const auto& service : Shared().logins)
        if (RunsHere(*service)) platforms.push_back(service->GetLoginPlatform());
    if (Shared().usesBridge)
        for (const LoginPlatform platform : SDKManagerNew::GetSupportLoginPlatform())
            if (std::ranges::find(platforms, platform) == platforms.end()) platforms.push_back(platform);
    if (platforms.empty())
        ::Log::Error("SDKManager Login dont find class by platform:", Device::Facts().platform, " please check config");
    return platforms;
}

std::vector<std::string> SDKManager::GetLoginPlatformsBySDKTool(const std::vector<std::string>& otherwise) {
    const std::string names = Device::Facts().platform == "Android" ? GetProperties("LoginPlatform", "") : "";
    if (names.empty()) return otherwise;
    const auto parts = StringPlus::SplitDelimiter('|', names);
    return {parts.begin(), parts.end()};
}

void SDKManager::ExtraInit(SDKType type, const std::string& sdkName, const std::string& tag) {
    const auto tell = [&](const auto& services) {
        if (!sdkName.empty()) return Get(services, sdkName).ExtraInit(tag);
        for (const auto& service : services)
            Guard(Str("AllExtraInit Exception ", service->m_SDKName), [&] { service->ExtraInit(tag); });
    };
    switch (type) {
    case SDKType::Log: return tell(Shared().logs);
    case SDKType::Login: return tell(Shared().logins);
    case SDKType::AD: return tell(Shared().adverts);
    case SDKType::Pay: return tell(Shared().pays);
    case SDKType::RealName: return tell(Shared().realNames);
    case SDKType::Other: return tell(Shared().others);
    }
}

bool SDKManager::Pay(const PayInfo& purchase) {
    const List<PayInterface>& pays = Shared().pays;
    return PayBy(pays.empty() ? nullptr : pays.front().get(), purchase.storeName, purchase);
}

bool SDKManager::Pay(const std::string& sdkName, const PayInfo& purchase) {
    PayInterface* const service = Find(Shared().pays, sdkName);
    ::Log::Info("Pay  SDKname ", sdkName, " GetHasSDKService ", StringPlus::StringByT(service != nullptr));
    return PayBy(service, sdkName, purchase);
}

void SDKManager::ConfirmPay(const std::string& sdkName, const std::string& goodID, const std::string& tag) {
    PayInterface* service = Find(Shared().pays, sdkName);
    if (!service) service = Find(Shared().pays, PublicPay);
    if (service) Guard("SDKManager Pay Exception", [&] { service->ConfirmPay(goodID, tag, sdkName); });
}

bool SDKManager::GetPrePay(const std::string& storeName) { return SDKManagerNew::GetPrePay(storeName); }

std::optional<LocalizedGoodsInfo> SDKManager::GetGoodsInfo(const std::string& goodsID, const std::string& sdkName) {
    std::optional<LocalizedGoodsInfo> goods;
    Guard("SDKManager GetGoodsInfo Exception", [&] { goods = GetPay(sdkName).GetGoodsInfo(goodsID); });
    return goods;
}
std::vector<LocalizedGoodsInfo> SDKManager::GetAllGoodsInfo(const std::string& sdkName) {
    std::vector<LocalizedGoodsInfo> goods;
    Guard("SDKManager GetGoodsInfo Exception", [&] { goods = GetPay(sdkName).GetAllGoodsInfo(); });
    return goods;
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
void SDKManager::LoadAD(ADType type, const std::string& tag, const std::string& sdkName) {
    CallAdvert("LoadAD", &ADInterface::LoadAD, type, tag, sdkName);
}
void SDKManager::PlayAD(ADType type, const std::string& tag, const std::string& sdkName) {
    CallAdvert("PlayAD", &ADInterface::PlayAD, type, tag, sdkName);
}
void SDKManager::CloseAD(ADType type, const std::string& tag, const std::string& sdkName) {
    CallAdvert("CloseAD", &ADInterface::CloseAD, type, tag, sdkName);
}
bool SDKManager::ADIsLoaded(ADType type, const std::string& tag, const std::string& sdkName) {
    bool isLoaded = false;
    Guard("SDKManager ADIsLoaded Exception", [&] {
        const std::string name = AdvertName(sdkName);
        if (ADInterface* advert = Find(Shared().adverts, name))
            isLoaded = advert->IsLoaded(type, tag);
        else if (Shared().usesBridge)
            isLoaded = SDKManagerNew::ADIsLoaded(name, type, tag);
        else
            ::Log::Error("SDKManager ADIsLoaded Not find: ", name);
    });
    return isLoaded;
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
    if (Device::Facts().platform == "Android" && Phone::Current())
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
