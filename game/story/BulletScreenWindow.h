#pragma once
#include "client/ui/FadingWindow.h"
#include "client/ui/ScreenWindow.h"

/// Players' remarks move across the screen over a story. One under a pointer stops.
class BulletScreenWindow : public Fading<ScreenWindow<BulletScreenWindow, class BulletScreenCtrl>> {
    Routine ExitAnim() override;
};

/// The field where the player writes a remark, which only this device shows. It opens and closes with the remarks.
class BulletScreenControlWindow
    : public Fading<ScreenWindow<BulletScreenControlWindow, class BulletScreenControlCtrl>> {};
