/*
 * Shows whether the remote console's server runs, where it listens and who is connected, and
 * offers to start it. Draw asks for the settings, the server and the players anew in each frame
 * and keeps nothing, so a server started by the button appears as soon as PeerNetServer has a
 * manager.
 */
#include "client/remote/PeerNetServer.h"
#include "client/remote/ServerConsoleControllerStarter.h"
#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "game/devtools/panels/TestPanels.h"
#include <imgui.h>

using namespace VeskRemoteConsole;

namespace {
/// Whether developers can look in from other machines, and who does.
class RemoteConsolePanel : public Component {
public:
    void Draw() {
        const VeskRemoteConsoleSettingData& settings = VeskRemoteConsoleSettingData::GetCofig();
        const NetworkServerManager* const server = PeerNetServer::NetManager();
        // The return in this branch matters: the lines after it use the server's transport.
        if (!server) {
            ImGui::TextUnformatted("It doesn't run.");
            if (ImGui::Button("Start")) ServerConsoleControllerStarter::ConsoleToolStart();
            return;
        }
        ImGui::Text("It listens at port %d of %s.", server->Transport()->LocalPort(),
                    settings.address.empty() ? "all networks" : settings.address.c_str());
        // One missing value of the two is enough for this warning.
        if (settings.loginKey.empty() || settings.loginPassword.empty())
            ImGui::TextWrapped("Nobody gets in: the settings have no key and password.");
        ImGui::Separator();
        const std::vector<PlayerPtr> players = PlayerManager::GetAllPlayers();
        if (players.empty()) ImGui::TextUnformatted("Nobody looks in.");
        for (const PlayerPtr& player : players)
            ImGui::Text("%s  %d ms", server->Transport()->AddressOf(player->connectionId).c_str(),
                        server->Transport()->GetPing(player->connectionId));
    }
};
const bool s_joined = TestPanels::Add<RemoteConsolePanel>("Remote console", 0.3f);
}
