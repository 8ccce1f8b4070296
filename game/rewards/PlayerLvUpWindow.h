#pragma once
#include "client/ui/ScreenWindow.h"

/// Celebrates a new level of the player, each once.
class PlayerLvUpWindow : public ScreenWindow<PlayerLvUpWindow, class PlayerLvUpCtrl> {
public:
    static void OpenWindow();
};
