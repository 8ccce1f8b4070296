#include "game/accounts/SdkLogin.h"
#include "client/platform/SDKManager.h"
#include "client/tables/StringPlus.h"
#include "client/toolbox/files/MD5Utils.h"

namespace {
struct State {
    bool isListening = false;
    int lastAsk = 0;
    CallBack<const OnLoginInfo&> answered;
    CallBack<> replaced;
};

void Hear(const OnLoginInfo& info) {
    State& state = Service<State>();
    state.replaced = nullptr;
    std::exchange(state.answered, nullptr)(info);
}
}

bool SdkLogin::Ask(LoginPlatform loginPlatform, const std::string& tag, CallBack<const OnLoginInfo&> answered,
                   CallBack<> replaced) {
    State& state = Service<State>();
    if (!std::exchange(state.isListening, true)) SDKManager::LoginCallBack().Add(&Hear);
    std::exchange(state.replaced, nullptr)();
    state.answered = std::move(answered);
    state.replaced = std::move(replaced);
    const int ask = ++state.lastAsk;
    if (SDKManager::LoginByPlatform(loginPlatform, tag)) return true;
    if (ask == state.lastAsk) state.answered = state.replaced = nullptr;
    return false;
}

std::string SdkLogin::Tag(const std::string& accountID, const std::string& pw) {
    if (accountID.find('|') != accountID.npos) throw std::runtime_error("an account's name has no '|'");
    return Str(StringPlus::Trim(accountID), "|", Digest(pw));
}
std::string SdkLogin::Digest(const std::string& pw) { return MD5Utils::GetObjectMD5(StringPlus::Trim(pw)); }
