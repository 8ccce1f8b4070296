#pragma once
#include "practice/Feature.h"

namespace practice {
/// Opens all functions, whatever the player's level.
void OpenAllFunctions(Player& player, Replies& replies);
}
