#pragma once
#include "client/peers/ReliableUdp.h"
#include "client/peers/UdpSocket.h"
#include "engine/object/Describe.h"

namespace PeerNetManager {

enum class DisconnectReason {
    ConnectionFailed, // nobody has answered
    ConnectionRejected,
    Timeout,
    HostUnreachable,
    RemoteConnectionClose,
    DisconnectPeerCalled // on this side
};
DESCRIBE_ENUM(DisconnectReason, ConnectionFailed, ConnectionRejected, Timeout, HostUnreachable, RemoteConnectionClose,
              DisconnectPeerCalled)

struct UdpEvent {
    enum Kind { Connected, Disconnected, Received, Error, Unconnected } kind;
    int64_t peer = -1;
    EndPoint endPoint;
    std::string bytes = {};
    bool isBroadcast = false;
    DisconnectReason reason = {};
    int error = 0; // the system's number
};

/// Connections with other programs over datagrams, whichever side began them, and single datagrams to others.
/// Everything happens inside of its calls, on the caller's thread.
///
/// The first byte of a datagram says what it is. Then comes the number of the conversation, which is chosen by the side
/// that asks for the connection, and what the kind needs besides.
class UdpPeers {
public:
    /// Decides whether a program that asks for a connection gets one.
    using Accept = std::function<bool(const EndPoint& from, const std::string& key)>;
    explicit UdpPeers(Accept accept = nullptr) : m_accept(std::move(accept)) {}
    ~UdpPeers() { Stop(); }

    bool Start(const std::string& address, int port);
    /// Ends all connections.
    void Stop();
    int LocalPort() const { return m_socket.Port(); }

    /// Returns the new peer's id.
    int64_t Connect(const EndPoint& to, const std::string& key);
    void Disconnect(int64_t peer);
    /// Longer messages from this peer are never received. Until this is set, a peer that has connected to this program
    /// may send a megabyte, and one that this program has connected to any length.
    void SetLongestMessage(int64_t peer, size_t bytes);
    /// The message arrives whole, once and in order. False for a peer that isn't connected.
    bool Send(int64_t peer, std::string_view message);
    /// These bytes may get lost.
    void SendUnconnected(const EndPoint& to, std::string_view bytes);
    void Broadcast(int port, std::string_view bytes);

    /// Also those that are still connecting.
    size_t PeersCount() const { return m_peers.size(); }
    std::vector<int64_t> ConnectedPeers() const;
    const EndPoint* AddressOf(int64_t peer) const;
    /// Milliseconds to the peer and back; -1 for an unknown one.
    int Ping(int64_t peer) const;

    /// Reads and sends on the network; to be called every frame. Reads nothing while events wait in `Next`, so that a
    /// program that sends too much has to wait.
    void Update(uint32_t now = ReliableUdp::Now());
    /// The next event; none when there are no more.
    std::optional<UdpEvent> Next();
    /// Takes a datagram as if it had come over the network.
    void Input(const EndPoint& from, std::string_view datagram);

private:
    enum class Kind : uint8_t { Unconnected, Broadcast, Ask, Accepted, Rejected, Bye, Piece, Ping, Pong };
    struct Peer {
        EndPoint endPoint;
        std::string key; // with which it was asked for a connection, by this side
        uint32_t conversation, heardAt, spokenAt;
        ReliableUdp messages;
        bool isConnected = false;
        int ping = 0, error = 0;
    };
    using Peers = std::map<int64_t, Peer>;

    Peers::iterator Add(const EndPoint& endPoint, uint32_t conversation, std::string key, size_t mostPieces);
    void Lose(Peers::iterator peer, DisconnectReason reason);
    void Update(Peers::iterator peer);
    void Take(Kind kind, const EndPoint& from, std::string_view rest);
    void TakeFrom(Peers::iterator peer, Kind kind, std::string_view rest);
    void Say(Peer& peer, Kind kind, std::string_view rest = {});

    const Accept m_accept;
    UdpSocket m_socket;
    Peers m_peers;
    int64_t m_lastId = -1;
    uint32_t m_now = ReliableUdp::Now();
    std::deque<UdpEvent> m_events;
};
}
