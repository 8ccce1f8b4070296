#include "client/net/NetworkManager.h"
#include "client/input/InputManager.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/AutoReconnectController.h"
#include "client/net/InputNetworkEvents.h"
#include "client/net/PairSocket.h"
#include "client/net/ProtocolNetworkService.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Wait.h"
#include <thread>

using namespace proto;

namespace {
/// Speaks with an account server whose messages are single letters; a heartbeat is a full stop.
struct AccountCodec : INetworkInterface {
    ServerKind Server() const override { return ServerKind::Account; }
    bool SpiltMessage(std::string_view bytes, NetworkNews& news) override {
        for (const char c : bytes) news.messages.push_back({c == '.' ? "HB" : std::string(1, c)});
        return true;
    }
    std::string PackMessage(const std::string& type, const Value&) const override { return type == "HB" ? "." : type; }
};

class NetworkManagerTest : public ClientTest {
protected:
    NetworkManagerTest() {
        const auto launch = std::exchange(ApplicationManager::s_launch, [](ApplicationManager&) {});
        ApplicationManager::Start(ApplicationSettings());
        ApplicationManager::s_launch = launch;
        PairEnd::ReplaceNetwork([this](const ServerAddress& address) {
            calls += Str(address.port, " ");
            if (address.port == 8000) return account = std::make_shared<PairEnd>();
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
    void ConnectAccount() {
        Link& link = NetworkManager::Init<AccountCodec>();
        link.SetServer("localhost", 8000);
        link.Connect();
    }
    std::string Heard() {
        Engine::Step(0.1f);
        return std::exchange(heard, {});
    }

    const Quiet quiet;
    std::shared_ptr<PairEnd> server, account;
    std::string heard, calls;
};
}

TEST_F(NetworkManagerTest, MessagesComeBeforeWhatHappenedToTheirConnection) {
    NetEventCenter::AddListener(1404, [this](const ProtobufMessage& m) { heard += Str(m.msgCode, m.msgContent, " "); });
    NetEventCenter::SetScriptHook([this](const ProtobufMessage& m) {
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

TEST_F(NetworkManagerTest, AScriptThatHearsAnAnswerMayOrderTheSameAgain) {
    Connect();
    const std::string order = WriteFrame(CGShopBuyBuf());
    NetEventCenter::SetScriptHook([] { NetworkManager::Send(CGShopBuyBuf()); });
    NetworkManager::Send(CGShopBuyBuf());
    for (int time = 0; time < 3; ++time) {
        EXPECT_TRUE(server->Take().starts_with(order));
        server->Send(WriteFrame(GCShopBuyBuf()));
        Engine::Step(0.1f);
    }
}

TEST_F(NetworkManagerTest, WhatComesWhileAHandlerRunsWaitsForTheNextFrame) {
    Connect();
    NetEventCenter::AddListener(1, [this](const ProtobufMessage& m) {
        heard += m.msgContent + " ";
        if (m.msgContent == "ask") server->Send(WriteFrame(1, "answer"));
    });
    server->Send(WriteFrame(1, "ask"));
    EXPECT_EQ(Heard(), "ask Connecting Connected ");
    EXPECT_EQ(Heard(), "answer ");
}

TEST_F(NetworkManagerTest, MessagesThatTakeTheirTimeAreSpreadOverFrames) {
    Connect();
    NetEventCenter::AddListener(1, [this](const ProtobufMessage& m) {
        heard += m.msgContent + " ";
        std::this_thread::sleep_for(std::chrono::milliseconds(250));
    });
    server->Send(WriteFrame(1, "a") + WriteFrame(1, "b"));
    EXPECT_EQ(Heard(), "a ");
    EXPECT_EQ(Heard(), "b ");
    EXPECT_EQ(Heard(), "Connecting Connected ");
}

TEST_F(NetworkManagerTest, NoAnswerIsLostThatCameBeforeTheEndOfItsLink) {
    NetEventCenter::AddListener(1, [this](const ProtobufMessage& m) {
        server->Send(WriteFrame(GCShopBuyBuf()));
        server->Close();
        if (m.msgContent == "slow") std::this_thread::sleep_for(std::chrono::milliseconds(250));
    });
    On<GCShopBuyBuf>([this] {
        heard += Requests::Answered<CGShopBuyBuf>() ? "bought " : "a gift ";
        NetworkManager::Send(CGShopInfoBuf()); // nobody is there any more, which is no news
    });
    Requests::Lost().Add([this] { heard += "lost "; });
    for (const char* others : {"", "slow"}) {
        Connect();
        Heard();
        NetworkManager::Send(CGPlayerCookieLoginBuf());
        NetworkManager::Send(CGShopBuyBuf());
        server->Send(WriteFrame(1, others) + WriteFrame(2, ""));
        std::string all;
        for (int frame = 0; frame < 3; ++frame) all += Heard();
        EXPECT_EQ(all, "bought ConnectBreak ") << others;
    }
}

TEST_F(NetworkManagerTest, NoLateWordOfALinkThatWasReplaced) {
    Connect();
    NetEventCenter::AddListener(1, [this] {
        heard += "first ";
        Connect();
    });
    server->Send(WriteFrame(1, "") + WriteFrame(1, ""));
    EXPECT_EQ(Heard(), "first ");
    EXPECT_EQ(Heard(), "Connecting Connected ");
}

TEST_F(NetworkManagerTest, SendsGameMessagesUnderTheirIds) {
    NetworkManager::Send(CGPingBuf()); // no link yet: nothing happens
    Connect();
    NetworkManager::Send(CGPingBuf());
    EXPECT_EQ(server->Take(), WriteFrame(CGPingBuf()));
    Heard();
    NetworkManager::Find(ServerKind::Game)->Close();
    EXPECT_EQ(Heard(), "ConnectBreak ");
    NetworkManager::Send(CGPingBuf());
    EXPECT_EQ(Heard(), "ConnectBreak ");
    EXPECT_EQ(quiet.Lines().back(), "Send Error: there is no connection to 127.0.0.1:7000");
}

TEST_F(NetworkManagerTest, TypedMessagesTakeTheAccountLink) {
    Connect();
    NetworkManager::SendMessage("early", {}); // the game server's protocol doesn't know it
    ConnectAccount();
    NetworkManager::SendMessage("a", {});
    NetworkManager::SendMessage(Value::Map{{"MT", "b"}});
    NetworkManager::SendMessage(Value::Map{});
    EXPECT_EQ(account->Take(), "ab");
    EXPECT_EQ(server->Take(), "");

    InputManager::AddListener<InputNetworkMessageEvent>(
        "c", [this](const InputNetworkMessageEvent& e) { heard += "heard " + e.m_MessgaeType; });
    account->Send("xc.");
    EXPECT_EQ(Heard(), "heard cConnecting Connected Connecting Connected ");
    NetworkManager::DisConnect();
    EXPECT_TRUE(NetworkManager::IsConnect());
    NetworkManager::SendMessage("late", {});
    EXPECT_EQ(quiet.Lines().back(), "socket 未连接！");
}

TEST_F(NetworkManagerTest, EachLinkReconnectsOnItsOwn) {
    AutoReconnectController::Init();
    AutoReconnectController::Init();
    AutoReconnectController::StartReconnect().Add(
        [this](ServerKind link) { heard += Str("start ", EnumName(link), " "); });
    AutoReconnectController::EndReconnect().Add([this](ServerKind link) { heard += Str("end ", EnumName(link), " "); });
    Connect();
    ConnectAccount();
    EXPECT_EQ(Heard(), "Connecting Connected end Account Connecting Connected end Game ");
    calls.clear();

    account->Close();
    EXPECT_EQ(Heard(), "ConnectBreak start Account ");
    EXPECT_EQ(Heard(), "Connecting Connected end Account ");
    EXPECT_EQ(calls, "8000 ");
    EXPECT_TRUE(server->IsOpen());

    NetworkManager::Find(ServerKind::Game)->SetServer("127.0.0.1", 7001); // where nobody listens
    server->Close();
    Wait(10);
    EXPECT_EQ(calls, "8000 7001 7001 7001 7001 ");
    AutoReconnectController::SetOpen(false);
    Wait(10);
    EXPECT_EQ(calls, "8000 7001 7001 7001 7001 ");
}

TEST_F(NetworkManagerTest, ReconnectingGoesOnWithoutASocketAndWithAFailingScript) {
    InputManager::AddAllEventListener<InputNetworkConnectStatusEvent>(
        [](const InputNetworkConnectStatusEvent&) { throw std::runtime_error("in a script"); });
    AutoReconnectController::Init();
    int attempts = 0;
    Link& game = NetworkManager::Init(std::make_unique<ProtocolNetworkService>(),
                                      [&](const ServerAddress& address, SocketOwner& owner) {
                                          if (++attempts < 3) throw std::runtime_error("too many open files");
                                          return Link::MakeUsualSocket(address, owner);
                                      });
    game.SetServer("127.0.0.1", 7000);
    game.Connect();
    Wait(10);
    EXPECT_TRUE(game.IsConnect());
    EXPECT_EQ(attempts, 3);
}

TEST_F(NetworkManagerTest, TheHeartbeatFindsOutThatTheServerIsGone) {
    NetworkManager::InitHeartBeat(-5); // 3000
    ConnectAccount();
    Heard();
    for (int i = 0; i < 5; ++i) {
        Wait(3.5f);
        EXPECT_EQ(account->Take(), ".");
        account->Send(".");
    }
    Wait(6.5f);
    EXPECT_TRUE(account->IsOpen());
    Wait(1);
    EXPECT_FALSE(account->IsOpen());
    EXPECT_EQ(Heard(), "ConnectBreak ");
}

TEST_F(NetworkManagerTest, TheSameFewEventsAreRaisedInTurn) {
    std::set<const void*> statuses, messages;
    InputManager::AddAllEventListener<InputNetworkConnectStatusEvent>(
        [&](const InputNetworkConnectStatusEvent& e) { statuses.insert(&e); });
    InputManager::AddAllEventListener<InputNetworkMessageEvent>([&](const InputNetworkMessageEvent& e) {
        messages.insert(&e);
        heard += e.EventKey() + WriteJson(e.m_data);
    });
    for (const int number : {1, 2, 3, 4, 5, 6, 7}) {
        InputNetworkEventProxy::DispatchStatusEvent(ServerKind::Game, NetworkState::Connected);
        InputNetworkEventProxy::DispatchMessageEvent("m", Value::Map{{"n", number}});
    }
    EXPECT_EQ(statuses.size(), 2u);
    EXPECT_EQ(messages.size(), 5u);
    EXPECT_TRUE(heard.ends_with(R"(m{"n":6}Connected m{"n":7})")) << heard;
}

TEST_F(NetworkManagerTest, CodecsAndSocketsHaveNames) {
    Link& game = NetworkManager::Init("ProtocolNetworkService");
    game.SetServer("anywhere", 7000);
    game.Connect();
    EXPECT_TRUE(NetworkManager::IsConnect());
    NetworkManager::Init("JsonNetworkService", "SocketService");
    EXPECT_NE(NetworkManager::Find(ServerKind::Account), nullptr);
    EXPECT_THROW(NetworkManager::Init("NoSuchService"), std::runtime_error);
}

TEST_F(NetworkManagerTest, TheEndClosesEverything) {
    Connect();
    ConnectAccount();
    ApplicationManager::s_OnApplicationQuit();
    EXPECT_FALSE(server->IsOpen() || account->IsOpen());
    EXPECT_EQ(Heard(), "");
    Connect(); // and begins anew
    EXPECT_EQ(Heard(), "Connecting Connected ");
}
