#pragma once
#include "client/ui/ScreenWindow.h"

/// What the older chapter screen can explain.
enum class CurrencyReminder { None, Diamond, Gold };

/// A chapter's missions as they once were shown: the one in the middle of the list is chosen. It leads along the same
/// road as the present screen.
class GameLevelWindow : public ScreenWindow<GameLevelWindow, class GameLevelCtrl> {
public:
    /// Asks for a chapter, for the present one when none is named. The currency bar comes along, and stays.
    static Ref<GameLevelWindow> OpenWindow(int stageId = 0);
    /// What a currency is good for and where it comes from, below its place in the bar.
    static void OpenReminder(CurrencyReminder currency);
};
