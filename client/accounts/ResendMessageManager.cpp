#include "client/accounts/ResendMessageManager.h"
#include "client/accounts/AccountMessages.h"
#include "client/app/ApplicationManager.h"
#include "client/files/RecordManager.h"
#include "client/net/InputNetworkEvents.h"
#include "engine/object/Clock.h"

using ResendMessage = ResendMessageManager::ResendMessage;

namespace {
constexpr const char* ResendMsgFile = "ResendMsgFile";
constexpr const char* NobodysKey = "0"; // requests that were kept before anybody had logged in
constexpr float ResendTime = 2;

struct State {
    std::vector<ResendMessage> msgs;
    std::string userID;
    bool startResend = false;
    float tempResendTime = 0;
};
State& Shared() { return Service<State>(); }

void SaveRecord() {
    const State& state = Shared();
    if (state.userID.empty()) return;
    RecordManager::SaveRecord(ResendMsgFile, state.userID, JsonUtils::ToJson(state.msgs));
    Log::Info("保持重发记录:", state.msgs.size());
}

void LoadRecord() {
    std::vector<ResendMessage>& msgs = Shared().msgs;
    for (const std::string& key : {Shared().userID, std::string(NobodysKey)}) {
        const std::string saved = RecordManager::GetStringRecord(ResendMsgFile, key, "");
        if (saved.empty()) continue;
        for (ResendMessage& message :
             JsonUtils::FromJson<std::vector<ResendMessage>>(saved).value_or(std::vector<ResendMessage>()))
            if (std::ranges::find(msgs, message.content, &ResendMessage::content) == msgs.end())
                msgs.push_back(std::move(message));
    }
    RecordManager::SaveRecord(ResendMsgFile, NobodysKey, "");
    Log::Info("加载重发记录：", msgs.size());
    if (!msgs.empty()) SaveRecord(); // else he leaves no trace: a server may name any number of players
}

void OnUserLogin(const UserLogin2Client& answer) {
    if (answer.code != ErrorCodeDefine::Success) return;
    State& state = Shared();
    // Another player's requests stay stored under that player's name. Requests from before any login belong to this
    // player.
    if (!state.userID.empty() && state.userID != answer.user.userID) state.msgs.clear();
    state.userID = answer.user.userID;
    LoadRecord();
}

void Update() {
    State& state = Shared();
    if (state.msgs.empty() || !state.startResend) return;
    if (state.tempResendTime > 0) {
        state.tempResendTime -= Clock::Delta();
        return;
    }
    state.tempResendTime = ResendTime;
    for (const ResendMessage& message : std::vector(state.msgs))
        if (!message.noSend) JsonMessageProcessingController::SendMessage(message.mt, message.content);
}

void MessageReceiveCallBack(const InputNetworkMessageEvent& message) {
    std::vector<ResendMessage>& msgs = Shared().msgs;
    const auto found = std::ranges::find(msgs, message.m_MessgaeType, &ResendMessage::removeMT);
    if (found == msgs.end()) return;
    const ResendMessageManager::Answered callBack = std::move(found->callBack);
    Log::Info("移除重发：", message.m_MessgaeType);
    msgs.erase(found);
    SaveRecord();
    if (callBack) callBack(JsonMessageProcessingController::ReadAnswer(message).get());
}
}

void ResendMessageManager::Init() {
    ApplicationManager::s_OnApplicationUpdate.Add(&Update);
    InputManager::AddAllEventListener<InputNetworkMessageEvent>(&MessageReceiveCallBack);
    GlobalEvent::AddTypeEvent<UserLogin2Client>(&OnUserLogin);
}

void ResendMessageManager::SetResending(bool isOn) { Shared().startResend = isOn; }

void ResendMessageManager::Add(ResendMessage message) {
    std::vector<ResendMessage>& msgs = Shared().msgs;
    const auto same = std::ranges::find(msgs, message.content, &ResendMessage::content);
    if (same == msgs.end()) {
        msgs.push_back(std::move(message));
    } else {
        message.mt = same->mt;
        *same = std::move(message);
    }
    SaveRecord();
}
