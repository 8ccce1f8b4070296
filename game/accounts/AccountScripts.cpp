#include "client/platform/SDKManager.h"
#include "client/platform/SDKManagerNew.h"
#include "client/scripts/ScriptFunctions.h"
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

SCRIPT_FUNCTIONS(LoginGameController, Init, CheckAutoLoginOrGetLoginPlatforms, Login, Logout, IsLogin,
                 OnSDKLoginCallBack)
/// As scripts of earlier games ask: whether the channel's own login has begun.
bool CheckAutoLogin() { return !LoginGameController::CheckAutoLoginOrGetLoginPlatforms(); }
const ScriptFunctions s_logins{"LoginGameController",
                               {{"CheckAutoLogin", CheckAutoLogin},
                                {"OnUserLogin", GlobalEvent::TypeEvent<UserLogin2Client>},
                                {"OnUserLogout", GlobalEvent::TypeEvent<UserLogout2Client>}}};

SCRIPT_FUNCTIONS(StorePayController, Init, GetGoodsInfo, Pay, OnPayCallBack, NeedSelectPayPlatformCallBack)
const ScriptFunctions s_store{
    "StorePayController",
    {{"EventAdd", Begun}, {"OnSelectPayPlatformCallBack", StorePayController::OnSelectPayPlatform}}};

SCRIPT_FUNCTIONS(RealNameManager, StartRealNameAttestation, IsOpenRealName, IsAdult, GetRealNameStatus)
const ScriptFunctions s_limits{"RealNameManager", {{"RealNameLimitEvent", GlobalEvent::TypeEvent<RealNameLimitEvent>}}};

SCRIPT_FUNCTIONS(SDKManager, GetSupportLoginPlatform, PayCallBack, ConfirmPay, LoadAD, ADIsLoaded, PlayAD, CloseAD,
                 ADCallBack, LogRewardVirtualCurrency, LogPurchaseVirtualCurrency, LogUseItem, ToClipboard, DownloadApk,
                 GetAPKSize, GetProperties, QuitApplication)
const ScriptFunctions s_phone{"SDKManager", {{"AddOtherCallBackListener", SDKManagerNew::AddOtherCallBackListener}}};

SCRIPT_FUNCTIONS(AccountMergeController, Init, MergeLoginPlatform, ConfirmMerge, RequsetAreadyBindPlatform,
                 GetAreadyBindPlatform, CheckCanUseStore, OnRequsetAreadyBindPlatformCallBack, OnMergeAccountExist,
                 OnConfirmMergeExistAccountCallback)

/// The country's code may be left out.
Value SendByTemplate(const Value::List& given) {
    using Text = const std::string&;
    using Texts = const std::vector<std::string>&;
    void (*const abroad)(Text, Text, Text, Texts) = SMSController::SendByTemplate;
    void (*const here)(Text, Text, Texts) = SMSController::SendByTemplate;
    return (given.size() > 3 ? ScriptFunction("", abroad) : ScriptFunction("", here)).call(given);
}
const ScriptFunctions s_texts{
    "SMSController",
    {{"Init", Begun}, {"SendByTemplate", SendByTemplate}, {"SendResult", GlobalEvent::TypeEvent<ReplySendSMS2Client>}}};

SCRIPT_FUNCTIONS(RemeedCodeController, UseRemeedCode)
const ScriptFunctions s_codes{"RemeedCodeController",
                              {{"Init", Begun}, {"OnUserRemeedCode", GlobalEvent::TypeEvent<RemeedCodeUse2Client>}}};

SCRIPT_FUNCTIONS(StaticReportController, SendDeviceInfo)
const ScriptFunctions s_device{"StaticReportController", {{"Init", Begun}}};
SCRIPT_FUNCTIONS(ReportController, ReportEvent, BuildADEventData)
}
