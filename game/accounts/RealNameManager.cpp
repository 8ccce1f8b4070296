#include "game/accounts/RealNameManager.h"
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/app/ApplicationManager.h"
#include "client/platform/SDKManager.h"
#include "engine/object/Clock.h"

namespace {
constexpr float c_onlineTimer = 60;

struct State {
    bool openRealName = false, isAdult = false;
    RealNameStatus realNameStatus = RealNameStatus::NotNeed;
    float onlineTimer = c_onlineTimer;
};
State& Shared() { return Service<State>(); }

bool IsVerifiedAdult() { return Shared().realNameStatus == RealNameStatus::IsRealName && Shared().isAdult; }

void Refresh() {
    const RealNameStatus status = SDKManager::GetRealNameType();
    // A phone can't be asked. What it has told by itself holds until the logout.
    if (status == RealNameStatus::NotNeed && Shared().realNameStatus != status) return;
    Shared().realNameStatus = status;
    Shared().isAdult = SDKManager::IsAdult();
}

void AskServerOnlineTime() {
    if (!IsVerifiedAdult()) Refresh();
    JsonMessageProcessingController::SendMessage(
        RequestRealNameState2Server{Shared().realNameStatus, Shared().isAdult});
}

void Answer(int32_t payAmount, PayLimitType type) {
    Log::Info("OnCheckPayLimit====payLimitType==", EnumName(type));
    GlobalEvent::DispatchTypeEvent(CheckPayLimitResultEvent{payAmount, type});
}

void OnUpdate() {
    State& state = Shared();
    if (state.realNameStatus == RealNameStatus::NotNeed || IsVerifiedAdult()) return;
    if ((state.onlineTimer -= Clock::Delta()) >= 0) return;
    state.onlineTimer = c_onlineTimer;
    AskServerOnlineTime();
}

void OnLogin(const UserLogin2Client& answer) {
    if (answer.code != ErrorCodeDefine::Success || answer.reloginState) return;
    SDKManager::RealNameLogin(answer.user.userID);
    Refresh();
    AskServerOnlineTime();
}

void OnLogout() {
    SDKManager::RealNameLogout();
    Shared().realNameStatus = RealNameStatus::NotNeed;
}
}

RealNameLimitEvent::RealNameLimitEvent(const RealNameData& data) : realNameData(data) {
    if (data.canPlay) return;
    if (data.realNameStatus == RealNameStatus::NotRealName) {
        realNameLimitType = RealNameLimitType::NoRealNameMaxTimeLimit;
        describ = "根据相关法律法规，未实名的玩家每天只能体验1个小时哦，请前往实名认证吧";
    } else if (data.isAdult) {
        Log::Error("GetLimitResult error： adult:True");
    } else if (data.isNight) {
        realNameLimitType = RealNameLimitType::ChildNightLimit;
        describ = "晚上10点过了就要休息咯，请明天早上8点之后再来吧";
    } else {
        realNameLimitType = RealNameLimitType::ChildTimeLimit;
        describ = "您今天的游玩时间已经超过了1.5小时哦（节假日3小时），请明天再来吧";
    }
}

void RealNameManager::Init() {
    Shared().openRealName = SDKManager::GetProperties("OpenRealName", "false") == "true";
    if (!IsOpenRealName()) return;
    ApplicationManager::s_OnApplicationUpdate.Add(&OnUpdate);
    SDKManager::RealNameCallBack().Add([](const RealNameData& data) {
        Shared().realNameStatus = data.realNameStatus;
        Shared().isAdult = data.isAdult;
    });
    SDKManager::PayLimitCallBack().Add([](bool isLimit, int payAmount) {
        Answer(payAmount, isLimit ? PayLimitType::ChildLimit : PayLimitType::None);
    });
    SDKManager::RealNameLogoutCallBack().Add([] { JsonMessageProcessingController::SendMessage(UserLogout2Server()); });
    GlobalEvent::AddTypeEvent<UserLogin2Client>(&OnLogin);
    GlobalEvent::AddTypeEvent<UserLogout2Client>(&OnLogout);
    GlobalEvent::AddTypeEvent<RequestRealNameState2Client>([](const RequestRealNameState2Client& answer) {
        GlobalEvent::DispatchTypeEvent(
            RealNameLimitEvent({answer.canPlay, answer.realNameStatus, answer.adult, answer.onlineTime, answer.night}));
    });
}

void RealNameManager::CheckPayLimit(int32_t payAmount) {
    if (IsOpenRealName() && Shared().realNameStatus == RealNameStatus::IsRealName && !Shared().isAdult)
        return SDKManager::CheckPayLimit(payAmount);
    const bool isUnknown = IsOpenRealName() && Shared().realNameStatus == RealNameStatus::NotRealName;
    if (isUnknown) StartRealNameAttestation();
    Answer(payAmount, isUnknown ? PayLimitType::NoRealName : PayLimitType::None);
}

void RealNameManager::StartRealNameAttestation() {
    if (GetRealNameStatus() != RealNameStatus::NotRealName) return;
    SDKManager::StartRealNameAttestation();
    Refresh();
    AskServerOnlineTime();
}

bool RealNameManager::IsOpenRealName() { return Shared().openRealName; }
bool RealNameManager::IsAdult() { return Shared().isAdult; }
RealNameStatus RealNameManager::GetRealNameStatus() {
    return IsOpenRealName() ? Shared().realNameStatus : RealNameStatus::NotNeed;
}
