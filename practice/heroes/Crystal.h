#pragma once
#include "practice/heroes/Heroes.h"

namespace practice {

/// The shared crystal lends its level, that of the weakest of the best heroes, to each hero in it.
struct CrystalPlace {
    int64_t hero = 0;
    int64_t restsUntil = 0; // after a hero has left, the place stays empty until then
};
DESCRIBE(CrystalPlace, hero, restsUntil)
struct Crystal {
    std::vector<CrystalPlace> places; // that are open
    std::string question;             // that the player has still to answer
    int questionPlace = 0;
};
DESCRIBE(Crystal, places, question, questionPlace)

/// For a hero that the player no longer has.
void LeaveCrystal(Player& player, int64_t hero, Replies& replies);
}
