#pragma once
#include "practice/Feature.h"

namespace practice {

/// The player drew so many heroes.
struct Recruited {
    int count;
};

/// Draws from a pool without a price, as a token does.
void Recruit(Player& player, int pool, int count, Replies& replies);
/// For the tutorial, whose heroes are fixed.
void RecruitThese(Player& player, int pool, const std::vector<int>& heroes, Replies& replies);
}
