#pragma once
#include "client/ui/ScreenWindow.h"

/// Who has come: a bottle from the sea that the player shakes until all its stars are lit, then the heroes.
class ShowCardWindow : public ScreenWindow<ShowCardWindow, class ShowCardCtrl> {};
