#include "client/peers/PlayerManager.h"
#include "engine/object/Service.h"
#include <algorithm>

namespace PeerNetManager {
namespace {
struct State {
    std::vector<PlayerPtr> players;
};
}

bool PlayerManager::IsLogin(const std::string& playerID) {
    return std::ranges::any_of(Service<State>().players,
                               [&](const auto& player) { return player->playerID == playerID; });
}
PlayerPtr PlayerManager::GetPlayer(int64_t connectionId) {
    for (const PlayerPtr& player : Service<State>().players)
        if (player->connectionId == connectionId) return player;
    return nullptr;
}
void PlayerManager::AddPlayer(PlayerPtr player) { Service<State>().players.push_back(std::move(player)); }
void PlayerManager::RemovePlayer(const Player& player) {
    std::erase_if(Service<State>().players, [&](const auto& other) { return other.get() == &player; });
}
std::vector<PlayerPtr> PlayerManager::GetAllPlayers() { return Service<State>().players; }
}
