#include "client/net/NetworkManager.h"
#include "client/input/InputManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/InputNetworkEvents.h"
#include "client/net/PairSocket.h"
#include "client/net/ProtocolNetworkService.h"
#include "message/proto/common_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Quiet.h"

using namespace proto;

namespace {
class NetworkManagerTest : public ClientTest {
protected:
    NetworkManagerTest() {
        ApplicationManager::s_launch = [](ApplicationManager&) {};
        ApplicationManager::Start(ApplicationSettings());
        PairEnd::ReplaceNetwork([this](const ServerAddress& address) {
            return address.port == 7000 ? server = std::make_shared<PairEnd>() : nullptr;
        });
        InputManager::AddAllEventListener<InputNetworkConnectStatusEvent>(
            [this](const InputNetworkConnectStatusEvent& e) { heard += Str(EnumName(e.m_status), " "); });
    }
    void Connect(int port = 7000) {
        Link& game = NetworkManager::Init<ProtocolNetworkService>();
        game.SetServer("127.0.0.1", port);
        game.Connect();
    }
    std::string Heard() {
        Engine::Step(0.1f);
        return std::exchange(heard, {});
    }

    const Quiet quiet;
    std::shared_ptr<PairEnd> server;
    std::string heard;
};
}

TEST_F(NetworkManagerTest, MessagesComeBeforeWhatHappenedToTheirConnection) {
    NetEventCenter::AddListener(1404, [this](const ProtobufMessage& m) { heard += Str(m.msgCode, m.msgContent, " "); });
    NetworkManager::SetScriptHook([this](const ProtobufMessage& m) {
        heard += "script ";
        if (m.msgContent == "a") throw std::runtime_error("costs nobody else anything");
    });
    Connect();
    server->Send(WriteFrame(1404, "a") + WriteFrame(1404, "b"));
    server->Close();
    EXPECT_EQ(Heard(), "script 1404a script 1404b Connecting Connected ConnectBreak ");
    EXPECT_EQ(Heard(), "");
    Connect(7001);
    EXPECT_EQ(Heard(), "Connecting FaildToConnect ");
}

TEST_F(NetworkManagerTest, NoLateWordOfALinkThatWasReplaced) {
    Connect();
    NetEventCenter::AddListener(1, [this] {
        heard += "first ";
        Connect();
    });
    server->Send(WriteFrame(1, "") + WriteFrame(1, ""));
    EXPECT_EQ(Heard(), "first Connecting Connected ");
}

TEST_F(NetworkManagerTest, SendsGameMessagesUnderTheirIds) {
    NetworkManager::Send(CGPingBuf()); // no link yet: nothing happens
    Connect();
    NetworkManager::Send(CGPingBuf());
    EXPECT_EQ(server->Take(), WriteFrame(CGPingBuf()));
    Heard();
    NetworkManager::Find(ServerKind::Game)->Close();
    NetworkManager::Send(CGPingBuf());
    EXPECT_EQ(Heard(), "ConnectBreak ConnectBreak ");
    EXPECT_EQ(quiet.Lines().back(), "Send Error: there is no connection to 127.0.0.1:7000");
}
