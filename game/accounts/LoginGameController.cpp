#include "game/accounts/LoginGameController.h"
#include "client/accounts/ResendMessageManager.h"
#include "client/app/ApplicationManager.h"
#include "client/app/GameInfoCollecter.h"
#include "client/data/ConfigManager.h"
#include "client/net/AutoReconnectController.h"
#include "client/net/NetworkManager.h"
#include "client/platform/SDKManager.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/tables/StringPlus.h"
#include "client/ui/common/SystemTipManager.h"
#include "engine/device/Device.h"
#include "engine/device/Launch.h"
#include "engine/object/Clock.h"
#include "game/accounts/SdkLogin.h"
#include "message/proto/common_message_desc.pb.h"

namespace {
/// Seconds that the server gets to answer: at first, and at most. Each time that it was late it gets twice as many.
constexpr float Patience = 10, MostPatience = 80;

struct State {
    bool isInit = false, isLinked = false, isLogin = false;
    bool isClickLogin = false; // the platform has agreed, the account server is still to answer
    bool isLeaving = false;    // the player wants to log out
    LoginPlatform platform = LoginPlatform::AccountLogin;
    float patience = Patience, reSendTimer = 0;
    std::optional<UserLogin2Server> loginMsg; // to be sent again after a lost link
    Signal<const OnLoginInfo&> sdkLogins;
};
State& Shared() { return Service<State>(); }

bool HasLink() {
    const Link* const accounts = NetworkManager::Find(ServerKind::Account);
    return accounts && accounts->IsConnect();
}

void SendLoginMsg() {
    State& state = Shared();
    if (!state.isLinked || !HasLink()) return; // `ReLogin` sends it once there is a link
    state.reSendTimer = state.patience;
    Log::Info("SendLoginMsg -->", state.loginMsg->reloginState ? "True" : "False");
    JsonMessageProcessingController::SendMessage(*state.loginMsg);
}

void ReLogin(ServerKind server) {
    State& state = Shared();
    if (server != ServerKind::Account) return;
    state.isLinked = true;
    if (!state.loginMsg) return;
    state.loginMsg->reloginState = state.isLogin;
    SendLoginMsg();
}

void OnSdkLogin(const OnLoginInfo& info) {
    State& state = Shared();
    state.sdkLogins(info);
    if (!info.isSuccess) return;
    state.isClickLogin = true;
    state.isLogin = false; // it may be another account
    state.platform = info.loginPlatform;
    state.loginMsg = UserLogin2Server::GetLoginMessage(info.loginPlatform, info.accountId, info.password);
    SendLoginMsg();
}

/// A link on which no answer comes is given up; the next one asks again.
void LogonUpdate() {
    State& state = Shared();
    if (state.isLogin || !state.isClickLogin || state.reSendTimer <= 0) return;
    if ((state.reSendTimer -= Clock::Delta()) >= 0) return;
    state.patience = std::min(2 * state.patience, MostPatience);
    NetworkManager::DisConnect();
}

/// Shows the player's data to developers, without the keys.
void Publish(User user) {
    user.typeKey.clear();
    GameDataMonitor::PushData("User", ToValue(user), "玩家数据");
    GameInfoCollecter::AddPlayerInfoValue("IsLogin", true);
    GameInfoCollecter::AddPlayerInfoValue("UserID", user.userID);
    GameInfoCollecter::AddPlayerInfoValue("LoginType", user.loginType);
    GameInfoCollecter::AddPlayerInfoValue("NickName", user.nickName);
    GameInfoCollecter::AddPlayerInfoValue("PlayTime", user.playTime);
    GameInfoCollecter::AddPlayerInfoValue("TotalLoginDays", user.totalLoginDays);
}

/// Tells the player why the login has failed or ended, if it is a reason that he can do something about.
void Explain(int32_t code) {
    if (code == ErrorCodeDefine::Login_WrongAccountOrPassword)
        SystemTipManager::ShowTip(proto::USER_NAME_OR_PASS_ERROR_LANG_TYPE);
    else if (code == ErrorCodeDefine::Login_VerificationFailed)
        SystemTipManager::ShowTip(proto::LOGIN_VALIDATE_ERROR_LANG_TYPE);
    else if (code == ErrorCodeDefine::Login_OtherPlaceLogin)
        SystemTipManager::ShowTip(proto::GM_KICK_LANG_TYPE);
}

void OnUserLoginEvent(const UserLogin2Client& e) {
    State& state = Shared();
    state.patience = Patience;
    const bool wasLogin = std::exchange(state.isLogin, e.code == ErrorCodeDefine::Success);
    if (state.isLogin) {
        Publish(e.user);
        SDKManager::UserID() = e.user.userID;
    } else if (wasLogin || state.isClickLogin) { // else he has been told already: each new link asks again
        Explain(e.code);
    }
    if (e.reloginState) return;
    state.isClickLogin = false;
    if (e.code != ErrorCodeDefine::Success) return Log::Error("Login error code:", e.code);
    ResendMessageManager::SetResending(true);
    if (state.loginMsg && !e.user.typeKey.empty()) state.loginMsg->typeKey = e.user.typeKey;
    SDKManager::LogLogin(e.user.userID);
}

void OnUserLogoutEvent() {
    State& state = Shared();
    if (!std::exchange(state.isLeaving, false))
        SystemTipManager::ShowTip(proto::LOCAL_LOGIN_COOKIE_AUTH_FAIL_LANG_TYPE);
    state.isLogin = state.isClickLogin = false;
    state.loginMsg.reset();
    ResendMessageManager::SetResending(false);
    SDKManager::LoginOut(std::string(EnumName(state.platform)));
    GameInfoCollecter::AddPlayerInfoValue("IsLogin", false);
}

std::vector<LoginConfigData> Offered() {
    std::vector<LoginConfigData> datas;
    const std::string names = SDKManager::GetProperties("LoginPlatform", "");
    if (names.empty()) {
        for (const auto& row : DataGenerateManager<LoginConfigData>::GetAllDataList())
            if (row->m_UseItem ||
                std::ranges::find(row->m_SupportPlatform, Device::Facts().platform) != row->m_SupportPlatform.end())
                datas.push_back(*row);
        return datas;
    }
    for (const auto& part : StringPlus::SplitDelimiter('|', names)) {
        if (const std::string name(part); DataGenerateManager<LoginConfigData>::GetExistKey(name))
            datas.push_back(*DataGenerateManager<LoginConfigData>::GetData(name));
        else
            Log::Error("获取登录配置失败：", name);
    }
    return datas;
}

/// Where the account server listens; none when neither an option nor the list of addresses has it.
std::optional<Value> Address() {
    const std::string address = Launch::Option("accounts").value_or(URLManager::GetURL("AccountServer").value_or(""));
    const size_t colon = address.rfind(':');
    if (colon == address.npos) return std::nullopt;
    return Value::Map{{"ip", address.substr(0, colon)},
                      {"port", ParseNumber<int>(address.substr(colon + 1)).value_or(0)}};
}

const ScriptFunctions s_functions{"LoginGameController", {{"Address", Address}, {"Digest", SdkLogin::Digest}}};
}

