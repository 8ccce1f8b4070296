#pragma once
#include "client/peers/NetworkManagerBase.h"
#include "engine/object/Log.h"

namespace PeerNetManager {

/// A program's end, which tools connect with. Until they have logged in they are strangers, who cost next to nothing:
/// little memory, and a few lines of the log for all of them.
class NetworkServerManager : public NetworkManagerBase {
public:
    explicit NetworkServerManager(std::unique_ptr<PeerNetTransport> transport)
        : NetworkManagerBase("Server", std::move(transport), true) {}
    void Stop() override {
        NetworkManagerBase::Stop();
        Log::Info("[", name, "] PeerNetManager::OnStopServer");
    }
    template<class T> bool Send(int64_t id, const T& message) { return SendData(id, message); }
    template<class T> bool Send(const Player& player, const T& message) {
        return SendData(player.connectionId, message);
    }

    /// Somebody has logged in over this connection.
    void Admit(int64_t id) { m_transport->SetLongestPacket(id, 1'000'000); }

    Signal<int64_t, DisconnectReason> OnPeerDisconnected;

private:
    void OnConnected(int64_t id) override { m_transport->SetLongestPacket(id, 12'000); } // enough to log in
    void OnDisconnect(int64_t id, DisconnectReason info) override { OnPeerDisconnected(id, info); }
};
}
