#pragma once
#include "practice/Feature.h"

namespace practice {
/// Does what a developer's command says, such as "!givemoney 1 500"; refuses what is none.
void RunCommand(Player& player, std::string_view command, Replies& replies);
}
