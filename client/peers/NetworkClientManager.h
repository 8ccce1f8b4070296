#pragma once
#include "client/peers/NetworkManagerBase.h"
#include "client/peers/RemoteDeviceInfo.h"

namespace PeerNetManager {

enum class NetConnectState { Connecting = 0, Connected = 1, DisConnected = 2 };

/// A tool's end: it finds servers on the local network, and is connected with one of them at a time.
class NetworkClientManager : public NetworkManagerBase {
public:
    explicit NetworkClientManager(std::unique_ptr<PeerNetTransport> transport)
        : NetworkManagerBase("Client", std::move(transport), false) {}

    /// False when it is connected already. Throws when the address isn't found.
    bool Connect(const std::string& address, int port);
    void Disconnect();
    void Stop() override;
    void Update(float seconds) override;
    template<class T> bool Send(const T& message) { return SendData(m_connectionId, message); }

    bool IsConnected() const { return m_connectState == NetConnectState::Connected; }
    NetConnectState ConnectState() const { return m_connectState; }

    DiscoveryPeersHandler discovery;
    Signal<> OnClientConnected;
    Signal<DisconnectReason> OnDisconnected;

private:
    void OnConnected(int64_t id) override;
    void OnDisconnect(int64_t id, DisconnectReason info) override;
    void DiscoverServer(const EndPoint& from, const std::string& text) override { discovery.OnAnswer(from, text); }

    int64_t m_connectionId = -1;
    NetConnectState m_connectState = NetConnectState::DisConnected;
};
}
