#pragma once
#include "client/accounts/AccountMessages.h"
#include "engine/object/Signal.h"

/// Binds further logins to the player's account, which for guests is the way to keep it.
class AccountMergeController {
public:
    static void Init();
    static void MergeLoginPlatform(LoginPlatform loginPlatform, const std::string& accountID, const std::string& pw);
    /// When the other login has an account of its own already: which of the two stays.
    static void ConfirmMerge(bool useCurrentAccount);
    static void RequsetAreadyBindPlatform();
    static const std::vector<LoginPlatform>& GetAreadyBindPlatform();
    /// Guests without another login would lose what they buy.
    static bool CheckCanUseStore(LoginPlatform loginType);
    static bool IsWaiting();

    static Signal<const std::vector<LoginPlatform>&>& OnRequsetAreadyBindPlatformCallBack();
    static Signal<const AccountMergeInfo2Client&>& OnMergeAccountExist();
    static Signal<const ConfirmMergeExistAccount2Client&>& OnConfirmMergeExistAccountCallback();
};
