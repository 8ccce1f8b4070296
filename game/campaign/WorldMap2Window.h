#pragma once
#include "client/ui/ScreenWindow.h"

enum class LevelType;

/// The map with the chapters of the present mode. Each opening asks the server for it anew.
class WorldMap2Window : public ScreenWindow<WorldMap2Window, class WorldMap2Ctrl> {
public:
    static Ref<WorldMap2Window> OpenWindow();
    /// Shows the chapters of another mode, where the map is open and the player may play them.
    static void Turn(LevelType mode);
};
