#include "client/peers/MessageManager.h"
#include "engine/object/Log.h"

namespace PeerNetManager {

void MessageManager::ReadPacket(int64_t connectionId, std::string_view packet) const {
    NetDataReader reader(packet);
    const auto key = reader.Get<std::string>();
    const PlayerPtr player = m_isServer ? PlayerManager::GetPlayer(connectionId) : nullptr;
    auto found = m_handlers.find(key);
    if (found != m_handlers.end() && m_isServer && !player) return Log::Error("No Login cant use msg:", key);
    if (found == m_handlers.end()) {
        found = m_noLoginHandlers.find(key);
        if (found == m_noLoginHandlers.end()) return;
    }
    found->second({key, connectionId, reader.Rest(), player});
}
}
