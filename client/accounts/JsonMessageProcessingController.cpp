#include "client/accounts/JsonMessageProcessingController.h"
#include "client/accounts/AccountMessages.h"
#include "client/accounts/JsonNetworkService.h"
#include "client/net/InputNetworkEvents.h"
#include "client/net/NetworkManager.h"
#include "client/time/DelayManager.h"
#include "client/values/Secrets.h"

namespace {
struct Awaited {
    std::string answer;
    Value asked;
};
struct State {
    bool isListening = false;
    std::vector<Awaited> awaited;
};

void Tell(const MessageClassInterface& answer) {
    answer.DispatchMessage();
    if (const auto* withCode = dynamic_cast<const CodeMessageBase*>(&answer)) {
        GlobalEvent::DispatchTypeEvent(*withCode);
        GlobalEvent::DispatchEvent(JsonMessageProcessingController::ErrorCodeMessage, {withCode});
    }
}

void MessageReceiveCallBack(const InputNetworkMessageEvent& message) {
    if (message.m_MessgaeType == "HB") return;
    Log::Info("MessageReceiveCallBack;", MaskSecrets(WriteJson(message.m_data, {.most = Log::LongestText})));
    std::vector<Awaited>& awaited = Service<State>().awaited;
    const auto found = std::ranges::find(awaited, message.m_MessgaeType, &Awaited::answer);
    if (found != awaited.end()) awaited.erase(found);
    if (const auto answer = JsonMessageProcessingController::ReadAnswer(message)) Tell(*answer);
}

/// In the server's place.
void Refuse(const Awaited& awaited) {
    Value content = awaited.asked;
    content.Set("code", int32_t{ErrorCodeDefine::Unreachable});
    content.Set("e", "The account server can't be reached");
    const std::unique_ptr<MessageClassInterface> answer = Registry<MessageClassInterface>::Create(awaited.answer);
    answer->ReadFrom(content);
    Tell(*answer);
}

/// What was asked over a link that has ended gets no answer over the next one.
void RefuseAll() {
    for (const Awaited& awaited : std::exchange(Service<State>().awaited, {}))
        Guard(awaited.answer, [&] { Refuse(awaited); });
}

void OnStatus(const InputNetworkConnectStatusEvent& news) {
    if (news.m_server != ServerKind::Account) return;
    if (news.m_status == NetworkState::ConnectBreak || news.m_status == NetworkState::FaildToConnect) RefuseAll();
}
}

void JsonMessageProcessingController::Init() {
    if (std::exchange(Service<State>().isListening, true)) return;
    InputManager::AddAllEventListener<InputNetworkMessageEvent>(&MessageReceiveCallBack);
    InputManager::AddAllEventListener<InputNetworkConnectStatusEvent>(&OnStatus);
}

void JsonMessageProcessingController::ConnectToServer(int port, const std::string& ip) {
    Link& accounts = NetworkManager::Init<JsonNetworkService>();
    RefuseAll(); // the earlier link says nothing of its end
    accounts.SetServer(ip, port);
    accounts.Connect();
}

bool JsonMessageProcessingController::SendMessage(const std::string& mt, const std::string& content) {
    Log::Info("SendMessage : MT:", mt, " msg :", MaskSecrets(content));
    return NetworkManager::SendMessage(mt, Value::Map{{"Content", content}});
}

void JsonMessageProcessingController::Await(const std::string& answer, Value asked, bool isSent) {
    Awaited awaited{answer, std::move(asked)};
    if (isSent) return Service<State>().awaited.push_back(std::move(awaited));
    // Not inside the call: the caller may first have to store what it has asked.
    DelayManager::Call(UnscaledSeconds(0.01f), [awaited = std::move(awaited)] { Refuse(awaited); });
}

std::unique_ptr<MessageClassInterface> JsonMessageProcessingController::ReadAnswer(
    const InputNetworkMessageEvent& message) {
    if (!Registry<MessageClassInterface>::Has(message.m_MessgaeType)) {
        Log::Error("No MessgaeType :", message.m_MessgaeType);
        return nullptr;
    }
    std::unique_ptr<MessageClassInterface> answer = Registry<MessageClassInterface>::Create(message.m_MessgaeType);
    answer->ReadFrom(WithoutNone(ParseJson(ReadAs<std::string>(message.m_data["Content"]))));
    return answer;
}
