#pragma once
#include "client/ui/ScreenWindow.h"

/// Shows the tutorial's present step: everything else in the dark, a hand, and what the cat says.
class GuideUIWindow : public ScreenWindow<GuideUIWindow, class GuideUICtrl> {
    Routine EnterAnim() override { co_return; } // its hand and its hole lie over other windows' controls
};
