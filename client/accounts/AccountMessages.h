#pragma once
#include "client/accounts/AccountAnswer.h"
#include "client/values/KeyValueData.h"

// The messages between the client and the account server. A record travels under the name of its class, so classes and
// fields are spelt as the server knows them. Messages that only one feature uses stand in that feature's folder.

enum class LoginPlatform {
    AccountLogin = 0,
    Tourist = 1,
    WeiXin = 2,
    QQ = 3,
    XiaoMi = 4,
    Google = 5,
    Apple = 6,
    FaceBook = 7,
    m4399 = 8,
    OPPO = 9,
    VIVO = 10,
    HuaWei = 11,
    HuaWei3 = 12,
    HuaWei4 = 13,
    UC = 14,
    Baidu = 15,
    m360 = 16,
    BiLiBiLi = 17,
    Meizu = 18,
    Coolpad = 19,
    Lenovo = 20,
    Gionee = 21,
    Huluxia = 22,
    YSDK = 23,
    Steam = 24,
    Brenvo = 25,
    Trenla42 = 26
};
DESCRIBE_ENUM(LoginPlatform, AccountLogin, Tourist, WeiXin, QQ, XiaoMi, Google, Apple, FaceBook, m4399, OPPO, VIVO,
              HuaWei, HuaWei3, HuaWei4, UC, Baidu, m360, BiLiBiLi, Meizu, Coolpad, Lenovo, Gionee, Huluxia, YSDK, Steam,
              Brenvo, Trenla42)

enum class RealNameStatus { IsRealName = 0, NotRealName = 1, NotNeed = 2 };
DESCRIBE_ENUM(RealNameStatus, IsRealName, NotRealName, NotNeed)

/// What the `code` of an answer says.
struct ErrorCodeDefine {
    enum : int32_t {
        Success = 0,
        Unreachable = -1, // no server says so: the link is down
        Login_WrongAccountOrPassword = 20000,
        Login_VerificationFailed = 20001,
        Login_OtherPlaceLogin = 20002,
        AccountMerge_CantBindSelf = 20100,
        AccountMerge_AccountAlreadyBind = 20101,
        AccountMerge_LoginTypeAlreadyBind = 20102,
        AccountMerge_NoUser = 20103,
        AccountMerge_LoginTypeAlreadyBeBind = 20104,
        RedeemCode_DontHave = 30000,
        RedeemCode_NotStart = 30001,
        RedeemCode_Overdue = 30002,
        RedeemCode_CantUse = 30003,
        RedeemCode_CantRepeatUse = 30004,
        RedeemCode_FunctionClassNoFound = 30005,
        RedeemCode_Error = 30006,
        RedeemCode_CodeIsNull = 30007,
        GeneralGameShop_NoLogic = 30100,
        GeneralGameShop_NumberLimit = 30101,
        GeneralGameShop_TimeRangeLimit = 30102,
        GeneralGameShop_CoinNotEnough = 30103,
        GeneralGameShop_Error = 30104
    };
};

// Login and logout

struct User {
    std::string userID, nickName, portrait;
    LoginPlatform loginType = LoginPlatform::AccountLogin;
    std::string typeKey; // the account's key at that platform
    int64_t playTime = 0;
    int32_t totalLoginDays = 0;
};
DESCRIBE(User, userID, nickName, portrait, loginType, typeKey, playTime, totalLoginDays)

struct UserLogin2Server {
    LoginPlatform loginType = LoginPlatform::AccountLogin;
    std::string typeKey, pw;
    std::string platform, deviceUniqueIdentifier, deviceSystemLanguage = "Unknown", clientUseLanguage, clientVersion;
    bool reloginState = false;

    /// Filled with the facts about this device.
    static UserLogin2Server GetLoginMessage(LoginPlatform loginType, const std::string& typeKey, const std::string& pw);
};
DESCRIBE(UserLogin2Server, loginType, typeKey, pw, platform, deviceUniqueIdentifier, deviceSystemLanguage,
         clientUseLanguage, clientVersion, reloginState)

struct UserLogin2Client : AccountAnswer<UserLogin2Client> {
    User user;
    bool newPlayerState = false, reloginState = false, supportCompressMsg = false;
};
DESCRIBE_MORE(UserLogin2Client, CodeMessageBase, user, newPlayerState, reloginState, supportCompressMsg)

/// Without a link nobody is logged in any more.
struct UserLogout2Server {
    using Answer = struct UserLogout2Client;
};
DESCRIBE(UserLogout2Server)
struct UserLogout2Client : AccountAnswer<UserLogout2Client, MessageClassInterface> {};
DESCRIBE(UserLogout2Client)

