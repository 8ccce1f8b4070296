#pragma once
#include "client/net/NetworkMessages.h"

/// The server at the other end: one of the game's two, or any other over a separate link.
enum class ServerKind { Game, Account, Other };
DESCRIBE_ENUM(ServerKind, Game, Account, Other)

/// What the bytes on a link mean.
class INetworkInterface {
public:
    virtual ~INetworkInterface() = default;
    /// The server that uses this format.
    virtual ServerKind Server() const { return ServerKind::Game; }

    /// A new connection is about to begin: nothing that came over the last one counts any more.
    virtual void Connect() {}
    /// Takes the next bytes, adds the messages that are whole now, and keeps the rest. It runs on the link's own
    /// thread, beside everything else here. A message that can't be read costs itself and a line in the log; false says
    /// that the whole stream is lost, and ends the connection.
    virtual bool SpiltMessage(std::string_view bytes, NetworkNews& news) = 0;

    /// The bytes of a message that is known by the name of its type. Throws for one that can't be written.
    virtual std::string PackMessage(const std::string& type, const Value& data) const = 0;
};
