#pragma once
#include "practice/Feature.h"

namespace practice {
/// Whatever the player's level would open later is open from now on.
void OpenAllFunctions(Player& player, Replies& replies);
}