struct UserRegister2Server {
    using Answer = struct UserRegister2Client;
    LoginPlatform loginType = LoginPlatform::AccountLogin;
    std::string typeKey, pw, platform;
};
DESCRIBE(UserRegister2Server, loginType, typeKey, pw, platform)

struct UserRegister2Client : AccountAnswer<UserRegister2Client> {
    LoginPlatform loginType = LoginPlatform::AccountLogin;
    std::string typeKey;
};
DESCRIBE_MORE(UserRegister2Client, CodeMessageBase, loginType, typeKey)

// One player, several accounts

struct AccountMergeInfo2Server {
    using Answer = struct AccountMergeInfo2Client;
    LoginPlatform loginType = LoginPlatform::AccountLogin;
    std::string typeKey, pw, platform, deviceUniqueIdentifier, deviceSystemLanguage = "Unknown";

    static AccountMergeInfo2Server GetMessage(LoginPlatform loginType, const std::string& typeKey,
                                              const std::string& pw);
};
DESCRIBE(AccountMergeInfo2Server, loginType, typeKey, pw, platform, deviceUniqueIdentifier, deviceSystemLanguage)

struct AccountMergeInfo2Client : AccountAnswer<AccountMergeInfo2Client> {
    bool alreadyExistAccount = false;
    User mergeAccount;
};
DESCRIBE_MORE(AccountMergeInfo2Client, CodeMessageBase, alreadyExistAccount, mergeAccount)

struct ConfirmMergeExistAccount2Server {
    using Answer = struct ConfirmMergeExistAccount2Client;
    bool useCurrentAccount = true;
};
DESCRIBE(ConfirmMergeExistAccount2Server, useCurrentAccount)

struct ConfirmMergeExistAccount2Client : AccountAnswer<ConfirmMergeExistAccount2Client> {
    LoginPlatform loginType = LoginPlatform::AccountLogin;
};
DESCRIBE_MORE(ConfirmMergeExistAccount2Client, CodeMessageBase, loginType)

struct RequsetAreadyBindPlatform2Server {};
DESCRIBE(RequsetAreadyBindPlatform2Server)

struct RequsetAreadyBindPlatform2Client : AccountAnswer<RequsetAreadyBindPlatform2Client, MessageClassInterface> {
    std::vector<LoginPlatform> areadyBindPlatforms;
};
DESCRIBE(RequsetAreadyBindPlatform2Client, areadyBindPlatforms)

// Real names and text messages

struct RequestRealNameState2Server {
    RealNameStatus realNameStatus = RealNameStatus::NotNeed;
    bool isAdult = true;
};
DESCRIBE(RequestRealNameState2Server, realNameStatus, isAdult)

struct RequestRealNameState2Client : AccountAnswer<RequestRealNameState2Client, MessageClassInterface> {
    int32_t code = 0;
    int64_t allPlayTime = 0;
    int32_t onlineTime = 0;
    bool canPlay = true, adult = true, night = false;
    RealNameStatus realNameStatus = RealNameStatus::NotNeed;
};
DESCRIBE(RequestRealNameState2Client, code, allPlayTime, onlineTime, canPlay, adult, night, realNameStatus)

struct SendSMSData2Server {
    using Answer = struct ReplySendSMS2Client;
    std::string internationalTelephoneCode, phoneNumber, templateID;
    std::vector<std::string> parameters;
};
DESCRIBE(SendSMSData2Server, internationalTelephoneCode, phoneNumber, templateID, parameters)

struct ReplySendSMS2Client : AccountAnswer<ReplySendSMS2Client> {};
DESCRIBE_MORE(ReplySendSMS2Client, CodeMessageBase)

// Gifts and reports

struct GameRewardData {
    std::string rewardType, key; // what kind, and which
    int32_t number = 0;
};
DESCRIBE(GameRewardData, rewardType, key, number)

struct RemeedCodeUse2Server {
    using Answer = struct RemeedCodeUse2Client;
    std::string code;
};
DESCRIBE(RemeedCodeUse2Server, code)

struct RemeedCodeUse2Client : AccountAnswer<RemeedCodeUse2Client> {
    std::vector<GameRewardData> rewardDatas;
};
DESCRIBE_MORE(RemeedCodeUse2Client, CodeMessageBase, rewardDatas)

struct ClientReport2Server {
    std::string eventName;
    std::vector<KeyValueData> datas;
};
DESCRIBE(ClientReport2Server, eventName, datas)
