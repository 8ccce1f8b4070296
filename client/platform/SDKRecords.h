#pragma once
#include "client/accounts/AccountMessages.h"
#include <set>

// What the game and the platform's services tell each other.

/// Stores and pay channels; lists and the phone know them by these names.
enum class StoreName {
    None = 0,
    GooglePay = 1,
    AmazonAppStore = 2,
    CloudMoolah = 3,
    SamsungApps = 4,
    XiaomiMiPay = 5,
    MacAppStore = 6,
    AppleAppStore = 7,
    WinRT = 8,
    TizenStore = 9,
    FacebookStore = 10,
    WX = 11,
    AliPay = 12,
    IAppPay = 13,
    m4399 = 14,
    OPPO = 15,
    VIVO = 16,
    HuaWei = 17,
    UC = 18,
    Baidu = 19,
    m360 = 20,
    BiLiBiLi = 21,
    Meizu = 22,
    Coolpad = 23,
    Lenovo = 24,
    Gionee = 25,
    Huluxia = 26,
    YSDK = 27,
    HuaWei3 = 28,
    Payssion = 29,
    HuaWei4 = 30,
    Brenvo = 31,
    Trenla42 = 32
};
DESCRIBE_ENUM(StoreName, None, GooglePay, AmazonAppStore, CloudMoolah, SamsungApps, XiaomiMiPay, MacAppStore,
              AppleAppStore, WinRT, TizenStore, FacebookStore, WX, AliPay, IAppPay, m4399, OPPO, VIVO, HuaWei, UC,
              Baidu, m360, BiLiBiLi, Meizu, Coolpad, Lenovo, Gionee, Huluxia, YSDK, HuaWei3, Payssion, HuaWei4, Brenvo,
              Trenla42)

enum class GoodsType { NORMAL = 0, ONCE_ONLY = 1, RIGHTS = 2 };
DESCRIBE_ENUM(GoodsType, NORMAL, ONCE_ONLY, RIGHTS)
enum class LoginErrorEnum { None = 0, GameCenterNotOpen = 1, NoInstallApp = 2, SDKError = 3 };
DESCRIBE_ENUM(LoginErrorEnum, None, GameCenterNotOpen, NoInstallApp, SDKError)
enum class ADType { Banner = 0, Reward = 1, Interstitial = 2, Video = 3 };
DESCRIBE_ENUM(ADType, Banner, Reward, Interstitial, Video)
enum class ADResult {
    Load_Success = 0,
    Load_Failure = 1,
    Show_Start = 2,
    Show_Click = 3,
    Show_Failed = 4,
    Show_Skipped = 5,
    Show_Finished = 6
};
DESCRIBE_ENUM(ADResult, Load_Success, Load_Failure, Show_Start, Show_Click, Show_Failed, Show_Skipped, Show_Finished)

/// Something that a store sells.
struct LocalizedGoodsInfo {
    std::string goodsID, localizedPriceString, localizedTitle, localizedDescription, isoCurrencyCode;
    float localizedPrice = 0;
    GoodsType goodsType = GoodsType::NORMAL;
};
DESCRIBE(LocalizedGoodsInfo, goodsID, localizedPriceString, localizedTitle, localizedDescription, isoCurrencyCode,
         localizedPrice, goodsType)

/// A way to pay that the player can choose.
struct PayPlatformInfo {
    std::string SDKName, payPlatformTag;
};

/// A purchase on its way to the store.
struct PayInfo {
    std::string userID, goodsID, goodsName, storeName;
    std::optional<std::string> prepay_id, tag;
    GoodsType goodsType = GoodsType::NORMAL;
    std::string orderID;
    float price = 0;
    std::string currency;
};

/// What came of it.
struct OnPayInfo {
    bool isSuccess = false;
    std::string error, goodsId, orderID;
    StoreName storeName = StoreName::None;
    std::string goodsName;
    float price = 0;
    std::string currency, receipt;
    GoodsType goodsType = GoodsType::NORMAL;
    std::string userID;

    OnPayInfo() = default;
    OnPayInfo(const PayInfo& purchase, bool isSuccess, StoreName storeName)
        : isSuccess(isSuccess),
          goodsId(purchase.goodsID),
          storeName(storeName),
          goodsName(purchase.goodsName),
          price(purchase.price),
          goodsType(purchase.goodsType) {}
};

/// The orders that are paid. A store may tell of the same one twice.
class PaidOrders {
public:
    /// Notes a successful purchase. False when it was noted before.
    bool Add(const OnPayInfo& purchase) {
        const std::string& proof = purchase.orderID.empty() ? purchase.receipt : purchase.orderID;
        return proof.empty() || m_known.insert(proof).second;
    }

private:
    std::set<std::string> m_known; // by receipt where the store has no orders
};

struct OnLoginInfo {
    bool isSuccess = false;
    std::string accountId, nickName, headPortrait, password; // the digest of one
    LoginPlatform loginPlatform = LoginPlatform::AccountLogin;
    LoginErrorEnum error = LoginErrorEnum::None;
    std::string sdkError;
};

struct OnADInfo {
    ADType aDType;
    ADResult result;
    std::string tag;
};

/// All that the phone answered.
struct OnOtherInfo {
    std::map<std::string, std::string> data;
};

struct GoodsInfoFromSDK {
    std::string goodsId, localizedPriceString;
};

/// What is known of the player's real name, and what follows from it.
struct RealNameData {
    bool canPlay = true;
    RealNameStatus realNameStatus = RealNameStatus::NotNeed;
    bool isAdult = true;
    int32_t onlineTime = 0;
    bool isNight = false;
};
