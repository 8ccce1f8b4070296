#pragma once
#include "practice/goods/Gift.h"

namespace practice {
/// Writes the player a letter: a row of the table mail, what fills its places, and what lies in it.
void SendMail(Player& player, int letter, const std::vector<std::string>& values, const Gift& gift, Replies& replies);
}
