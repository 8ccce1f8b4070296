#include "client/peers/NetworkManagerBase.h"
#include "engine/object/Guard.h"

namespace PeerNetManager {
namespace {
constexpr int EventsPerFrame = 100;
constexpr float DiscoveryDelay = 0.6f;
}

void NetworkManagerBase::Update(float seconds) {
    if (m_transport) m_transport->Update();
    for (int i = 0; i < EventsPerFrame && m_transport; ++i) {
        const std::optional<TransportEventData> event = m_transport->Receive();
        if (!event) break;
        const bool isStranger = m_isServer && !PlayerManager::IsLogin(event->connectionId);
        const Log::Ration ration(isStranger ? &m_linesAboutStrangers : nullptr);
        Guard(name, [&] { Take(*event); });
    }
    m_untilDiscovery -= seconds;
    if (m_untilDiscovery > 0 || !m_transport) return;
    m_untilDiscovery = DiscoveryDelay;
    m_transport->SendDiscoveryRequest();
}

void NetworkManagerBase::Take(const TransportEventData& event) {
    switch (event.type) {
    case ENetworkEvent::DataEvent: return msgManager.ReadPacket(event.connectionId, event.data);
    case ENetworkEvent::ConnectEvent: return OnConnected(event.connectionId);
    case ENetworkEvent::DisconnectEvent:
        Log::Info("OnPeerDisconnected:", event.endPoint.ToString());
        Log::Info("[", name, "] ::OnPeerDisconnected peer.ConnectionId: ", event.connectionId,
                  " disconnectInfo.Reason: ", EnumName(event.disconnectInfo));
        return OnDisconnect(event.connectionId, event.disconnectInfo);
    case ENetworkEvent::ErrorEvent:
        return Log::Error("[", name, "] ::OnNetworkError endPoint: ", event.endPoint.ToString(), " socketErrorCode ",
                          event.socketError);
    case ENetworkEvent::DiscoveryEvent: return DiscoverServer(event.endPoint, event.data);
    }
}
}
