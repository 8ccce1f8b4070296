#include "client/net/bytes/ByteProtocolService.h"
#include "client/assets/ResourceManager.h"
#include "engine/assets/AssetService.h"
#include "engine/object/Guard.h"

namespace {
struct Loaded {
    std::shared_ptr<const ByteProtocol> protocol;
};
}

std::shared_ptr<const ByteProtocol> ByteProtocolService::FromAssets() {
    auto& protocol = AssetService<Loaded>().protocol;
    if (!protocol)
        protocol = std::make_shared<ByteProtocol>(ResourceManager::LoadText("ProtocolInfo"),
                                                  ResourceManager::LoadText("MethodInfo"));
    return protocol;
}

bool ByteProtocolService::SpiltMessage(std::string_view bytes, NetworkNews& news) {
    m_pending += bytes;
    size_t used = 0;
    while (m_pending.size() - used >= 2) {
        const auto byte = [&](size_t i) { return static_cast<uint8_t>(m_pending[used + i]); };
        const size_t size = 2 + (byte(0) << 8 | byte(1));
        if (m_pending.size() - used < size) break;
        Guard("byte protocol", [&] {
            auto [type, data] = m_protocol->Read(m_pending.substr(used, size));
            news.messages.push_back({std::move(type), 0, std::move(data)});
        });
        used += size;
    }
    m_pending.erase(0, used);
    return true;
}
