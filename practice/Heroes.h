#pragma once
#include "practice/Feature.h"

namespace proto {
class HeroInfo;
}

namespace practice {

struct Hero {
    int64_t uuid = 0;
    int row = 0; // of the table character: the hero and the quality
    int level = 1;
    bool isLocked = false;
};
DESCRIBE(Hero, uuid, row, level, isLocked)

struct Heroes {
    std::vector<Hero> all;
};
DESCRIBE(Heroes, all)

/// The player's hero of that number; refuses when there is none.
Hero& FindHero(Player& player, int64_t uuid);
/// As clients see the hero, with all numbers that a fight goes by.
proto::HeroInfo Show(const Hero& hero);
/// `way` is a `GainHeroWay`.
Hero& AddHero(Player& player, int row, int way, Replies& replies);
}
