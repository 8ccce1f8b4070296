#pragma once
#include "client/events/Callbacks.h"
#include "client/platform/SDKRecords.h"

/// A login at the phone's platform, to enter the game or to bind one more account. Only one is under way at a time.
class SdkLogin {
public:
    /// The next answer goes to the latest `answered`, once. An earlier caller's `replaced` is called instead. False
    /// when no service took the login: then neither of the two is called.
    static bool Ask(LoginPlatform loginPlatform, const std::string& tag, CallBack<const OnLoginInfo&> answered,
                    CallBack<> replaced = {});
    /// Account and password as the platform's services want them. Throws for a name that would be read as another one
    /// and its password.
    static std::string Tag(const std::string& accountID, const std::string& pw);
    /// The form in which a password leaves this device.
    static std::string Digest(const std::string& pw);
};
