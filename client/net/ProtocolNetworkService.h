#pragma once
#include "client/net/INetworkInterface.h"
#include "client/protocol/Frames.h"

/// The format of the game server: envelopes in frames. Messages that are known only by the name of their type are
/// written in the byte protocol.
class ProtocolNetworkService : public INetworkInterface {
public:
    void Connect() override { m_cutter.Clear(); }
    bool SpiltMessage(std::string_view bytes, NetworkNews& news) override;
    std::string PackMessage(const std::string& type, const Value& data) const override;

private:
    FrameCutter m_cutter;
};
