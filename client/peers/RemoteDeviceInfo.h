#pragma once
#include "client/peers/UdpSocket.h"
#include "engine/object/Describe.h"
#include "engine/object/Signal.h"

namespace PeerNetManager {

/// The name under which a running game is found.
struct RemoteDeviceInfo {
    std::string appName, appVersion, deviceName, deviceModel;
    int platform = -1;

    static RemoteDeviceInfo GetLocalDeviceInfo();
    bool operator==(const RemoteDeviceInfo&) const = default;
};
DESCRIBE(RemoteDeviceInfo, appName, appVersion, deviceName, deviceModel, platform)

/// A game that answers, and where.
struct RemoteTagetInfo {
    RemoteDeviceInfo info;
    std::string address, addressV6; // one at least
    int port = 0;
    float timeOut = 0; // seconds until it counts as gone

    const std::string& Address() const { return address.empty() ? addressV6 : address; }
    std::string ToString() const;
};

/// The games that have answered of late.
class DiscoveryPeersHandler {
public:
    void OnAnswer(const EndPoint& from, const std::string& name);
    void Update(float seconds);
    const std::vector<RemoteTagetInfo>& Peers() const { return m_peers; }

    Signal<const RemoteTagetInfo&> OnServerDiscover, OnServerLoseFind;

private:
    std::vector<RemoteTagetInfo> m_peers;
};
}
