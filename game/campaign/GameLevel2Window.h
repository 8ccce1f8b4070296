#pragma once
#include "client/ui/ScreenWindow.h"

/// The missions of the present chapter, as the server told last. `LevelRoad::OpenChapter` asks for them first.
class GameLevel2Window : public ScreenWindow<GameLevel2Window, class GameLevel2Ctrl> {
public:
    /// With the currency bar, which it closes too.
    static Ref<GameLevel2Window> OpenWindow();
    static void CloseWindow();
};
