#include "client/peers/PeerNetTransport.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>
#include <thread>

using namespace PeerNetManager;

namespace {
constexpr const char* Here = "127.0.0.1";

/// The next thing that happens to either; the other must not have anything to tell.
template<class Side, class Next> auto Await(Side& side, Next other) {
    for (int patience = 0; patience < 5000; ++patience) {
        if (auto event = side.Receive()) return std::move(*event);
        other();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    throw std::runtime_error("nothing happens");
}

class TransportTest : public testing::Test {
protected:
    TransportTest() { server.SetBroadcastData("a game").Start(); }

    std::unique_ptr<PeerNetTransport> Client() {
        auto client = PeerNetTransport::Client(Here);
        client->SetDiscoveryServer(true, server.LocalPort()).Start();
        return client;
    }
    TransportEventData Heard(PeerNetTransport& client) {
        return Await(client, [&] {
            while (const auto event = server.Receive()) served.push_back(*event);
        });
    }

    const Quiet quiet;
    PeerNetTransport server{0, Here};
    std::vector<TransportEventData> served;
};
}

TEST_F(TransportTest, SixteenGetInAndTheNextWaitsUntilOneLeaves) {
    std::vector<std::unique_ptr<PeerNetTransport>> clients;
    for (size_t i = 0; i <= PeerNetTransport::PeerLimit; ++i) {
        clients.push_back(Client());
        clients.back()->Connect(Here, server.LocalPort());
        const TransportEventData event = Heard(*clients.back());
        if (i < PeerNetTransport::PeerLimit) {
            EXPECT_EQ(event.type, ENetworkEvent::ConnectEvent);
        } else {
            EXPECT_EQ(event.disconnectInfo, DisconnectReason::ConnectionRejected);
        }
    }
    clients.front()->Destroy();
    for (int i = 0; i < 1000 && server.GetPeersCount() == PeerNetTransport::PeerLimit; ++i) server.Receive();
    clients.back()->Connect(Here, server.LocalPort());
    EXPECT_EQ(Heard(*clients.back()).type, ENetworkEvent::ConnectEvent);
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
        client->Receive();
        while (const auto event = server.Receive()) served.push_back(*event);
    }
    EXPECT_EQ(served.at(1).data, large);
}

TEST(UdpPeers, CallsOfOthersAreIgnoredAndTheSilentAreGivenUp) {
    UdpPeers server([](const EndPoint&, const std::string&key) { return key == "key"; }), client;
    ASSERT_TRUE(server.Start(Here, 0) && client.Start(Here, 0));
    const EndPoint client_place{Here, client.LocalPort()};
    server.Input(client_place, "\2abcdkey");
    EXPECT_EQ(server.Poll()->kind, UdpEvent::Connected);
    for (const std::string_view bytes : {"\2abc", "\6efgh", "\x7f", "\6abcd", "\10abcd"})
        server.Input(client_place, bytes);
    EXPECT_FALSE(server.Poll());
    EXPECT_EQ(server.ConnectedPeers().size(), 1u);
    EXPECT_EQ(server.Poll(UdpPeers::Now() + 11'000)->reason, DisconnectReason::Timeout);
    EXPECT_EQ(server.PeersCount(), 0u);
}
