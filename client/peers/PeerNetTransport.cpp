#include "client/peers/PeerNetTransport.h"
#include "client/peers/NetData.h"
#include "engine/device/Hosts.h"
#include "engine/object/Log.h"

namespace PeerNetManager {
namespace {
constexpr uint16_t DiscoveryTag = 11111;
constexpr int NoServer = -1;

/// The text of a call; none for bytes that are no call.
std::optional<std::string> ReadCall(std::string_view bytes) try {
    NetDataReader reader(bytes);
    if (reader.Get<uint16_t>() != DiscoveryTag) return std::nullopt;
    return reader.Get<std::string>();
} catch (const std::out_of_range&) {
    return std::nullopt;
}
}

PeerNetTransport::PeerNetTransport(int port, std::string address)
    : m_isServer(port != NoServer),
      m_port(std::max(port, 0)),
      m_address(std::move(address)),
      m_peers([this](const EndPoint&, const std::string& key) {
          return m_isServer && m_peers.PeersCount() < PeerLimit && key == m_connectKey;
      }) {}

std::unique_ptr<PeerNetTransport> PeerNetTransport::Client(std::string address) {
    return std::make_unique<PeerNetTransport>(NoServer, std::move(address));
}

PeerNetTransport& PeerNetTransport::SetDiscoveryServer(bool isOn, int port) {
    m_isDiscovering = isOn;
    m_discoveryPort = port;
    return *this;
}
PeerNetTransport& PeerNetTransport::SetBroadcastData(std::string text) {
    m_broadcastData = std::move(text);
    return *this;
}
PeerNetTransport& PeerNetTransport::SetConnectKey(std::string key) {
    m_connectKey = std::move(key);
    return *this;
}

bool PeerNetTransport::Start() {
    const bool isStarted = m_peers.Start(m_address, m_port);
    if (isStarted) Log::Info(m_isServer ? "NetManager start!" : "NetManager Client start!");
    return isStarted;
}

int64_t PeerNetTransport::Connect(const std::string& address, int port) {
    return m_peers.Connect({Hosts::Find(address).front().ip, port}, m_connectKey);
}

std::string PeerNetTransport::AddressOf(int64_t id) const {
    const EndPoint* const place = m_peers.AddressOf(id);
    return place ? place->ToString() : "";
}

std::string PeerNetTransport::Call() const {
    NetDataWriter call;
    call.Put(DiscoveryTag);
    call.Put(m_broadcastData);
    return std::move(call.Bytes);
}

void PeerNetTransport::SendDiscoveryRequest() {
    if (m_isDiscovering) m_peers.Broadcast(m_discoveryPort, Call());
}

std::optional<TransportEventData> PeerNetTransport::Receive() {
    while (std::optional<UdpEvent> event = m_peers.Next())
        if (std::optional<TransportEventData> data = ToEvent(std::move(*event))) return data;
    return std::nullopt;
}

std::optional<TransportEventData> PeerNetTransport::ToEvent(UdpEvent&& event) {
    TransportEventData data{ENetworkEvent::DataEvent,  event.peer, std::move(event.bytes), event.reason,
                            std::move(event.endPoint), event.error};
    switch (event.kind) {
    case UdpEvent::Received: return data;
    case UdpEvent::Connected: data.type = ENetworkEvent::ConnectEvent; return data;
    case UdpEvent::Error: data.type = ENetworkEvent::ErrorEvent; return data;
    case UdpEvent::Disconnected: data.type = ENetworkEvent::DisconnectEvent; return data;
    case UdpEvent::Unconnected: break;
    }
    std::optional<std::string> call = ReadCall(data.data);
    if (!call) return std::nullopt;
    if (m_isServer) {
        if (event.isBroadcast) m_peers.SendUnconnected(data.endPoint, Call());
        return std::nullopt;
    }
    data.type = ENetworkEvent::DiscoveryEvent;
    data.data = std::move(*call);
    return data;
}
}
