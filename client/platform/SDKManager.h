#pragma once
#include "client/platform/SDKInterfaces.h"

enum class SDKType { Log = 0, Login = 1, AD = 2, Pay = 3, RealName = 4, Other = 5 };

/// The way to the services of the phone's platform: logins, stores, adverts, statistics, real names. Which there are
/// says the config "SDKConfig_Android". Where there is no service of a kind, the bridge to the phone answers, if the
/// config switches it on. Results come to the callbacks, often later.
class SDKManager {
public:
    using Datas = LogInterface::Datas;

    static void Init();
    /// Tells services what is known only later, such as the goods to stores, as a JSON text: all of a kind, or only
    /// one.
    static void ExtraInit(SDKType type, const std::string& sdkName, const std::string& tag);

    static Signal<const OnLoginInfo&>& LoginCallBack();
    static Signal<const OnPayInfo&>& PayCallBack();
    static Signal<const OnADInfo&>& ADCallBack();
    static Signal<const GoodsInfoFromSDK&>& GoodsInfoCallBack();
    static Signal<const RealNameData&>& RealNameCallBack();
    static Signal<bool /*isLimit*/, int /*payAmount*/>& PayLimitCallBack();
    static Signal<>& RealNameLogoutCallBack();
    /// The game's id of the account that has logged in.
    static std::string& UserID();

    // Logins. After false no answer will come.
    static bool LoginByPlatform(LoginPlatform loginPlatform, const std::string& tag);
    /// By the phone's own login, else by the first service.
    static bool Login(const std::string& tag);
    static bool LoginBySDKName(const std::string& sdkName, const std::string& tag);
    static void LoginOut(const std::string& sdkName);
    static std::vector<LoginPlatform> GetSupportLoginPlatform();
    /// What an Android channel offers, else what is given here.
    static std::vector<std::string> GetLoginPlatformsBySDKTool(const std::vector<std::string>& otherwise);

    // Purchases. After false no answer will come.
    /// By the first service, which is the only one on systems with a single store.
    static bool Pay(const PayInfo& purchase);
    static bool Pay(const std::string& sdkName, const PayInfo& purchase);
    static void ConfirmPay(const std::string& sdkName, const std::string& goodID, const std::string& tag);
    static bool GetPrePay(const std::string& storeName);
    /// As a store knows them: the first one, unless another is named.
    static std::optional<LocalizedGoodsInfo> GetGoodsInfo(const std::string& goodsID, const std::string& sdkName = "");
    static std::vector<LocalizedGoodsInfo> GetAllGoodsInfo(const std::string& sdkName = "");
    static const std::vector<PayPlatformInfo>& GetAllPayPlatformInfos();
    static bool IncludeThePayPlatform(StoreName store);

    // Adverts; without a name by the channel's service, which is `GetNowADSDKName`.
    static std::string GetNowADSDKName();
    static void LoadAD(ADType type, const std::string& tag, const std::string& sdkName = "");
    static bool ADIsLoaded(ADType type, const std::string& tag, const std::string& sdkName = "");
    static void PlayAD(ADType type, const std::string& tag, const std::string& sdkName = "");
    static void CloseAD(ADType type, const std::string& tag, const std::string& sdkName = "");

    // Statistics.
    static void Log(const std::string& eventID, const Datas& data);
    static void LogLogin(const std::string& accountID, const Datas& data = {});
    static void LogLoginOut(const std::string& accountID);
    static void LogPay(const std::string& orderID, const std::string& goodsID, int count, float price,
                       const std::string& currency, const std::string& payment);
    static void LogPaySuccess(const std::string& orderID);
    static void LogRewardVirtualCurrency(float count, const std::string& reason);
    static void LogPurchaseVirtualCurrency(const std::string& goodsID, int num, float price);
    static void LogUseItem(const std::string& goodsID, int num);

    // Real names.
    static void RealNameLogin(const std::string& userID);
    static void RealNameLogout();
    static RealNameStatus GetRealNameType();
    static bool IsAdult();
    static int GetTodayOnlineTime();
    static void StartRealNameAttestation();
    static void CheckPayLimit(int payAmount);
    static void LogPayAmount(int payAmount);

    // The phone itself.
    static void ToClipboard(const std::string& content);
    static void DownloadApk(const std::string& url);
    static void GetAPKSize(const std::string& url);
    static void QuitApplication();

    /// What the channel says of this build. What was set here is used when the channel says nothing.
    static std::string GetProperties(const std::string& key, const std::string& defaultValue);
    static void SetProperties(const std::string& key, const std::string& value);
};
