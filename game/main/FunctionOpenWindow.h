#pragma once
#include "client/ui/FadingWindow.h"
#include "client/ui/ScreenWindow.h"

/// Presents a function of the game that has just opened, and leads there.
class FunctionOpenWindow : public Fading<ScreenWindow<FunctionOpenWindow, class FunctionOpenCtrl>> {
public:
    /// Opens when there is one that the player hasn't seen here.
    static void ShowNews();
};
