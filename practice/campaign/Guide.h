#pragma once
#include "practice/Feature.h"

namespace practice {

/// How far the player is in the tutorial.
struct Guides {
    std::map<int, int> states; // `GuideState` by row of guide_condition
};
DESCRIBE(Guides, states)

/// Ends the whole tutorial for this player.
void EndGuides(Player& player);
}
