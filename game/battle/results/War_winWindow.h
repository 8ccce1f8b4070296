#pragma once
#include "client/ui/ScreenWindow.h"

/// A battle is won: first what it brought, then who fought, and how far the player's level has come.
class War_winWindow : public ScreenWindow<War_winWindow, class War_winCtrl> {};
