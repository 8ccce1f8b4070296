#pragma once
#include "client/ui/ScreenWindow.h"

/// Shows the battle that the server reports, and leads to what came of it.
class WarWindow : public ScreenWindow<WarWindow, class WarCtrl> {};
