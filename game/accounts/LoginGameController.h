#pragma once
#include "client/data/DataGenerate.h"
#include "client/platform/SDKRecords.h"
#include "engine/object/Signal.h"

/// A way to log in that players are offered: a row of the table LoginConfigData.
struct LoginConfigData : DataGenerateBase {
    std::string m_loginName, m_UIIcon, m_Description, m_LoginClassName, m_CustomInfo;
    bool m_UseItem = false;                     // on every system
    std::vector<std::string> m_SupportPlatform; // else on these

    LoginPlatform Platform() const { return EnumByName<LoginPlatform>(m_loginName).value(); }
};
DESCRIBE(LoginConfigData, m_loginName, m_UIIcon, m_Description, m_LoginClassName, m_CustomInfo, m_UseItem,
         m_SupportPlatform)

/// The login at the account server: first at the phone's platform, then with what that says of the player. An answer
/// that got lost is asked for again, and so is everything after a lost link.
///
/// To learn of logins and logouts, listen to `UserLogin2Client` and `UserLogout2Client`.
class LoginGameController {
public:
    /// Before the first login.
    static void Init();
    /// The logins to choose from; none when the channel wants no choice: then the first one has begun.
    static std::optional<std::vector<LoginConfigData>> CheckAutoLoginOrGetLoginPlatforms();
    static void Login(LoginPlatform loginPlatform, const std::string& accountID, const std::string& pw,
                      const std::string& custom);
    static void Logout();
    static bool IsLogin();

    /// What the platform said, also when it refused.
    static Signal<const OnLoginInfo&>& OnSDKLoginCallBack();
};
