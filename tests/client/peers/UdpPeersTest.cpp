#include "client/peers/PeerNetTransport.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>
#include <thread>

using namespace PeerNetManager;

namespace {
constexpr const char* Here = "127.0.0.1";

class TransportTest : public testing::Test {
protected:
    TransportTest() { server.SetBroadcastData("a game").Start(); }

    std::unique_ptr<PeerNetTransport> Client() {
        auto client = PeerNetTransport::Client(Here);
        client->SetDiscoveryServer(true, server.LocalPort()).Start();
        return client;
    }
    void ServeFrame() {
        server.Update();
        while (const auto event = server.Receive()) served.push_back(*event);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    /// What happens to the client next.
    TransportEventData Heard(PeerNetTransport& client) {
        for (int patience = 0; patience < 5000; ++patience) {
            client.Update();
            if (auto event = client.Receive()) return std::move(*event);
            ServeFrame();
        }
        throw std::runtime_error("nothing happens");
    }

    const Quiet quiet;
    PeerNetTransport server{0, Here};
    std::vector<TransportEventData> served;
};
}

TEST_F(TransportTest, SixteenGetInAndTheNextWaitsUntilOneLeaves) {
    std::vector<std::unique_ptr<PeerNetTransport>> clients;
    for (size_t i = 0; i < PeerNetTransport::PeerLimit; ++i) {
        clients.push_back(Client());
        clients.back()->Connect(Here, server.LocalPort());
        EXPECT_EQ(Heard(*clients.back()).type, ENetworkEvent::ConnectEvent);
    }
    const auto late = Client();
    late->Connect(Here, server.LocalPort());
    EXPECT_EQ(Heard(*late).disconnectInfo, DisconnectReason::ConnectionRejected);
    clients.front()->Destroy();
    for (int i = 0; i < 1000 && server.GetPeersCount() == PeerNetTransport::PeerLimit; ++i) ServeFrame();
    late->Connect(Here, server.LocalPort());
    EXPECT_EQ(Heard(*late).type, ENetworkEvent::ConnectEvent);
}

TEST_F(TransportTest, WhoHasAnotherKeyStaysOutside) {
    const auto client = Client();
    client->SetConnectKey("something else");
    client->Connect(Here, server.LocalPort());
    EXPECT_EQ(Heard(*client).disconnectInfo, DisconnectReason::ConnectionRejected);
    EXPECT_EQ(served.size(), 0u);
}

TEST_F(TransportTest, AServerIsFoundByItsNameAndHearsWhatIsSaidToIt) {
    const auto client = Client();
    client->SendDiscoveryRequest();
    const TransportEventData found = Heard(*client);
    EXPECT_EQ(found.type, ENetworkEvent::DiscoveryEvent);
    EXPECT_EQ(found.data, "a game");

    const int64_t id = client->Connect(found.endPoint.ip, found.endPoint.port);
    EXPECT_FALSE(client->Send(id, "too early"));
    EXPECT_EQ(Heard(*client).type, ENetworkEvent::ConnectEvent);
    const std::string large(300'000, 'x');
    EXPECT_TRUE(client->Send(id, large));
    EXPECT_FALSE(client->Send(id + 1, "nobody"));
    for (int i = 0; i < 5000 && served.size() < 2; ++i) {
        client->Update();
        ServeFrame();
    }
    EXPECT_EQ(served.at(1).data, large);
}

TEST_F(TransportTest, ALongPacketWaitsUntilItsSenderMaySayThatMuch) {
    const auto client = Client();
    const int64_t id = client->Connect(Here, server.LocalPort());
    EXPECT_EQ(Heard(*client).type, ENetworkEvent::ConnectEvent);
    const int64_t stranger = served.at(0).connectionId;
    const auto serve = [&](int patience) {
        for (int i = 0; i < patience && served.size() < 2; ++i) {
            client->Update();
            ServeFrame();
        }
        return served.size() == 2;
    };
    server.SetLongestPacket(stranger, 1000);
    client->Send(id, std::string(10'000, 'x'));
    EXPECT_FALSE(serve(300));
    server.SetLongestPacket(stranger, 10'000);
    EXPECT_TRUE(serve(5000));
}

TEST_F(TransportTest, OnlyTheRightCallsAreAnswered) {
    UdpPeers caller;
    ASSERT_TRUE(caller.Start(Here, 0));
    const auto answer = [&] {
        for (int i = 0; i < 20; ++i) {
            ServeFrame();
            caller.Update();
            if (const std::optional<UdpEvent> event = caller.Next()) return event->bytes;
        }
        return std::string("none");
    };
    const std::string call("\x67\x2b\0\0\0\0", 6);
    caller.Broadcast(server.LocalPort(), "\x66" + call.substr(1));
    caller.Broadcast(server.LocalPort(), call.substr(0, 4));
    caller.SendUnconnected({Here, server.LocalPort()}, call);
    EXPECT_EQ(answer(), "none");
    caller.Broadcast(server.LocalPort(), call);
    EXPECT_EQ(answer(), std::string("\x67\x2b\6\0\0\0a game", 12));
}

TEST(UdpPeers, CallsOfOthersAreIgnoredAndTheSilentAreGivenUp) {
    UdpPeers server([](const EndPoint&, const std::string&key) { return key == "key"; }), client;
    ASSERT_TRUE(server.Start(Here, 0) && client.Start(Here, 0));
    const EndPoint place{Here, client.LocalPort()};
    server.Input(place, "\2abcdkey");
    EXPECT_EQ(server.Next()->kind, UdpEvent::Connected);
    for (const std::string_view bytes : {"\2abc", "\6efgh", "\x7f", "\6abcd", "\10abcd"}) server.Input(place, bytes);
    server.Update();
    EXPECT_FALSE(server.Next());
    EXPECT_EQ(server.ConnectedPeers().size(), 1u);
    server.Update(ReliableUdp::Now() + 11'000);
    EXPECT_EQ(server.Next()->reason, DisconnectReason::Timeout);
    EXPECT_EQ(server.PeersCount(), 0u);
}
