#pragma once
#include "client/peers/MessageManager.h"
#include "client/peers/PeerNetTransport.h"

namespace PeerNetManager {

/// One end of the connection between a developers' tool and a program. Everything happens inside of `Update`.
class NetworkManagerBase : public Tracked {
public:
    /// False after `Stop`: it can't start again.
    bool Start() { return m_transport && m_transport->Start(); }
    virtual void Stop() { m_transport.reset(); }
    virtual void Update(float seconds);

    /// False when it can't be sent.
    template<class T> bool SendData(int64_t id, const T& message) {
        return m_transport && m_transport->Send(id, msgManager.SerializeMsg(message));
    }
    const PeerNetTransport* Transport() const { return m_transport.get(); }

    const std::string name;
    MessageManager msgManager;

protected:
    NetworkManagerBase(std::string name, std::unique_ptr<PeerNetTransport> transport, bool isServer)
        : name(std::move(name)), msgManager(isServer), m_transport(std::move(transport)), m_isServer(isServer) {}

    virtual void OnConnected(int64_t /*id*/) {}
    virtual void OnDisconnect(int64_t id, DisconnectReason info) = 0;
    virtual void DiscoverServer(const EndPoint&, const std::string& /*text*/) {}

    std::unique_ptr<PeerNetTransport> m_transport;

private:
    void Take(const TransportEventData& event);
    const bool m_isServer;
    float m_untilDiscovery = 0;
    int m_linesAboutStrangers = 50; // that may still be logged
};
}
