/*
 * Drives a UDP client from a developer panel and lets it find the local test server on its own.
 * OnFrame pumps the socket, drains its events into Take and, while no peer is connected,
 * broadcasts a small datagram. An answer fills m_found, and Draw then offers a second button that
 * connects to that end point. OnCreate has to start the socket before the rest can work.
 */
#include "client/peers/NetData.h"
#include "client/peers/UdpPeers.h"
#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "engine/object/Log.h"
#include "game/devtools/panels/LanTest.h"
#include "game/devtools/panels/TestPanels.h"
#include <imgui.h>
#include <imgui_stdlib.h>

using namespace PeerNetManager;

namespace {
/// Looks for the test server and connects with it.
class ClientStartController : public Component {
public:
    void Draw() {
        if (m_peer) ImGui::Text("Ping:%d", m_client.Ping(*m_peer));
        ImGui::SetNextItemWidth(ImGui::GetFontSize() * 8);
        ImGui::InputText("port", &m_port);
        // Text that doesn't parse as a number becomes port 0.
        if (ImGui::Button("Start"))
            m_client.Connect({"127.0.0.1", ParseNumber<int>(m_port).value_or(0)}, LanTest::ConnectionKey);
        if (m_found && ImGui::Button(("Start " + m_found->ToString()).c_str()))
            m_client.Connect(*m_found, LanTest::ConnectionKey);
    }

private:
    void OnCreate() override {
        Log::Info("客户端");
        if (!m_client.Start(VeskRemoteConsole::VeskRemoteConsoleSettingData::GetCofig().address, 0))
            Log::Info("Client1 start failed");
    }
    void OnFrame() override {
        m_client.Update();
        while (const std::optional<UdpEvent> event = m_client.Next()) Take(*event);
        // A connected client stops searching; once Take resets m_peer, the broadcasts resume.
        if (m_peer) return;
        NetDataWriter call;
        call.Put(int32_t{0});
        // The call goes to the port in LanTest, not to the one typed in the panel.
        m_client.Broadcast(ParseNumber<int>(LanTest::Port).value(), call.Bytes);
    }

    void Take(const UdpEvent& event) {
        const std::string place = event.endPoint.ToString();
        switch (event.kind) {
        case UdpEvent::Connected: m_peer = event.peer; return Log::Info("[Client] connected to: {0}:{1}", place);
        case UdpEvent::Disconnected:
            // The end of another connection leaves the current peer alone.
            if (m_peer == event.peer) m_peer.reset();
            return Log::Info("[Client] disconnected: ", EnumName(event.reason));
        case UdpEvent::Error: return Log::Info("[Client] error! ", event.error);
        case UdpEvent::Received: return;
        case UdpEvent::Unconnected: break;
        }
        if (m_found == event.endPoint) return; // it answers every frame
        Log::Info("客户端发现有服务端=》", place);
        m_found = event.endPoint;
    }

    UdpPeers m_client;
    std::optional<int64_t> m_peer;
    // Kept after a disconnect, so the button for the found server stays.
    std::optional<EndPoint> m_found;
    std::string m_port = LanTest::Port;
};
const bool s_joined = TestPanels::Add<ClientStartController>("LAN client", 0.24f);
}
