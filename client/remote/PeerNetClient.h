#pragma once
#include "client/peers/NetworkClientManager.h"
#include "client/remote/ConsoleMessages.h"

namespace VeskRemoteConsole {

/// A developer's tool: finds running games, connects with one and logs in there.
class PeerNetClient {
public:
    /// Games are looked for at this port. At one address of this machine, or at all when none is said.
    static void Init(int port, const std::string& address = "");
    /// Connects with the game at this address. Throws before `Init`, and when the address isn't found.
    static void Start(const std::string& serverAddress);
    static void Update(float seconds);
    static void Stop();

    static void Login(const std::string& key, const std::string& password);
    static void Logout();
    static bool IsLogin();

    /// None before `Init`.
    static NetworkClientManager* NetManager();
    static Signal<const Login2Client&>& OnLogin();
};
}
