#include "client/net/InputNetworkEvents.h"
#include "client/values/Secrets.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

namespace {
const bool s_known =
    (InputManager::AddClass<InputNetworkConnectStatusEvent>(), InputManager::AddClass<InputNetworkMessageEvent>());

template<class Event, size_t Count> struct Pool {
    std::array<Event, Count> events;
    size_t next = 0;
    Event& Take() {
        Event& event = events[std::exchange(next, (next + 1) % Count)];
        event.Reset();
        return event;
    }
};
struct Pools {
    Pool<InputNetworkConnectStatusEvent, 2> statuses;
    Pool<InputNetworkMessageEvent, 5> messages;
};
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
    InputNetworkConnectStatusEvent& inputEvent = Service<Pools>().statuses.Take();
    inputEvent.m_status = status;
    inputEvent.m_server = server;
    InputManager::Dispatch(inputEvent);
}

void InputNetworkEventProxy::DispatchMessageEvent(std::string type, Value data) {
    if (!IsActive()) return;
    InputNetworkMessageEvent& inputEvent = Service<Pools>().messages.Take();
    inputEvent.m_MessgaeType = std::move(type);
    inputEvent.m_data = std::move(data);
    try {
        InputManager::Dispatch(inputEvent);
    } catch (const std::exception& failure) {
        Log::Error("Message Error: MessageType is ->", inputEvent.m_MessgaeType, "<- MessageContent is ->",
                   MaskSecrets(WriteJson(inputEvent.m_data, {.most = Log::LongestText})), "<-\n", failure.what());
    }
}
