#include "client/remote/PeerNetServer.h"

namespace VeskRemoteConsole {
namespace {
struct State {
    std::unique_ptr<NetworkServerManager> netManager;
    ServiceManager services; // goes first: it uses the other
};
}

NetworkServerManager* PeerNetServer::NetManager() { return Service<State>().netManager.get(); }
ServiceManager& PeerNetServer::Services() { return Service<State>().services; }

void PeerNetServer::SetNetworkServerManager(const std::string& discoveryName, int port, const std::string& address) {
    Stop();
    auto transport = std::make_unique<PeerNetTransport>(port, address);
    transport->SetBroadcastData(discoveryName);
    auto& [netManager, services] = Service<State>();
    netManager = std::make_unique<NetworkServerManager>(std::move(transport));
    services.Init(*netManager);
}

void PeerNetServer::Start() {
    if (!NetManager()) throw std::runtime_error("no SetNetworkServerManager!");
    Services().StartAll();
    if (NetManager()->Start()) return;
    Stop();
    throw std::runtime_error("its port is taken; --console-at ADDRESS:PORT names another");
}

void PeerNetServer::Update(float seconds) {
    if (!NetManager()) return;
    NetManager()->Update(seconds);
    Services().Update(seconds);
}

void PeerNetServer::Stop() {
    if (!NetManager()) return;
    Services().StopAll();
    NetManager()->Stop();
    Service<State>().netManager.reset();
}
}
