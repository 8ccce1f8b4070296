#include "client/net/PairSocket.h"
#include "engine/device/Hosts.h"
#include "engine/object/Service.h"

namespace {
struct Network {
    std::function<std::shared_ptr<PairEnd>(const ServerAddress&)> answer;
};
}

void PairEnd::ReplaceNetwork(std::function<std::shared_ptr<PairEnd>(const ServerAddress&)> answer) {
    Hosts::Replace(answer ? [](const std::string& host) { return std::vector<HostAddress>{{host}}; }
                          : std::function<std::vector<HostAddress>(const std::string&)>());
    Service<Network>().answer = std::move(answer);
}

void PairEnd::Send(std::string_view bytes) {
    if (m_client && !m_client->OnBytes(bytes)) Close();
}

void PairEnd::Close() {
    if (SocketOwner* client = std::exchange(m_client, nullptr)) client->OnStatus(NetworkState::ConnectBreak);
}

PairSocket::PairSocket(const ServerAddress& address, SocketOwner& owner)
    : m_server(Service<Network>().answer(address)) {
    if (m_server) m_server->m_client = &owner;
    owner.OnStatus(m_server ? NetworkState::Connected : NetworkState::FaildToConnect);
}

PairSocket::~PairSocket() {
    if (m_server) m_server->m_client = nullptr;
}

void PairSocket::Send(std::string_view bytes) {
    if (m_server && m_server->IsOpen()) m_server->m_received += bytes;
}

void PairSocket::Step(float seconds) {
    m_sinceTick += std::chrono::duration<float>(seconds);
    for (; m_sinceTick >= SocketOwner::TickTime; m_sinceTick -= SocketOwner::TickTime)
        if (m_server && m_server->IsOpen() && !m_server->m_client->OnTick(*this)) m_server->Close();
}

bool PairSocket::IsInUse() { return Service<Network>().answer != nullptr; }
