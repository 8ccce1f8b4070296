#pragma once
#include "client/ui/ScreenWindow.h"

/// The map with the chapters of the present mode. Each opening asks the server for it anew.
class WorldMap2Window : public ScreenWindow<WorldMap2Window, class WorldMap2Ctrl> {
public:
    static Ref<WorldMap2Window> OpenWindow();
};
