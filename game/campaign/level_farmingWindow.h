#pragma once
#include "client/ui/ScreenWindow.h"

/// Asks how often the chosen mission, which was passed in a hard chapter, is to be swept.
class level_farmingWindow : public ScreenWindow<level_farmingWindow, class Level_farmingCtrl> {};

/// Shows what sweeping brought, one sweep after the other. It opens on the server's answer.
class level_farming_resultWindow : public ScreenWindow<level_farming_resultWindow, class Level_farming_resultCtrl> {
public:
    static void OpenWindow();
};
