#pragma once
#include "client/platform/SDKRecords.h"
#include "engine/object/Value.h"

/// The bridge to the phone: one JSON object of texts for each request, and the same for each answer, which goes on to
/// the callbacks of `SDKManager`.
class SDKManagerNew {
public:
    using OtherCallBack = CallBack<const OnOtherInfo&>;

    static void Init();
    static void Dispose();

    /// Sends; a member without a value travels as the bare word undefined. False, after a log line, when it fails; then
    /// no answer will come.
    static bool Call(Value::Map request);

    // An empty name of a service is left out.
    static bool Login();
    static bool Login(const std::string& sdkName, const std::string& tag);
    static void LoginOut(const std::string& sdkName, const std::optional<std::string>& tag);
    static bool Pay(const PayInfo& purchase);
    static void GetGoodsInfoFromSDK(const std::string& sdkName, const std::string& goodsID);
    static void ClearPurchaseBySDK(const std::string& sdkName, const std::string& goodsID, const std::string& token);
    /// "LoadAD", "PlayAD" or "CloseAD".
    static void CallAD(const char* function, const std::string& sdkName, ADType type, const std::string& tag);
    static bool ADIsLoaded(const std::string& sdkName, ADType type, const std::string& tag);
    static void CallLog(const char* function, Value::Map members);
    // Functions of the modules RealName and Other.
    static void CallRealName(const char* function, Value::Map members);
    static void CallOther(const char* function, Value::Map members = {});
    static void QuitApplication();

    static std::string GetProperties(const std::string& file, const std::string& key, const std::string& defaultValue);
    static std::vector<LoginPlatform> GetSupportLoginPlatform();
    static bool GetPrePay(const std::string& storeName);

    static void AddOtherCallBackListener(const std::string& functionName, OtherCallBack callBack);
    static void RemoveOtherCallBackListener(const std::string& functionName, const OtherCallBack& callBack);

    static void OnSDKCallBack(const std::string& answer);
};
