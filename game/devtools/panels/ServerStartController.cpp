/*
 * Runs a UDP echo server for the local network from a developer panel, with the log beneath its
 * buttons. Start opens m_server at the typed port; OnFrame then pumps it and hands the events to
 * Take, which returns received bytes to their sender and answers unconnected datagrams, so that a
 * searching client learns the address. The callback given to m_server decides who may connect.
 */
#include "client/peers/NetData.h"
#include "client/peers/UdpPeers.h"
#include "client/remote/VeskRemoteConsoleSettingData.h"
#include "game/devtools/LogText.h"
#include "game/devtools/panels/LanTest.h"
#include "game/devtools/panels/TestPanels.h"
#include <imgui.h>
#include <imgui_stdlib.h>

using namespace PeerNetManager;

namespace {
/// Sends back whatever its clients say.
class ServerStartController : public Component {
public:
    void Draw() {
        ImGui::SetNextItemWidth(ImGui::GetFontSize() * 8);
        ImGui::InputText("port", &m_port);
        if (ImGui::Button("Start")) Log::Info(Start() ? "启动服务器" : "启动失败！");
        ImGui::SameLine();
        if (ImGui::Button("Stop")) m_server.Stop();
        ImGui::Separator();
        ImGui::BeginChild("logs");
        ImGui::TextUnformatted(m_logs.Get().c_str());
        ImGui::EndChild();
    }

private:
    // The server isn't started here but waits for the button.
    void OnCreate() override { Log::Info("port:", m_server.LocalPort()); }
    void OnFrame() override {
        // Update comes first, then the loop empties the queue, so a burst of events is handled
        // within one frame.
        m_server.Update();
        while (const std::optional<UdpEvent> event = m_server.Next()) Take(*event);
    }
    bool Start() {
        return m_server.Start(VeskRemoteConsole::VeskRemoteConsoleSettingData::GetCofig().address,
                              ParseNumber<int>(m_port).value_or(0));
    }

    void Take(const UdpEvent& event) {
        switch (event.kind) {
        case UdpEvent::Connected:
            Log::Info("客户端连接 id:", event.peer);
            for (const int64_t peer : m_server.ConnectedPeers()) Log::Info("已连接的 客户端连接 id:", peer);
            return;
        case UdpEvent::Disconnected:
            return Log::Info("[Server] Peer disconnected: ", event.endPoint.ToString(),
                             ", reason: ", EnumName(event.reason));
        case UdpEvent::Error: return Log::Info("[Server] error: ", event.error);
        // The bytes go back unchanged, and only to the peer that sent them.
        case UdpEvent::Received: m_server.Send(event.peer, event.bytes); return;
        case UdpEvent::Unconnected:
            Log::Info("[Server] ReceiveUnconnected: {0}", event.bytes.size());
            // The sender has no peer id yet, so the answer goes to its end point. The client panel
            // takes the address from the event and doesn't read the text.
            NetDataWriter answer;
            answer.Put("SERVER DISCOVERY RESPONSE :)");
            m_server.SendUnconnected(event.endPoint, answer.Bytes);
        }
    }

    // The key has to equal the one in LanTest, which the client panel passes to Connect.
    UdpPeers m_server{[](const EndPoint& from, const std::string& key) {
        const bool isAccepted = key == LanTest::ConnectionKey;
        Log::Info("[Server] ConnectionRequest. Ep: {0}, Accepted: {1}", from.ToString(), " ", isAccepted);
        return isAccepted;
    }};
    std::string m_port = LanTest::Port;
    LogText m_logs{[](const LogLine& line) { return line.text; }};
};
const bool s_joined = TestPanels::Add<ServerStartController>("LAN server", 0.7f);
}
