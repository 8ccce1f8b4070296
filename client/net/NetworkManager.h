#pragma once
#include "client/net/Link.h"
#include "engine/object/Handler.h"

namespace google::protobuf {
class Message;
}

/// The links to the game server and to the account server. What they bring is handed on once a frame, on the main
/// thread: of each link typed messages first, then game messages, then what happened to the connection.
class NetworkManager {
public:
    /// Sets up the link to the server that the codec speaks with, in place of an earlier one.
    static Link& Init(std::unique_ptr<INetworkInterface> codec, MakeSocket makeSocket = &Link::MakeUsualSocket);
    template<class Codec> static Link& Init() { return Init(std::make_unique<Codec>()); }
    /// By the names of their classes; throws for an unknown one.
    static Link& Init(const std::string& networkInterfaceName, const std::string& socketName = "SocketService");
    /// None before that.
    static Link* Find(ServerKind server);

    /// To the game server, under the id that the message's class has. An order that is still due isn't sent again: what
    /// that is, and what becomes of it, stands in `Requests`.
    ///
    ///     CGShopInfoBuf ask;
    ///     ask.set_shoptype(1);
    ///     NetworkManager::Send(ask);
    static void Send(const google::protobuf::Message& message);
    /// Under any id, and without the check for orders that are still due: for scripts.
    static void Send(int messageId, const google::protobuf::Message& message);
    static void Send(int messageId, const std::string& content);
    /// Whether the game server can be reached.
    static bool IsConnect();

    /// A message known by the name of its type: to the account server, or to the game server while there is no link to
    /// the other. False, with an error in the log, when it can't go out.
    static bool SendMessage(const std::string& type, const Value& data);
    /// The type stands in the data, as "MT".
    static void SendMessage(const Value& data);

    /// Lets the server be asked every so many milliseconds, in a typed message, whether it is still there.
    static void InitHeartBeat(float spaceTime);

    /// Ends the connection that typed messages take.
    static void DisConnect();
    /// Ends both links.
    static void Dispose();

    /// Scripts hear of each game message first.
    static void SetScriptHook(Handler<const ProtobufMessage&> hook);
};
