#pragma once
#include "client/ui/ScreenWindow.h"

/// Where new heroes are found.
class DrawCardWindow : public ScreenWindow<DrawCardWindow, class DrawCardCtrl> {};
