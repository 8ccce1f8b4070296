#pragma once
#include "client/peers/NetworkManagerBase.h"
#include "engine/object/Log.h"

namespace PeerNetManager {

/// A program's end, which tools connect with.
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

    Signal<int64_t, DisconnectReason> OnPeerDisconnected;

private:
    void OnDisconnect(int64_t id, DisconnectReason info) override { OnPeerDisconnected(id, info); }
};
}
