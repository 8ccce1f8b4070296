#pragma once
#include "client/ui/FadingWindow.h"
#include "client/ui/ScreenWindow.h"

/// The formation as it once was made, without a battlefield. No screen leads here any more.
class WarEmbattleWindow : public Fading<ScreenWindow<WarEmbattleWindow, class WarEmbattleCtrl>> {};
