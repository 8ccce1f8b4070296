#include "client/accounts/AccountMessages.h"
#include "client/app/ApplicationManager.h"
#include "client/texts/LanguageManager.h"
#include "engine/device/Device.h"

namespace {
const bool s_known = AddAnswers<UserLogin2Client, UserLogout2Client, UserRegister2Client, AccountMergeInfo2Client,
                                ConfirmMergeExistAccount2Client, RequsetAreadyBindPlatform2Client,
                                RequestRealNameState2Client, ReplySendSMS2Client, RemeedCodeUse2Client>();
}

UserLogin2Server UserLogin2Server::GetLoginMessage(LoginPlatform loginType, const std::string& typeKey,
                                                   const std::string& pw) {
    return {.loginType = loginType,
            .typeKey = typeKey,
            .pw = pw,
            .platform = Device::Facts().platform,
            .deviceUniqueIdentifier = Device::UniqueId(),
            .deviceSystemLanguage = Device::Facts().language,
            .clientUseLanguage = std::string(EnumName(LanguageManager::CurrentLanguage())),
            .clientVersion = ApplicationManager::Version()};
}

AccountMergeInfo2Server AccountMergeInfo2Server::GetMessage(LoginPlatform loginType, const std::string& typeKey,
                                                            const std::string& pw) {
    return {.loginType = loginType,
            .typeKey = typeKey,
            .pw = pw,
            .platform = Device::Facts().platform,
            .deviceUniqueIdentifier = Device::UniqueId(),
            .deviceSystemLanguage = Device::Facts().language};
}
