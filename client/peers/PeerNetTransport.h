#pragma once
#include "client/peers/UdpPeers.h"

namespace PeerNetManager {

enum class ENetworkEvent { DataEvent = 0, ConnectEvent = 1, DisconnectEvent = 2, ErrorEvent = 3, DiscoveryEvent = 4 };

struct TransportEventData {
    ENetworkEvent type;
    int64_t connectionId = -1;
    std::string data;
    DisconnectReason disconnectInfo = {};
    EndPoint endPoint;
    int socketError = 0;
};

/// Carries packets between a server and its clients, who find it by calling into the local network. A call is the
/// discovery tag and a text; the server answers with its name in the same form.
class PeerNetTransport {
public:
    static constexpr size_t PeerLimit = 16;
    /// A server at one address of this machine, or at all when none is said.
    explicit PeerNetTransport(int port, std::string address = "");
    /// A client.
    static std::unique_ptr<PeerNetTransport> Client(std::string address = "");

    /// Clients only: whether they call, and the port at which servers listen.
    PeerNetTransport& SetDiscoveryServer(bool isOn, int port);
    /// What a client calls or a server answers.
    PeerNetTransport& SetBroadcastData(std::string text);
    /// Both ends have the same one, so that no other program's peers come in. It is no secret.
    PeerNetTransport& SetConnectKey(std::string key);

    bool Start();
    void Destroy() { m_peers.Stop(); }
    int LocalPort() const { return m_peers.LocalPort(); }
    size_t GetPeersCount() const { return m_peers.PeersCount(); }

    /// Throws when the address isn't found.
    int64_t Connect(const std::string& address, int port);
    void Disconnect(int64_t id) { m_peers.Disconnect(id); }
    bool Send(int64_t id, std::string_view packet) { return m_peers.Send(id, packet); }
    /// Longer packets from this peer are never received.
    void SetLongestPacket(int64_t id, size_t bytes) { m_peers.SetLongestMessage(id, bytes); }
    /// Reads and sends on the network; to be called every frame.
    void Update() { m_peers.Update(); }
    /// The next event; none when there are no more.
    std::optional<TransportEventData> Receive();
    void SendDiscoveryRequest();
    int GetPing(int64_t id) const { return m_peers.Ping(id); }
    /// Empty for an unknown one.
    std::string AddressOf(int64_t id) const;

private:
    std::string Call() const;
    std::optional<TransportEventData> ToEvent(UdpEvent&& event);

    const bool m_isServer;
    const int m_port;
    const std::string m_address;
    std::string m_connectKey = "remote console", m_broadcastData;
    bool m_isDiscovering = false;
    int m_discoveryPort = 0;
    UdpPeers m_peers;
};
}
