#include "client/net/InputNetworkEvents.h"
#include "client/values/Secrets.h"

namespace {
const bool s_known =
    (InputManager::AddClass<InputNetworkConnectStatusEvent>(), InputManager::AddClass<InputNetworkMessageEvent>());
}

void InputNetworkConnectStatusEvent::Deserialize(std::string_view text) {
    InputEvent::Deserialize(text);
    if (EnumName(m_status).empty() || EnumName(m_server).empty()) throw std::runtime_error("there is no such link");
}

std::string InputNetworkMessageEvent::Serialize() const {
    InputNetworkMessageEvent written = *this;
    if (written.m_content.empty()) written.m_content = WriteJson(MaskSecrets(m_data));
    return written.InputEvent::Serialize();
}

void InputNetworkMessageEvent::Deserialize(std::string_view text) {
    InputEvent::Deserialize(text);
    m_data = m_content.empty() ? Value(Value::Map()) : ParseJson(m_content);
}

void InputNetworkEventProxy::DispatchStatusEvent(ServerKind server, NetworkState status) {
    if (!IsActive()) return;
    InputNetworkConnectStatusEvent inputEvent;
    inputEvent.Reset();
    inputEvent.m_status = status;
    inputEvent.m_server = server;
    InputManager::Dispatch(inputEvent);
}

void InputNetworkEventProxy::DispatchMessageEvent(const std::string& type, const Value& data) {
    if (!IsActive()) return;
    InputNetworkMessageEvent inputEvent;
    inputEvent.Reset();
    inputEvent.m_MessgaeType = type;
    inputEvent.m_data = data;
    InputManager::Dispatch(inputEvent);
}
