#pragma once
#include <string>

/// A level as cards, figures and the player's own bar show it: "12級".
std::string LevelText(int level);
