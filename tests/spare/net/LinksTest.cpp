/*
 * Sends messages over a reliable UDP link, a stream connection that cuts bytes into frames, and a
 * client with plugins. The test itself plays the other side, through a plain socket, one end of a
 * socket pair or an end held in memory. Where a message needs an answer, its content is simply
 * sent back. The links move on only when they are stepped or updated, so each test does that
 * before it looks for results.
 */
#include "client/net/InputNetworkEvents.h"
#include "client/net/PairSocket.h"
#include "client/net/bytes/ByteProtocolService.h"
#include "spare/net/NetPlugins.h"
#include "spare/net/ReliableUdpService.h"
#include "spare/net/TcpSocketConnection.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Quiet.h"
#include <arpa/inet.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {
// Both directions of Say have the same fields, so what the server sends back unchanged can be read
// as its answer.
const auto Protocol = std::make_shared<const ByteProtocol>("message m_Say_s\n{\n required string text\n}\n"
                                                           "message m_Say_c\n{\n required string text\n}\n"
                                                           "message m_HB_s\n{\n}\nmessage m_HB_c\n{\n}\n",
                                                           "100,Say\n200,HB\n");
// Throws on each message, to show that the plugins added after it still hear of it.
struct Careless : NetPluginBase {
    void OnReceiveMsg(const NetWorkMessage&) override { throw std::runtime_error("again"); }
};
const Value Hello = Value::Map{{"text", "hello"}};
}

TEST(ReliableUdpService, CarriesALink) {
    const int server = ::socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {::htonl(INADDR_LOOPBACK)}};
    // The address has port 0, so bind takes a free port, and getsockname then writes the real one
    // into address.
    socklen_t size = sizeof address;
    ::bind(server, reinterpret_cast<sockaddr*>(&address), size);
    ::getsockname(server, reinterpret_cast<sockaddr*>(&address), &size);

    const Quiet quiet;
    Link link(std::make_unique<ByteProtocolService>(Protocol), &MakeSocketOf<ReliableUdpService>);
    link.SetServer("127.0.0.1", ::ntohs(address.sin_port));
    link.Connect();
    link.SendMessage("Say", Hello);
    link.Step(0.1f);
    char datagram[2048];
    // Waits for the client's datagram, so the link must have been stepped before. It also
    // overwrites address with the client's, which the answer below is sent to.
    const ssize_t count =
        ::recvfrom(server, datagram, sizeof datagram, 0, reinterpret_cast<sockaddr*>(&address), &size);
    PeerNetManager::ReliableUdp other(1, [&](std::string_view bytes) {
        ::sendto(server, bytes.data(), bytes.size(), 0, reinterpret_cast<sockaddr*>(&address), size);
    });
    other.Input({datagram, static_cast<size_t>(count)}, 0);
    other.Send(other.Receive().value());
    other.Update(0);
    std::vector<NetWorkMessage> heard;
    // The answer takes real time to arrive, so the link is stepped until it's heard. The bound
    // keeps a lost answer from hanging the test.
    for (int patience = 0; heard.empty() && patience < 10000; ++patience) {
        link.Step(0.1f);
        heard = link.TakeNews().messages;
    }
    EXPECT_EQ(heard.at(0).m_data, Hello);
    ::close(server);
}

TEST(TcpSocketConnection, ReadsFramesUntilAWrongOne) {
    int ends[2];
    ::socketpair(AF_UNIX, SOCK_STREAM, 0, ends);
    TcpSocketConnection connection(ends[0], 7);
    std::string log;
    connection.HandleRecMsg = [&](TcpSocketConnection&, const std::string& frame) {
        log += Str(frame.size(), frame.substr(4), " ");
    };
    connection.HandleClientClose = [&](TcpSocketConnection&) { log += "closed"; };
    const Quiet quiet;
    std::thread reader([&] { connection.StartRecMsg(); });
    // Each frame starts with a four-byte length, lowest byte first, that doesn't count itself. The
    // size 26 is given because a C string would end at the first zero. The length 1 stops the
    // reading, so the last frame is never handed on.
    const std::string stream("\5\0\0\0hello\2\0\0\0ok\1\0\0\0x\2\0\0\0no", 26);
    EXPECT_EQ(::send(ends[1], stream.data(), stream.size(), 0), static_cast<ssize_t>(stream.size()));
    // The other end is still open here: the reader returns because of the wrong frame.
    reader.join();
    connection.Close();
    // The sizes include the length bytes: 4 + 5 and 4 + 2.
    EXPECT_EQ(log, "9hello 6ok closed");
    EXPECT_FALSE(connection.IsSocketConnected());
    ::close(ends[1]);
}

class NetClientManagerTest : public ClientTest {};

TEST_F(NetClientManagerTest, PluginsHearOfEverythingWhateverTheOthersDo) {
    std::shared_ptr<PairEnd> server;
    PairEnd::ReplaceNetwork([&](const ServerAddress&) { return server = std::make_shared<PairEnd>(); });
    const Quiet quiet;
    NetClientManager client(std::make_unique<ByteProtocolService>(Protocol));
    client.AddPlugin<Careless>();
    client.AddPlugin<HeartBeatNetPlugin>(1000);
    client.AddPlugin<MessageDispatcherNetPlugin>();
    const auto& counts = client.AddPlugin<StatisticalNetPlugin>();
    EXPECT_EQ(&client.AddPlugin<StatisticalNetPlugin>(), &counts);
    client.SendMessage("Say", Hello); // reaches nobody: it isn't connected

    std::string heard;
    InputManager::AddListener<InputNetworkMessageEvent>(
        "Say", [&](const InputNetworkMessageEvent& e) { heard += *e.m_data["text"].As<std::string>(); });
    client.SetServer("127.0.0.1", 1);
    client.Connect();
    client.SendMessage("Say", Hello);
    server->Send(server->Take());
    client.Update(0.1f);
    EXPECT_EQ(heard, "hello");
    // The message sent before Connect() isn't counted.
    EXPECT_EQ(Str(counts.PacketsSent, " ", counts.PacketsReceived), "1 1");
    EXPECT_EQ(quiet.Lines().back(), "Careless.OnReceiveMsg \nagain");

    for (int i = 0; i < 25; ++i) client.Update(0.1f);
    // With a heartbeat every 1000 ms, 2.6 seconds of updates give two. The Say message is no
    // longer among them, as the earlier Take() removed it.
    EXPECT_EQ(server->Take(), Protocol->Write("HB", {}) + Protocol->Write("HB", {}));
    for (int i = 0; i < 10; ++i) client.Update(0.1f);
    // No heartbeat was answered, so the client has given the connection up.
    EXPECT_FALSE(client.IsConnect());
}
