#pragma once
#include "practice/Feature.h"

namespace practice {

struct Tower {
    int highest = 0; // floor that was won
};
DESCRIBE(Tower, highest)

/// A floor of the tower was won for the first time.
struct FloorWon {
    int floor;
};
}
