#pragma once
#include "game/login/servers/SelectServerFlowItem.h"

/// Where a game server listens, by its address or its host's name.
struct IpPort {
    std::string ip;
    int32_t port = 0;
};
DESCRIBE(IpPort, ip, port)

/// The game server that the player is about to enter.
class GameServers {
public:
    /// Sets the server that was found before the login.
    static void Choose(const SelectNetworkData& server);
    static const SelectNetworkData& Chosen();
    static IpPort Address() { return {Chosen().m_serverIP, Chosen().m_port}; }

    /// The chosen server, then those of the table DeveloperServers. Outside `Release` developers choose among them, and
    /// the choice is stored.
    static const std::vector<SelectNetworkData>& ForDevelopers();
    static int DeveloperChoice();
    static void ChooseForDevelopers(int index);
};
