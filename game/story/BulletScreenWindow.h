#pragma once
#include "client/ui/ScreenWindow.h"

/// Lets the remarks of other viewers fly over a story.
class BulletScreenWindow : public ScreenWindow<BulletScreenWindow, class BulletScreenCtrl> {};
