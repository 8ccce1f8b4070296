#pragma once
#include "client/net/INetworkInterface.h"
#include "client/net/bytes/ByteProtocol.h"

/// The byte protocol in both directions.
class ByteProtocolService : public INetworkInterface {
public:
    explicit ByteProtocolService(std::shared_ptr<const ByteProtocol> protocol = FromAssets())
        : m_protocol(std::move(protocol)) {}
    /// From the texts "ProtocolInfo" and "MethodInfo"; one that is missing counts as empty.
    static std::shared_ptr<const ByteProtocol> FromAssets();

    void Connect() override { m_pending.clear(); }
    bool SpiltMessage(std::string_view bytes, NetworkNews& news) override;
    std::string PackMessage(const std::string& type, const Value& data) const override {
        return m_protocol->Write(type, data);
    }

private:
    std::shared_ptr<const ByteProtocol> m_protocol;
    std::string m_pending;
};
