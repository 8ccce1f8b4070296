#pragma once
#include "practice/Feature.h"

namespace practice {
/// Runs a developer's command, such as "!givemoney 1 500"; refuses an unknown one.
void RunCommand(Player& player, std::string_view command, Replies& replies);

/// Makes a new guest one who has played for a while. What he did meanwhile stands in people.json, as commands.
void Settle(Player& guest);
}
