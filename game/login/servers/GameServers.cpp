#include "game/login/servers/GameServers.h"
#include "client/assets/ResourceManager.h"
#include "client/data/DataTableExtend.h"
#include "client/messaging/GameNetCommand.h"
#include "client/scripts/ScriptFunctions.h"
#include "engine/device/Preferences.h"

namespace {
constexpr std::string_view DeveloperServer = "选择服务器";

struct State {
    SelectNetworkData chosen;
    std::vector<SelectNetworkData> forDevelopers;
};

/// The developers' first one, whatever has been chosen.
void ConnectToServer() {
    const SelectNetworkData& first = GameServers::ForDevelopers().at(1);
    GameNetCommand::ConnectToServerNew(first.m_port, first.m_serverIP);
}
const ScriptFunctions s_functions{"GameNetCommand", {{"ConnectToServer", ConnectToServer}}};
}

void GameServers::Choose(const SelectNetworkData& server) {
    Service<State>().chosen = server;
    Service<State>().forDevelopers.clear();
}
const SelectNetworkData& GameServers::Chosen() { return Service<State>().chosen; }

const std::vector<SelectNetworkData>& GameServers::ForDevelopers() {
    auto& servers = Service<State>().forDevelopers;
    if (servers.empty()) {
        servers = DataTableExtend::GetTableDatas<SelectNetworkData>(ResourceManager::LoadText("DeveloperServers"));
        servers.insert(servers.begin(), Chosen());
    }
    return servers;
}

int GameServers::DeveloperChoice() {
    const int stored = Preferences::GetInt(DeveloperServer);
    if (stored > 0 && stored < std::ssize(ForDevelopers())) return stored;
    Preferences::SetInt(DeveloperServer, 0);
    return 0;
}

void GameServers::ChooseForDevelopers(int index) {
    Preferences::SetInt(DeveloperServer, index);
    Service<State>().chosen = ForDevelopers().at(static_cast<size_t>(index));
}
