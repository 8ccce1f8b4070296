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
    int sharedLevel = 0; // lent by the crystal; 0 for none
};
DESCRIBE(Hero, uuid, row, level, isLocked, sharedLevel)

struct Heroes {
    std::vector<Hero> all;
};
DESCRIBE(Heroes, all)

/// Why a hero is refused something: rows of the table sys_lang_sheet that no message has a name for.
enum HeroRefusal {
    NoRoomForHeroes = 29010,
    HeroIsGone,
    LevelsEnd,
    HeroIsLocked,
    CardsDontFit,
    LastHero,
    FirstLevel,
    CrystalPlaceIsTaken,
    CrystalNeedsHero,
    CrystalIsOpen
};

/// A hero has another level than before.
struct HeroRaised {
    int64_t uuid;
    int level;
};
/// A hero rose in quality.
struct HeroUpgraded {
    int64_t uuid;
};

/// The player's hero of that number; refuses when there is none.
Hero& FindHero(Player& player, int64_t uuid);
/// As clients see the hero, with all numbers that a fight goes by.
proto::HeroInfo Show(const Hero& hero);
/// How many more heroes the player has room for.
int FreePlaces(Player& player);
/// All new heroes are added here; refuses when the player has no room. `way` is a `GainHeroWay`.
Hero& AddHero(Player& player, int row, int way, Replies& replies);
}
