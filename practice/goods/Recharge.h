#pragma once
#include "practice/Player.h"

struct chargeCSVData;

namespace practice {

/// What a player has paid, for the limits that minors have.
struct Recharges {
    int age = 30;
    int64_t paidThisMonth = 0; // yuan
    int month = 0;             // since 1970
};
DESCRIBE(Recharges, age, paidThisMonth, month)

/// Gives the player what was paid for.
void Credit(Player& player, const chargeCSVData& offer);
}
