#pragma once
#include "engine/object/Describe.h"
#include <cstdint>

namespace practice {

/// What a player has paid, for the limits that minors have.
struct Recharges {
    int age = 30;
    int64_t paidThisMonth = 0; // yuan
    int month = 0;
};
DESCRIBE(Recharges, age, paidThisMonth, month)
}
