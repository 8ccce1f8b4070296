#pragma once
#include "client/events/Callbacks.h"
#include "client/platform/SDKRecords.h"

/// The one login at the phone's platform that somebody waits for: to enter the game, or to bind one more account.
class SdkLogin {
public:
    /// The next answer goes to whoever asked last, and only once. Who asked before is told that he was replaced. False
    /// when no service took it; nobody is told anything then.
    static bool Ask(LoginPlatform loginPlatform, const std::string& tag, CallBack<const OnLoginInfo&> answered,
                    CallBack<> replaced = {});
    /// Account and password as the platform's services want them. Throws for a name that would be read as another one
    /// and its password.
    static std::string Tag(const std::string& accountID, const std::string& pw);
    /// What leaves this device of a password.
    static std::string Digest(const std::string& pw);
};
