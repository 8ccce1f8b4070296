#pragma once

namespace google::protobuf {
class Message;
}

/// The way to the servers.
class NetworkManager {
public:
    /// To the game server, under the id that the message's class has:
    ///
    ///     CGShopInfoBuf ask;
    ///     ask.set_shoptype(1);
    ///     NetworkManager::Send(ask);
    static void Send(const google::protobuf::Message& message);

    static void DisConnect();
    static void Dispose();
};
