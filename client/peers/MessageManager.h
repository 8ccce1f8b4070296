#pragma once
#include "client/peers/NetData.h"
#include "client/peers/PlayerManager.h"
#include "engine/object/Signal.h"
#include "engine/object/TypeName.h"
#include <map>

namespace PeerNetManager {

/// Base of the messages that a server accepts before a login.
struct INoLoginMsg {};

/// A message that has come.
struct NetMessageHandler {
    const std::string& msgType;
    int64_t connectionId;
    std::string_view message;
    PlayerPtr player; // the tool that has logged in over this connection; none before a login

    template<class T> T GetMessage() const { return NetDataReader(message).Get<T>(); }
};

/// Writes messages as packets, and hands received ones to the handlers of their type. A packet is the name of the
/// message's class and then its fields.
class MessageManager {
public:
    using MessageHandler = Handler<const NetMessageHandler&>;
    explicit MessageManager(bool isServer) : m_isServer(isServer) {}

    template<class T> void RegisterMessage(MessageHandler handler) { Handlers<T>()[Key<T>()].Add(std::move(handler)); }

    template<class T> std::string SerializeMsg(const T& message) const {
        NetDataWriter packet;
        packet.Put(Key<T>());
        packet.Put(message);
        return std::move(packet.Bytes);
    }
    /// Throws for a packet that ends too early.
    void ReadPacket(int64_t connectionId, std::string_view packet) const;

private:
    using HandlerTable = std::map<std::string, Signal<const NetMessageHandler&>>;
    template<class T> HandlerTable& Handlers() {
        return std::is_base_of_v<INoLoginMsg, T> ? m_noLoginHandlers : m_handlers;
    }
    template<class T> static std::string Key() {
        const std::string& name = TypeName<T>();
        return name.substr(name.rfind(':') + 1);
    }

    const bool m_isServer;
    HandlerTable m_handlers, m_noLoginHandlers;
};
}
