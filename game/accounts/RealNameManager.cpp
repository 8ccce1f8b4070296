#include "game/accounts/RealNameManager.h"
#include "client/accounts/JsonMessageProcessingController.h"
#include "client/app/ApplicationManager.h"
#include "client/platform/SDKManager.h"
#include "client/tables/StringPlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/CommonUtil.h"
#include "engine/object/Clock.h"

namespace {
constexpr float c_onlineTimer = 60;

struct State {
    bool openRealName = false, isAdult = false;
    RealNameStatus realNameStatus = RealNameStatus::NotNeed;
    float onlineTimer = c_onlineTimer;
    std::string userID; // whom the status is about
};
State& Shared() { return Service<State>(); }

void SetStatus(RealNameStatus status) {
    if (std::exchange(Shared().realNameStatus, status) != status) Log::Info("Set RealNameStatus:", EnumName(status));
}

bool IsVerifiedAdult() { return Shared().realNameStatus == RealNameStatus::IsRealName && Shared().isAdult; }

void Refresh() {
    const RealNameStatus status = SDKManager::GetRealNameType();
    Log::Info("GetRealNameStatusFromSDK :openRealName ", StringPlus::StringByT(Shared().openRealName),
              " realNameStatus:", EnumName(status));
    // A phone can't be asked. What it has told by itself holds until the logout.
    if (status == RealNameStatus::NotNeed && Shared().realNameStatus != status) return;
    SetStatus(status);
    Shared().isAdult = SDKManager::IsAdult();
}

void AskServerOnlineTime() {
    if (!IsVerifiedAdult()) Refresh();
    Log::Warning("AskServerOnlineTime", EnumName(Shared().realNameStatus), StringPlus::StringByT(Shared().isAdult));
    JsonMessageProcessingController::SendMessage(
        RequestRealNameState2Server{Shared().realNameStatus, Shared().isAdult});
}

void Answer(int32_t payAmount, PayLimitType type) {
    GlobalEvent::DispatchTypeEvent(CheckPayLimitResultEvent{payAmount, type});
}

void OnUpdate() {
    State& state = Shared();
    if (state.realNameStatus == RealNameStatus::NotNeed || IsVerifiedAdult()) return;
    if ((state.onlineTimer -= Clock::Delta()) >= 0) return;
    state.onlineTimer = c_onlineTimer;
    AskServerOnlineTime();
}

/// In the player's language.
void Warn(const RealNameLimitEvent& limit) {
    constexpr int Texts[] = {0, 20276, 20277, 20278};
    if (const int text = Texts[static_cast<int>(limit.realNameLimitType)])
        CommonUtil::ShowTip(LanguageManage::GetLang(text));
}

void OnLogin(const UserLogin2Client& answer) {
    Log::Info("RealNameManager OnLoginEvent", answer.code, StringPlus::StringByT(answer.reloginState));
    if (answer.code != ErrorCodeDefine::Success || answer.reloginState) return;
    if (std::exchange(Shared().userID, answer.user.userID) != answer.user.userID) {
        SetStatus(RealNameStatus::NotNeed);
        Shared().isAdult = false;
    }
    SDKManager::RealNameLogin(answer.user.userID);
    Refresh();
    AskServerOnlineTime();
}

void OnLogout() {
    SDKManager::RealNameLogout();
    SetStatus(RealNameStatus::NotNeed);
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
    Log::Info("openRealName", StringPlus::StringByT(IsOpenRealName()));
    if (!IsOpenRealName()) return;
    ApplicationManager::s_OnApplicationUpdate.Add(&OnUpdate);
    SDKManager::RealNameCallBack().Add([](const RealNameData& data) {
        Log::Info("OnRealNameCallBack", EnumName(data.realNameStatus),
                  " isAdult:", StringPlus::StringByT(data.isAdult));
        SetStatus(data.realNameStatus);
        Shared().isAdult = data.isAdult;
    });
    SDKManager::PayLimitCallBack().Add([](bool isLimit, int payAmount) {
        const PayLimitType type = isLimit ? PayLimitType::ChildLimit : PayLimitType::None;
        Log::Info("OnPayLimitCallBack from SDK:", EnumName(type));
        Answer(payAmount, type);
    });
    SDKManager::RealNameLogoutCallBack().Add([] {
        Log::Info("========RealNameManager OnNeedLogout");
        JsonMessageProcessingController::SendMessage(UserLogout2Server()); // not the player's own wish
    });
    GlobalEvent::AddTypeEvent<UserLogin2Client>(&OnLogin);
    GlobalEvent::AddTypeEvent<UserLogout2Client>(&OnLogout);
    GlobalEvent::AddTypeEvent<RealNameLimitEvent>(&Warn);
    GlobalEvent::AddTypeEvent<RequestRealNameState2Client>([](const RequestRealNameState2Client& answer) {
        GlobalEvent::DispatchTypeEvent(
            RealNameLimitEvent({answer.canPlay, answer.realNameStatus, answer.adult, answer.onlineTime, answer.night}));
    });
}

void RealNameManager::CheckPayLimit(int32_t payAmount) {
    Log::Warning("OnCheckPayLimit====openRealName==", StringPlus::StringByT(IsOpenRealName()));
    if (GetRealNameStatus() == RealNameStatus::IsRealName && !Shared().isAdult) {
        SDKManager::CheckPayLimit(payAmount);
        return Log::Warning("CheckPayLimitBySDK");
    }
    const bool isUnknown = GetRealNameStatus() == RealNameStatus::NotRealName;
    if (isUnknown) StartRealNameAttestation();
    const PayLimitType type = isUnknown ? PayLimitType::NoRealName : PayLimitType::None;
    Log::Warning("OnCheckPayLimit====payLimitType==", EnumName(type));
    Answer(payAmount, type);
}

void RealNameManager::StartRealNameAttestation() {
    if (GetRealNameStatus() != RealNameStatus::NotRealName)
        return Log::Warning("StartRealNameVerify useless: openRealName is", StringPlus::StringByT(IsOpenRealName()),
                            " realNameStatus is ", EnumName(Shared().realNameStatus));
    SDKManager::StartRealNameAttestation();
    Refresh();
    AskServerOnlineTime();
}

bool RealNameManager::IsOpenRealName() { return Shared().openRealName; }
bool RealNameManager::IsAdult() { return Shared().isAdult; }
RealNameStatus RealNameManager::GetRealNameStatus() {
    return IsOpenRealName() ? Shared().realNameStatus : RealNameStatus::NotNeed;
}
