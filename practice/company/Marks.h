#pragma once
#include "practice/Feature.h"

namespace practice {

/// An event by which features name what waits for the player: the red points of the game, by `RedPointType`, each with
/// its detail. Clients keep a mark until the player has looked, so a feature adds only what waits now.
struct FindMarks {
    std::map<int, std::string>& marks;
    void Add(int type, std::string detail = {}) const { marks[type] = std::move(detail); }
};
}
