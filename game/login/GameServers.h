#pragma once
#include "game/login/SelectServerFlowItem.h"

/// Where a game server listens, by its address or its host's name.
struct IpPort {
    std::string ip;
    int32_t port = 0;
};
DESCRIBE(IpPort, ip, port)

/// The game server that the player is about to enter.
class GameServers {
public:
    static void Choose(const SelectNetworkData& server);
    static const SelectNetworkData& Chosen();
    static IpPort Address() { return {Chosen().m_serverIP, Chosen().m_port}; }

    /// The table DeveloperServers, from which developers choose outside `Release`. The choice outlasts the game.
    static const std::vector<SelectNetworkData>& ForDevelopers();
    static int DeveloperChoice();
    static void ChooseForDevelopers(int index);
};
