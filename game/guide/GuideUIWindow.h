#pragma once
#include "client/ui/ScreenWindow.h"

/// Shows the tutorial's present step: everything else in the dark, a hand, and what the cat says.
class GuideUIWindow : public ScreenWindow<GuideUIWindow, class GuideUICtrl> {};