void LoginGameController::Init() {
    if (std::exchange(Shared().isInit, true)) return;
    Shared().isLinked = HasLink();
    GlobalEvent::AddTypeEvent<UserLogin2Client>(&OnUserLoginEvent);
    GlobalEvent::AddTypeEvent<UserLogout2Client>(&OnUserLogoutEvent);
    ResendMessageManager::Init();
    AutoReconnectController::StartReconnect().Add([](ServerKind server) {
        if (server == ServerKind::Account) Shared().isLinked = false;
    });
    AutoReconnectController::EndReconnect().Add(&ReLogin);
    AutoReconnectController::Init();
    ApplicationManager::s_OnApplicationUpdate.Add(&LogonUpdate);
}

std::optional<std::vector<LoginConfigData>> LoginGameController::CheckAutoLoginOrGetLoginPlatforms() {
    std::vector<LoginConfigData> datas = Offered();
    const std::string isDirect = SDKManager::GetProperties("DirectlyLogin", "false");
    if (datas.empty() || (isDirect != "true" && isDirect != "True")) return datas;
    Login(datas.front().Platform(), "", "", datas.front().m_CustomInfo);
    return std::nullopt;
}

void LoginGameController::Login(LoginPlatform loginPlatform, const std::string& accountID, const std::string& pw,
                                const std::string& custom) {
    SdkLogin::Ask(loginPlatform, SdkLogin::Tag(accountID, pw) + "|" + custom, &OnSdkLogin);
}

void LoginGameController::Logout() {
    Shared().isLeaving = true;
    JsonMessageProcessingController::SendMessage(UserLogout2Server());
}
bool LoginGameController::IsLogin() { return Shared().isLogin; }
Signal<const OnLoginInfo&>& LoginGameController::OnSDKLoginCallBack() { return Shared().sdkLogins; }
