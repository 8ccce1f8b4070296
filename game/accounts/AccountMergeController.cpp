#include "game/accounts/AccountMergeController.h"
#include "client/accounts/JsonMessageProcessingController.h"
#include "game/accounts/SdkLogin.h"

namespace {
struct State {
    bool isInit = false, isWaiting = false;
    std::vector<LoginPlatform> areadyBindPlatform;
    Signal<const std::vector<LoginPlatform>&> bound;
    Signal<const AccountMergeInfo2Client&> exists;
    Signal<const ConfirmMergeExistAccount2Client&> confirmed;
};
State& Shared() { return Service<State>(); }

bool IsBound(LoginPlatform platform) {
    const auto& bound = Shared().areadyBindPlatform;
    return std::ranges::find(bound, platform) != bound.end();
}

void OnSdkLogin(const OnLoginInfo& info) {
    Shared().isWaiting = false;
    if (info.isSuccess)
        return JsonMessageProcessingController::SendMessage(
            AccountMergeInfo2Server::GetMessage(info.loginPlatform, info.accountId, info.password));
    ConfirmMergeExistAccount2Client failure;
    failure.code = -1;
    failure.loginType = info.loginPlatform;
    Shared().confirmed(failure);
}

void OnConfirmed(const ConfirmMergeExistAccount2Client& answer) {
    if (answer.code != ErrorCodeDefine::Success)
        Log::Error("绑定出错");
    else if (IsBound(answer.loginType))
        Log::Error("已包含绑定平台：", EnumName(answer.loginType));
    else
        Shared().areadyBindPlatform.push_back(answer.loginType);
    Shared().confirmed(answer);
}
}

void AccountMergeController::Init() {
    if (std::exchange(Shared().isInit, true)) return;
    GlobalEvent::AddTypeEvent<AccountMergeInfo2Client>([](const AccountMergeInfo2Client& answer) {
        if (answer.code == ErrorCodeDefine::Success) Log::Info("要绑定的账户已存在：", answer.mergeAccount.userID);
        Shared().exists(answer);
    });
    GlobalEvent::AddTypeEvent<ConfirmMergeExistAccount2Client>(&OnConfirmed);
    GlobalEvent::AddTypeEvent<RequsetAreadyBindPlatform2Client>([](const RequsetAreadyBindPlatform2Client& answer) {
        Shared().areadyBindPlatform = answer.areadyBindPlatforms;
        Shared().bound(answer.areadyBindPlatforms);
    });
    GlobalEvent::AddTypeEvent<UserLogin2Client>(&AccountMergeController::RequsetAreadyBindPlatform);
}

void AccountMergeController::MergeLoginPlatform(LoginPlatform loginPlatform, const std::string& accountID,
                                                const std::string& pw) {
    State& state = Shared();
    if (state.isWaiting) return Log::Error("AccountMergeController => 等待sdk返回登录信息");
    const std::string tag = loginPlatform == LoginPlatform::AccountLogin ? SdkLogin::Tag(accountID, pw) : "";
    state.isWaiting = true;
    if (!SdkLogin::Ask(loginPlatform, tag, &OnSdkLogin, [] { Shared().isWaiting = false; })) state.isWaiting = false;
}

void AccountMergeController::ConfirmMerge(bool useCurrentAccount) {
    JsonMessageProcessingController::SendMessage(ConfirmMergeExistAccount2Server{useCurrentAccount});
}
void AccountMergeController::RequsetAreadyBindPlatform() {
    JsonMessageProcessingController::SendMessage(RequsetAreadyBindPlatform2Server());
}
const std::vector<LoginPlatform>& AccountMergeController::GetAreadyBindPlatform() {
    return Shared().areadyBindPlatform;
}
bool AccountMergeController::CheckCanUseStore(LoginPlatform loginType) {
    return loginType != LoginPlatform::Tourist || !IsBound(loginType) || Shared().areadyBindPlatform.size() != 1;
}
bool AccountMergeController::IsWaiting() { return Shared().isWaiting; }

Signal<const std::vector<LoginPlatform>&>& AccountMergeController::OnRequsetAreadyBindPlatformCallBack() {
    return Shared().bound;
}
Signal<const AccountMergeInfo2Client&>& AccountMergeController::OnMergeAccountExist() { return Shared().exists; }
Signal<const ConfirmMergeExistAccount2Client&>& AccountMergeController::OnConfirmMergeExistAccountCallback() {
    return Shared().confirmed;
}
