#include "client/peers/NetworkClientManager.h"
#include "engine/object/Log.h"

namespace PeerNetManager {

bool NetworkClientManager::Connect(const std::string& address, int port) {
    if (IsConnected()) return Log::Error("client is connected!"), false;
    if (!m_transport) return false;
    m_transport->Disconnect(std::exchange(m_connectionId, -1)); // an attempt elsewhere
    Log::Info("Client connecting to ", address, ":", port);
    m_connectionId = m_transport->Connect(address, port);
    m_connectState = NetConnectState::Connecting;
    return true;
}

void NetworkClientManager::Disconnect() {
    Log::Info("Client Disconnect");
    if (m_transport) m_transport->Disconnect(m_connectionId);
}

void NetworkClientManager::Stop() {
    NetworkManagerBase::Stop();
    m_connectState = NetConnectState::DisConnected;
}

void NetworkClientManager::Update(float seconds) {
    NetworkManagerBase::Update(seconds);
    discovery.Update(seconds);
}

void NetworkClientManager::OnConnected(int64_t id) {
    Log::Info("Client Peer Connected ! connectionId :", id);
    m_connectState = NetConnectState::Connected;
    OnClientConnected();
}

void NetworkClientManager::OnDisconnect(int64_t id, DisconnectReason info) {
    if (id != m_connectionId) return;
    Log::Info("Client DisconnectedEvent :", id, " disconnectInfo:", EnumName(info));
    m_connectState = NetConnectState::DisConnected;
    OnDisconnected(info);
}
}
