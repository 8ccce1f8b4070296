#include "client/peers/UdpSocket.h"
#include "engine/device/Device.h"
#include "game/devtools/panels/TestPanels.h"
#include "tests/client/remote/ConsoleTest.h"
#include "tests/engine/panels/PanelScreen.h"

namespace {
class LanPanelsTest : public ConsoleTest {
protected:
    LanPanelsTest() {
        Launch::SetOption("console-at", Str("127.0.0.1:", FreePort()));
        StartConsole();
        Panels::Show();
        TestPanels::Init();
    }
    static int FreePort() {
        PeerNetManager::UdpSocket socket;
        socket.Open("127.0.0.1", 0);
        return socket.Port();
    }
    /// In place of the one before.
    void Open(const std::string& title) {
        Panels::SetOpen(std::exchange(m_open, title), false);
        Panels::SetOpen(title, true);
        PanelScreen::Pass();
    }
    static bool Comes(std::string_view words) {
        return Until([words] { return PanelScreen::Shows(words); });
    }

    const Quiet m_quiet;
    std::string m_open;
};
}

TEST_F(LanPanelsTest, EachDoesWhatItsButtonsSay) {
    Open("Remote console");
    EXPECT_TRUE(PanelScreen::Shows(Str("port ", Port(), " of 127.0.0.1")));
    EXPECT_TRUE(PanelScreen::Shows("Nobody looks in."));
    Open("Games nearby");
    EXPECT_TRUE(Comes("Ip:127.0.0.1"));
    Open("Clipboard");
    PanelScreen::Tap("Copy");
    PanelScreen::Tap("Paste");
    EXPECT_TRUE(PanelScreen::Shows("1111111111"));
    Open("Ping");
    EXPECT_TRUE(Comes("return:Success"));
    PanelScreen::Tap("Clear");
    EXPECT_FALSE(PanelScreen::Shows("return:Success"));
}

TEST_F(LanPanelsTest, AGameWithoutAConsoleCanBeFoundAsWell) {
    VeskRemoteConsole::PeerNetServer::Stop();
    Open("Found nearby");
    EXPECT_TRUE(PanelScreen::Shows(Str("Port:", Port())));
    Open("Games nearby");
    EXPECT_TRUE(Comes(Str(Device::Facts().productName, "[", Device::Facts().version, "]")));
}
