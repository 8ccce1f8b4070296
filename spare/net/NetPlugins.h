#pragma once
#include "client/net/HeartBeatBase.h"
#include "engine/device/Echo.h"
#include "engine/object/Ref.h"
#include "spare/net/NetClientManager.h"

/// Raises what comes as the same events as the game's own links do, and keeps the client going frame by frame until the
/// game ends.
class MessageDispatcherNetPlugin : public NetPluginBase, public Tracked {
public:
    MessageDispatcherNetPlugin();

private:
    void OnReceiveMsg(const NetWorkMessage& message) override;
    void OnConnectStateChange(NetworkState status) override;
};

/// Ends the connection when the server no longer answers.
class HeartBeatNetPlugin : public NetPluginBase {
public:
    explicit HeartBeatNetPlugin(float spaceTime = 3000) : m_heartBeat(spaceTime) {}

private:
    void Update(float seconds) override;
    void OnReceiveMsg(const NetWorkMessage& message) override;
    void OnConnectStateChange(NetworkState) override { m_heartBeat.Reset(); }
    HeartBeatBase m_heartBeat;
};

/// Measures again and again how far away the server is.
class PingNetPlugin : public NetPluginBase {
public:
    int64_t Ping = 0; // milliseconds, as the last answer had it

private:
    void Update(float seconds) override;
    std::unique_ptr<Echo> m_echo;
};

/// Counts messages.
class StatisticalNetPlugin : public NetPluginBase {
public:
    uint64_t PacketsSent = 0, PacketsReceived = 0;

private:
    void OnSendMsg(const std::string&, const Value&) override { ++PacketsSent; }
    void OnReceiveMsg(const NetWorkMessage&) override { ++PacketsReceived; }
};
