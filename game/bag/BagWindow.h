#pragma once
#include "client/ui/ScreenWindow.h"

/// What the player owns, and what can be done with it.
class BagWindow : public ScreenWindow<BagWindow, class BagCtrl> {};

/// Asks how many of something in the bag are to be sold.
class UseItemWindow : public ScreenWindow<UseItemWindow, class UseItemCtrl> {
public:
    static void OpenWindow(int item);
};
