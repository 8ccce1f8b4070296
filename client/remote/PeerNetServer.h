#pragma once
#include "client/remote/ServiceManager.h"

namespace VeskRemoteConsole {

/// The one server for developers' tools in this program.
class PeerNetServer {
public:
    /// In place of an earlier one. It answers tools that look for it with the name, a text in JSON. At one address of
    /// this machine, or at all when none is said.
    static void SetNetworkServerManager(const std::string& discoveryName, int port, const std::string& address = "");
    /// Throws when there is none, and when the port is taken.
    static void Start();
    static void Update(float seconds);
    static void Stop();

    /// None before the server is set up.
    static NetworkServerManager* NetManager();
    static ServiceManager& Services();
};
}
