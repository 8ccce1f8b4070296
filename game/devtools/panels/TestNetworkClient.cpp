/*
 * Shows the game that discovery found last and whether the client is connected. OnCreate sets up
 * the shared PeerNetClient and subscribes to its discovery; OnFrame keeps it going.
 */
#include "client/remote/PeerNetClient.h"
#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "game/devtools/panels/TestPanels.h"
#include <imgui.h>

using namespace VeskRemoteConsole;

namespace {
/// Looks for other running games, as a developer's tool does.
class TestNetworkClient : public Component {
public:
    void Draw() {
        ImGui::TextWrapped("Remote:%s", m_remoteInfo.c_str());
        ImGui::Text("Connect:%s", PeerNetClient::NetManager()->IsConnected() ? "True" : "False");
    }

private:
    void OnCreate() override {
        const VeskRemoteConsoleSettingData& settings = VeskRemoteConsoleSettingData::GetCofig();
        // Init comes before NetManager() is used, here and in Draw.
        PeerNetClient::Init(settings.netPort, settings.address);
        // Each find replaces the text, so of several games only the latest is shown.
        PeerNetClient::NetManager()->discovery.OnServerDiscover.AddFor(
            this, [this](const RemoteTagetInfo& game) { m_remoteInfo = game.ToString(); });
    }
    void OnFrame() override { PeerNetClient::Update(Clock::UnscaledDelta()); }

    std::string m_remoteInfo;
};
const bool s_joined = TestPanels::Add<TestNetworkClient>("Games nearby", 0.17f);
}
