#pragma once
#include "client/ui/FadingWindow.h"
#include "client/ui/ScreenWindow.h"

/// Remarks fly over a story. Whichever is pointed at waits.
class BulletScreenWindow : public Fading<ScreenWindow<BulletScreenWindow, class BulletScreenCtrl>> {
    Routine ExitAnim() override;
};

/// Where the player writes one, for this screen alone. It comes and goes with them.
class BulletScreenControlWindow
    : public Fading<ScreenWindow<BulletScreenControlWindow, class BulletScreenControlCtrl>> {};
