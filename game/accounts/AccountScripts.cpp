#include "client/platform/SDKManager.h"
#include "client/platform/SDKManagerNew.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/scripts/ScriptListener.h"
#include "game/accounts/AccountMergeController.h"
#include "game/accounts/AccountServices.h"
#include "game/accounts/LoginGameController.h"
#include "game/accounts/RealNameManager.h"
#include "game/accounts/StorePayController.h"

// What scripts may do at the account server and at the phone's stores, and how they get the answers. Scripts also bring
// the screens for it.

DESCRIBE(PayResult, code, goodsID, error, storeName)
DESCRIBE(PayPlatformInfo, SDKName, payPlatformTag)
DESCRIBE(OnLoginInfo, isSuccess, accountId, nickName, headPortrait, loginPlatform, error, sdkError)
DESCRIBE(OnPayInfo, isSuccess, error, goodsId, orderID, storeName, goodsName, price, currency, receipt, goodsType)
DESCRIBE(OnADInfo, aDType, result, tag)
DESCRIBE(OnOtherInfo, data)
DESCRIBE(RealNameData, canPlay, realNameStatus, isAdult, onlineTime, isNight)
DESCRIBE(RealNameLimitEvent, realNameLimitType, realNameData, describ)

namespace {
/// For services that scripts may start: the game has done so already.
constexpr auto Begun = [] {};

/// The logins to choose from; none when the channel's own has begun.
std::optional<std::vector<LoginConfigData>> LoginPlatforms() {
    std::vector<LoginConfigData> datas;
    return LoginGameController::CheckAutoLoginOrGetLoginPlatforms(datas) ? std::nullopt : std::optional(datas);
}

const ScriptFunctions s_login{"LoginGameController",
                              {{"CheckAutoLoginOrGetLoginPlatforms", LoginPlatforms},
                               {"OnSDKLoginCallBack", ScriptListener(LoginGameController::OnSDKLoginCallBack)},
                               {"OnUserLogin", ScriptListener<UserLogin2Client>()},
                               {"OnUserLogout", ScriptListener<UserLogout2Client>()}}};

/// The choice among several stores; none when the player chose no store.
void SelectPayPlatform(const LocalizedGoodsInfo& goods, const std::optional<PayPlatformInfo>& platform) {
    StorePayController::OnSelectPayPlatform(goods, platform ? &*platform : nullptr);
}

const ScriptFunctions s_store{
    "StorePayController",
    {{"EventAdd", Begun},
     {"GetGoodsInfo", StorePayController::GetGoodsInfo},
     {"Pay", StorePayController::Pay},
     {"OnPayCallBack", ScriptListener(StorePayController::OnPayCallBack)},
     {"NeedSelectPayPlatformCallBack", ScriptListener(StorePayController::NeedSelectPayPlatformCallBack)},
     {"OnSelectPayPlatformCallBack", SelectPayPlatform}}};

const ScriptFunctions s_realNames{"RealNameManager",
                                  {{"StartRealNameAttestation", RealNameManager::StartRealNameAttestation},
                                   {"IsOpenRealName", RealNameManager::IsOpenRealName},
                                   {"IsAdult", RealNameManager::IsAdult},
                                   {"GetRealNameStatus", RealNameManager::GetRealNameStatus},
                                   {"RealNameLimitEvent", ScriptListener<RealNameLimitEvent>()}}};

/// Of the channel's own service.
template<class Result> auto Advert(Result (*function)(ADType, const std::string&, const std::string&)) {
    return
        [function](ADType type, const std::string& tag) { return function(type, tag, SDKManager::GetNowADSDKName()); };
}

/// What the phone tells of one of its other functions.
void HearOther(const std::string& phonesFunction, const std::string& function) {
    SDKManagerNew::AddOtherCallBackListener(phonesFunction, LuaEntry::Function<const OnOtherInfo&>(function));
}

const ScriptFunctions s_phone{"SDKManager",
                              {{"GetSupportLoginPlatform", SDKManager::GetSupportLoginPlatform},
                               {"PayCallBack", ScriptListener(SDKManager::PayCallBack)},
                               {"ConfirmPay", SDKManager::ConfirmPay},
                               {"LoadAD", Advert(SDKManager::LoadAD)},
                               {"ADIsLoaded", Advert(SDKManager::ADIsLoaded)},
                               {"PlayAD", Advert(SDKManager::PlayAD)},
                               {"CloseAD", Advert(SDKManager::CloseAD)},
                               {"ADCallBack", ScriptListener(SDKManager::ADCallBack)},
                               {"LogRewardVirtualCurrency", SDKManager::LogRewardVirtualCurrency},
                               {"LogPurchaseVirtualCurrency", SDKManager::LogPurchaseVirtualCurrency},
                               {"LogUseItem", SDKManager::LogUseItem},
                               {"ToClipboard", SDKManager::ToClipboard},
                               {"DownloadApk", SDKManager::DownloadApk},
                               {"GetAPKSize", SDKManager::GetAPKSize},
                               {"AddOtherCallBackListener", HearOther},
                               {"GetProperties", SDKManager::GetProperties},
                               {"QuitApplication", SDKManager::QuitApplication}}};

const ScriptFunctions s_merge{"AccountMergeController",
                              {{"Init", AccountMergeController::Init},
                               {"MergeLoginPlatform", AccountMergeController::MergeLoginPlatform},
                               {"ConfirmMerge", AccountMergeController::ConfirmMerge},
                               {"RequsetAreadyBindPlatform", AccountMergeController::RequsetAreadyBindPlatform},
                               {"GetAreadyBindPlatform", AccountMergeController::GetAreadyBindPlatform},
                               {"CheckCanUseStore", AccountMergeController::CheckCanUseStore},
                               {"OnRequsetAreadyBindPlatformCallBack",
                                ScriptListener(AccountMergeController::OnRequsetAreadyBindPlatformCallBack)},
                               {"OnMergeAccountExist", ScriptListener(AccountMergeController::OnMergeAccountExist)},
                               {"OnConfirmMergeExistAccountCallback",
                                ScriptListener(AccountMergeController::OnConfirmMergeExistAccountCallback)}}};

/// The country's code may be left out.
Value SendByTemplate(const Value::List& given) {
    std::string country = "86", number, text;
    std::vector<std::string> parameters;
    auto next = given.begin();
    const auto take = [&](auto& to) {
        if (next != given.end()) Read(*next++, to);
    };
    if (given.size() > 3) take(country);
    take(number), take(text), take(parameters);
    SMSController::SendByTemplate(country, number, text, parameters);
    return {};
}

const ScriptFunctions s_texts{
    "SMSController",
    {{"Init", Begun}, {"SendByTemplate", SendByTemplate}, {"SendResult", ScriptListener<ReplySendSMS2Client>()}}};

const ScriptFunctions s_codes{"RemeedCodeController",
                              {{"Init", Begun},
                               {"UseRemeedCode", RemeedCodeController::UseRemeedCode},
                               {"OnUserRemeedCode", ScriptListener<RemeedCodeUse2Client>()}}};

const ScriptFunctions s_device{"StaticReportController",
                               {{"Init", Begun}, {"SendDeviceInfo", StaticReportController::SendDeviceInfo}}};
const ScriptFunctions s_reports{
    "ReportController",
    {{"ReportEvent", ReportController::ReportEvent}, {"BuildADEventData", ReportController::BuildADEventData}}};
}
