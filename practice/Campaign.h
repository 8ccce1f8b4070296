#pragma once
#include "practice/Feature.h"

namespace practice {

struct Campaign {
    std::map<int, int> won; // missions that were passed, and how often
};
DESCRIBE(Campaign, won)

inline bool HasWon(Player& player, int mission) { return player.Of<Campaign>().won.contains(mission); }

/// A level of the map was passed, by a fight or by its story.
struct MissionWon {
    int mission;
    bool isFirst;
};
}
