#pragma once
#include "client/net/Link.h"

namespace google::protobuf {
class Message;
}

/// What the game makes of its talk with the game server. Without one, every message goes out and nobody hears any.
struct GameTalk {
    /// Whether the message may go out.
    bool (*letOut)(int messageId, const std::string& content) = [](int, const std::string&) { return true; };
    void (*hear)(const ProtobufMessage& message) = [](const ProtobufMessage&) {};
    /// The link has ended: what went over it gets no answer any more.
    void (*loseLink)() = [] {};
    /// Every frame, once all that has come was heard.
    void (*step)(float seconds) = [](float) {};
};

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

    /// To the game server, under the id that the message's class has. Not all messages go out: see `Requests`.
    ///
    ///     CGShopInfoBuf ask;
    ///     ask.set_shoptype(1);
    ///     NetworkManager::Send(ask);
    static void Send(const google::protobuf::Message& message);
    /// Under any id.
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

    /// Known before the game starts; the answer means nothing.
    static bool SetTalk(const GameTalk& talk);
};
