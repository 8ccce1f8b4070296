#pragma once
#include "client/ui/ScreenWindow.h"

/// The formation as it once was made, without a battlefield. No screen leads here any more.
class WarEmbattleWindow : public ScreenWindow<WarEmbattleWindow, class WarEmbattleCtrl> {
    Routine EnterAnim() override;
    Routine ExitAnim() override;
    Routine Fade(float from, float to);
};
