#pragma once
#include "client/ui/ScreenWindow.h"

/// The map as it once was: four places, a chapter each. They lead into the present chapter screen.
class WorldMapWindow : public ScreenWindow<WorldMapWindow, class WorldMapCtrl> {};
