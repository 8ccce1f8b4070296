#include "client/peers/UdpPeers.h"
#include "client/peers/NetData.h"
#include <algorithm>
#include <random>

namespace PeerNetManager {
namespace {
// Milliseconds.
constexpr uint32_t AskAgain = 250, PingAgain = 1000, LongestSearch = 5000, LongestSilence = 10'000;
constexpr int DatagramsAtOnce = 256;
// Programs that connect to this one may send messages of a megabyte at first; those that this one has connected to may
// send any length.
constexpr size_t MostPiecesOfStrangers = 900, MostPieces = UINT16_MAX;
}

bool UdpPeers::Start(const std::string& address, int port) { return m_socket.Open(address, port); }

void UdpPeers::Stop() {
    for (auto& [id, peer] : m_peers) Say(peer, Kind::Bye);
    m_peers.clear();
    m_events.clear();
    m_socket.Close();
}

UdpPeers::Peers::iterator UdpPeers::Add(const EndPoint& endPoint, uint32_t conversation, std::string key,
                                        size_t mostPieces) {
    const int64_t id = ++m_lastId;
    const auto output = [this, id](std::string_view datagram) {
        std::string bytes(1, static_cast<char>(Kind::Piece));
        Peer& peer = m_peers.at(id);
        if (const int error = m_socket.Send(peer.endPoint, bytes.append(datagram))) peer.error = error;
    };
    return m_peers
        .emplace(id, Peer{endPoint, std::move(key), conversation, m_now, m_now, {conversation, output, mostPieces}})
        .first;
}

int64_t UdpPeers::Connect(const EndPoint& to, const std::string& key) {
    m_now = ReliableUdp::Now(); // the last frame may be long ago
    const auto peer = Add(to.Plain(), std::random_device()(), key, MostPieces);
    peer->second.spokenAt -= AskAgain;
    return peer->first;
}

void UdpPeers::Disconnect(int64_t id) {
    const auto peer = m_peers.find(id);
    if (peer == m_peers.end()) return;
    Say(peer->second, Kind::Bye);
    Lose(peer, DisconnectReason::DisconnectPeerCalled);
}

void UdpPeers::SetLongestMessage(int64_t id, size_t bytes) {
    if (const auto peer = m_peers.find(id); peer != m_peers.end())
        peer->second.messages.SetMostPieces(bytes / ReliableUdp::PieceSize + 1);
}

void UdpPeers::Lose(Peers::iterator peer, DisconnectReason reason) {
    m_events.push_back(
        {.kind = UdpEvent::Disconnected, .peer = peer->first, .endPoint = peer->second.endPoint, .reason = reason});
    m_peers.erase(peer);
}

bool UdpPeers::Send(int64_t id, std::string_view message) {
    const auto peer = m_peers.find(id);
    if (peer == m_peers.end() || !peer->second.isConnected) return false;
    peer->second.messages.Send(message);
    return true;
}

void UdpPeers::Say(Peer& peer, Kind kind, std::string_view rest) {
    NetDataWriter datagram;
    datagram.Put(static_cast<uint8_t>(kind));
    datagram.Put(peer.conversation);
    if (const int error = m_socket.Send(peer.endPoint, datagram.Bytes.append(rest))) peer.error = error;
}

void UdpPeers::SendUnconnected(const EndPoint& to, std::string_view bytes) {
    m_socket.Send(to, std::string(1, static_cast<char>(Kind::Unconnected)).append(bytes));
}
void UdpPeers::Broadcast(int port, std::string_view bytes) {
    m_socket.Broadcast(port, std::string(1, static_cast<char>(Kind::Broadcast)).append(bytes));
}

std::vector<int64_t> UdpPeers::ConnectedPeers() const {
    std::vector<int64_t> ids;
    for (const auto& [id, peer] : m_peers)
        if (peer.isConnected) ids.push_back(id);
    return ids;
}
const EndPoint* UdpPeers::AddressOf(int64_t id) const {
    const auto peer = m_peers.find(id);
    return peer == m_peers.end() ? nullptr : &peer->second.endPoint;
}
int UdpPeers::Ping(int64_t id) const {
    const auto peer = m_peers.find(id);
    return peer == m_peers.end() ? -1 : peer->second.ping;
}

void UdpPeers::Update(uint32_t now) {
    if (!m_events.empty()) return;
    m_now = now;
    for (int i = 0; i < DatagramsAtOnce; ++i) {
        const std::optional<Datagram> datagram = m_socket.Receive();
        if (!datagram) break;
        Input(datagram->from, datagram->bytes);
    }
    for (auto next = m_peers.begin(); next != m_peers.end();) Update(next++);
}

void UdpPeers::Update(Peers::iterator found) {
    auto& [id, peer] = *found;
    if (peer.isConnected) peer.messages.Update(m_now);
    if (m_now - peer.spokenAt >= (peer.isConnected ? PingAgain : AskAgain)) {
        NetDataWriter time;
        time.Put(m_now);
        Say(peer, peer.isConnected ? Kind::Ping : Kind::Ask, peer.isConnected ? time.Bytes : peer.key);
        peer.spokenAt = m_now;
    }
    if (peer.error != 0) {
        m_events.push_back({.kind = UdpEvent::Error, .peer = id, .endPoint = peer.endPoint, .error = peer.error});
        Lose(found, DisconnectReason::HostUnreachable);
    } else if (m_now - peer.heardAt > (peer.isConnected ? LongestSilence : LongestSearch)) {
        Lose(found, peer.isConnected ? DisconnectReason::Timeout : DisconnectReason::ConnectionFailed);
    }
}

std::optional<UdpEvent> UdpPeers::Next() {
    if (m_events.empty()) return std::nullopt;
    UdpEvent event = std::move(m_events.front());
    m_events.pop_front();
    return event;
}

void UdpPeers::Input(const EndPoint& from, std::string_view datagram) {
    if (datagram.empty()) return;
    const auto kind = static_cast<Kind>(datagram[0]);
    datagram.remove_prefix(1);
    if (kind == Kind::Unconnected || kind == Kind::Broadcast)
        return m_events.push_back({UdpEvent::Unconnected, -1, from, std::string(datagram), kind == Kind::Broadcast});
    try {
        Take(kind, from, datagram);
    } catch (const std::out_of_range&) {
        // Cut off, or from some other program.
    }
}

void UdpPeers::Take(Kind kind, const EndPoint& from, std::string_view datagram) {
    NetDataReader reader(datagram);
    const auto conversation = reader.Get<uint32_t>();
    auto peer = std::ranges::find_if(m_peers, [&](const auto& known) {
        return known.second.conversation == conversation && known.second.endPoint == from;
    });
    if (kind == Kind::Ask && peer == m_peers.end()) {
        if (!m_accept || !m_accept(from, std::string(reader.Rest()))) {
            NetDataWriter answer;
            answer.Put(static_cast<uint8_t>(Kind::Rejected));
            answer.Put(conversation);
            m_socket.Send(from, answer.Bytes);
            return;
        }
        peer = Add(from, conversation, "", MostPiecesOfStrangers);
        peer->second.isConnected = true;
        m_events.push_back({UdpEvent::Connected, peer->first, from});
    }
    if (peer == m_peers.end()) return;
    peer->second.heardAt = m_now;
    TakeFrom(peer, kind, kind == Kind::Piece ? datagram : reader.Rest());
}

void UdpPeers::TakeFrom(Peers::iterator found, Kind kind, std::string_view rest) {
    auto& [id, peer] = *found;
    if (kind == Kind::Bye) return Lose(found, DisconnectReason::RemoteConnectionClose);
    if (!peer.isConnected) {
        if (kind == Kind::Rejected) return Lose(found, DisconnectReason::ConnectionRejected);
        if (kind != Kind::Accepted) return;
        peer.isConnected = true;
        return m_events.push_back({UdpEvent::Connected, id, peer.endPoint});
    }
    if (kind == Kind::Ask) Say(peer, Kind::Accepted); // again for every repeated request
    if (kind == Kind::Ping) Say(peer, Kind::Pong, rest.substr(0, sizeof m_now));
    if (kind == Kind::Pong) peer.ping = static_cast<int>(m_now - NetDataReader(rest).Get<uint32_t>());
    if (kind != Kind::Piece) return;
    peer.messages.Input(rest, m_now);
    while (std::optional<std::string> message = peer.messages.Receive())
        m_events.push_back({UdpEvent::Received, id, peer.endPoint, std::move(*message)});
}
}
