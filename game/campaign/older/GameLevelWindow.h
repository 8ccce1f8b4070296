#pragma once
#include "client/ui/ScreenWindow.h"

/// A chapter's missions as they once were shown: the one in the middle of the list is chosen. It leads along the same
/// road as the present screen.
class GameLevelWindow : public ScreenWindow<GameLevelWindow, class GameLevelCtrl> {
public:
    /// Asks for a chapter, for the present one when none is named. The currency bar comes along, and stays.
    static Ref<GameLevelWindow> OpenWindow(int stageId = 0);
};
