#include "client/peers/RemoteDeviceInfo.h"
#include "client/values/SimpleJsonUtils.h"
#include "engine/device/Device.h"

namespace PeerNetManager {
namespace {
constexpr float TimeOut = 3;
constexpr size_t MostPeers = 100; // anybody on the network may say that he is one

int PlatformCode(std::string_view name) {
    constexpr std::pair<std::string_view, int> Codes[] = {
        {"OSXPlayer", 1}, {"WindowsPlayer", 2}, {"IPhonePlayer", 8}, {"Android", 11}, {"LinuxPlayer", 13}};
    const auto found = std::ranges::find(Codes, name, &std::pair<std::string_view, int>::first);
    return found == std::end(Codes) ? -1 : found->second;
}
}

RemoteDeviceInfo RemoteDeviceInfo::GetLocalDeviceInfo() {
    const DeviceFacts& device = Device::Facts();
    return {device.productName, device.version, device.name, device.model, PlatformCode(device.platform)};
}

std::string RemoteTagetInfo::ToString() const {
    return Str("Name:", info.appName, " Ip:", address, ",", addressV6, " port:", port);
}

void DiscoveryPeersHandler::OnAnswer(const EndPoint& from, const std::string& name) {
    const std::optional<RemoteDeviceInfo> info = SimpleJsonUtils::FromJson<RemoteDeviceInfo>(name);
    if (!info) return;
    auto peer = std::ranges::find(m_peers, *info, &RemoteTagetInfo::info);
    const bool isNew = peer == m_peers.end();
    if (isNew && m_peers.size() == MostPeers) return;
    if (isNew) peer = m_peers.insert(peer, {.info = *info, .port = from.port});
    peer->timeOut = TimeOut;
    (from.IsV6() ? peer->addressV6 : peer->address) = from.ip;
    if (isNew) OnServerDiscover(RemoteTagetInfo(*peer));
}

void DiscoveryPeersHandler::Update(float seconds) {
    std::vector<RemoteTagetInfo> gone;
    std::erase_if(m_peers, [&](RemoteTagetInfo& peer) {
        peer.timeOut -= seconds;
        if (peer.timeOut <= 0) gone.push_back(peer);
        return peer.timeOut <= 0;
    });
    for (const RemoteTagetInfo& peer : gone) OnServerLoseFind(peer);
}
}
