#pragma once
#include "client/ui/ScreenWindow.h"

/// A battle is lost: three ways to come back stronger.
class War_loseWindow : public ScreenWindow<War_loseWindow, class War_loseCtrl> {};
