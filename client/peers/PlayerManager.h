#pragma once
#include <any>
#include <cstdint>
#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

namespace PeerNetManager {

/// A developer's tool that has logged in.
class Player {
public:
    Player(int64_t connectionId, std::string playerID) : connectionId(connectionId), playerID(std::move(playerID)) {}
    const int64_t connectionId;
    const std::string playerID;

    /// Values that services keep for this tool: one of each type.
    template<class T> void AddData(T value) { m_data[typeid(T)] = std::move(value); }
    /// None when there is none.
    template<class T> T* GetData() {
        const auto found = m_data.find(typeid(T));
        return found == m_data.end() ? nullptr : std::any_cast<T>(&found->second);
    }

private:
    std::unordered_map<std::type_index, std::any> m_data;
};
using PlayerPtr = std::shared_ptr<Player>;

/// The tools that are logged in at this program's server.
class PlayerManager {
public:
    static bool IsLogin(int64_t connectionId) { return GetPlayer(connectionId) != nullptr; }
    static bool IsLogin(const std::string& playerID);
    /// None for a connection that isn't logged in.
    static PlayerPtr GetPlayer(int64_t connectionId);
    static void AddPlayer(PlayerPtr player);
    static void RemovePlayer(const Player& player);
    static std::vector<PlayerPtr> GetAllPlayers();
};
}
