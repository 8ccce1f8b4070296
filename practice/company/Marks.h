#pragma once
#include "practice/Feature.h"

namespace practice {

/// Who knows of something that waits adds its mark: the red points of the game, by `RedPointType`, each with its
/// detail. Clients keep a mark until the player has looked, so only what waits now may be named.
struct FindMarks {
    std::map<int, std::string>& marks;
    void Add(int type, std::string detail = {}) const { marks[type] = std::move(detail); }
};
}
