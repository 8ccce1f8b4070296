#pragma once
#include "client/net/INetworkInterface.h"
#include "client/net/secrecy/EncryptionService.h"

/// How the account server writes: JSON texts with '&' behind each, and another sign for each '&' inside. They may be
/// packed, and secured by a key. Messages that the server numbers (as "MsgCode") are handled once and in their order.
class JsonNetworkService : public INetworkInterface {
public:
    /// `packs`: long texts are sent packed. Those that come may always be.
    explicit JsonNetworkService(bool packs = false, EncryptionService encryption = {})
        : m_packs(packs), m_encryption(std::move(encryption)) {}

    ServerKind Server() const override { return ServerKind::Account; }
    void Connect() override;
    bool SpiltMessage(std::string_view bytes, NetworkNews& news) override;
    std::string PackMessage(const std::string& type, const Value& data) const override;

private:
    void TakePiece(const std::string& piece, NetworkNews& news);
    std::string Open(std::string piece) const;
    /// Whether a message of that number is still to be handled.
    bool IsNext(int64_t msgCode);

    const bool m_packs;
    const EncryptionService m_encryption;
    std::string m_buffer;  // what came after the last '&'
    int64_t m_msgCode = 0; // the next number
};
