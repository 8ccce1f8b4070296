#include "client/accounts/JsonMessageProcessingController.h"
#include "client/accounts/JsonNetworkService.h"
#include "client/net/InputNetworkEvents.h"
#include "client/net/NetworkManager.h"
#include "client/values/Secrets.h"

namespace {
struct State {
    bool isListening = false;
};

void MessageReceiveCallBack(const InputNetworkMessageEvent& message) {
    if (message.m_MessgaeType == "HB") return;
    if (Log::IsEnabled()) Log::Info("MessageReceiveCallBack;", MaskSecrets(message.Serialize()));
    const std::unique_ptr<MessageClassInterface> answer = JsonMessageProcessingController::ReadAnswer(message);
    if (!answer) return;
    answer->DispatchMessage();
    if (const auto* withCode = dynamic_cast<const CodeMessageBase*>(answer.get()))
        GlobalEvent::DispatchEvent(JsonMessageProcessingController::ErrorCodeMessage, {withCode});
}
}

void JsonMessageProcessingController::Init() {
    if (!std::exchange(Service<State>().isListening, true))
        InputManager::AddAllEventListener<InputNetworkMessageEvent>(&MessageReceiveCallBack);
}

void JsonMessageProcessingController::ConnectToServer(int port, const std::string& ip) {
    Link& accounts = NetworkManager::Init<JsonNetworkService>();
    accounts.SetServer(ip, port);
    accounts.Connect();
}

void JsonMessageProcessingController::SendMessage(const std::string& mt, const std::string& content) {
    Log::Info("SendMessage : MT:", mt, " msg :", MaskSecrets(content));
    NetworkManager::SendMessage(mt, Value::Map{{"Content", content}});
}

std::unique_ptr<MessageClassInterface> JsonMessageProcessingController::ReadAnswer(
    const InputNetworkMessageEvent& message) {
    if (!Registry<MessageClassInterface>::Has(message.m_MessgaeType)) {
        Log::Error("No MessgaeType :", message.m_MessgaeType);
        return nullptr;
    }
    std::unique_ptr<MessageClassInterface> answer = Registry<MessageClassInterface>::Create(message.m_MessgaeType);
    std::string content;
    Read(message.m_data["Content"], content);
    answer->ReadFrom(WithoutNone(ParseJson(content)));
    return answer;
}
