#include "client/peers/RemoteDeviceInfo.h"
#include "client/remote/PeerNetServer.h"
#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "client/values/SimpleJsonUtils.h"
#include "game/devtools/panels/TestPanels.h"
#include <imgui.h>

using namespace VeskRemoteConsole;

namespace {
/// Lets "Games nearby" find this game where no remote console runs. Nobody can log in.
class TestNetworkServer : public Component {
public:
    void Draw() {
        const NetworkServerManager* const server = PeerNetServer::NetManager();
        ImGui::Text("Port:%d", server ? server->Transport()->LocalPort() : 0);
        ImGui::Text("Connected:%d", server ? static_cast<int>(server->Transport()->GetPeersCount()) : 0);
    }

private:
    void OnCreate() override {
        if (PeerNetServer::NetManager()) return; // that one is found as well
        RemoteDeviceInfo game = RemoteDeviceInfo::GetLocalDeviceInfo();
        game.appName = Str(game.appName, "[", game.appVersion, "]");
        const VeskRemoteConsoleSettingData& settings = VeskRemoteConsoleSettingData::GetCofig();
        PeerNetServer::SetNetworkServerManager(SimpleJsonUtils::ToJson(game), settings.netPort, settings.address);
        PeerNetServer::Start(); // the remote console's component updates it
    }
};
const bool s_joined = TestPanels::Add<TestNetworkServer>("Found nearby", 0.17f);
}
