#pragma once
#include "client/ui/ScreenWindow.h"

/// The half of the main screen with the ways into the game: the map, heroes, quests, the bag, recruiting, the tower.
class main02Window : public ScreenWindow<main02Window, class main02Ctrl> {};
