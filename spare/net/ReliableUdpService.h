#pragma once
#include "client/net/SocketBase.h"
#include "client/peers/ReliableUdp.h"

/// A link's socket over UDP. It has no thread: everything happens in the link's frames. Each message comes whole.
///
///     Link link(std::make_unique<ByteProtocolService>(), MakeSocketOf<ReliableUdpService>);
class ReliableUdpService final : public SocketBase {
public:
    ReliableUdpService(const ServerAddress& address, SocketOwner& owner);
    ~ReliableUdpService() override;
    void Send(std::string_view bytes) override { m_reliableUdp.Send(bytes); }
    void Step(float seconds) override;

private:
    void End();

    SocketOwner& m_owner;
    const int m_socket;
    PeerNetManager::ReliableUdp m_reliableUdp;
    std::chrono::duration<float> m_sinceTick{};
    bool m_hasEnded = false;
};
