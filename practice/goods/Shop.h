#pragma once
#include "practice/Feature.h"

namespace practice {
/// The player bought something in a shop.
struct Bought {
    int goods, count;
};

/// How often, in the period that its limit is for.
int TimesBought(Player& player, int goods);
}
