#include "client/net/InputNetworkEvents.h"

namespace {
const bool s_known =
    (InputManager::AddClass<InputNetworkConnectStatusEvent>(), InputManager::AddClass<InputNetworkMessageEvent>());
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
