#pragma once
#include "client/input/InputManager.h"
#include "client/net/INetworkInterface.h"

/// Something happened to the link to one of the servers.
class InputNetworkConnectStatusEvent : public InputEvent<InputNetworkConnectStatusEvent> {
public:
    NetworkState m_status = NetworkState::ConnectBreak;
    ServerKind m_server = ServerKind::Game;

    void Deserialize(std::string_view text) override;
};
DESCRIBE_MORE(InputNetworkConnectStatusEvent, IInputEventBase, m_status, m_server)

/// A message that is known by the name of its type, which is the event's key.
class InputNetworkMessageEvent : public InputEvent<InputNetworkMessageEvent> {
public:
    std::string m_MessgaeType;
    std::string m_content; // the data as JSON without secrets, where the event is written down
    Value m_data;          // a map

    std::string GetEventKey() const override { return m_MessgaeType; }
    std::string Serialize() const override;
    void Deserialize(std::string_view text) override;
};
DESCRIBE_MORE(InputNetworkMessageEvent, IInputEventBase, m_MessgaeType, m_content)

/// Brings both kinds of events to their listeners, unless a recording plays. The event objects are used again, so a
/// listener that keeps one must copy it.
class InputNetworkEventProxy : public IInputProxyBase {
public:
    static void DispatchStatusEvent(ServerKind server, NetworkState status);
    /// Failures go to the log.
    static void DispatchMessageEvent(std::string type, Value data);
};
