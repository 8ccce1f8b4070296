#pragma once
#include "client/ui/ScreenWindow.h"

/// Sends commands to a game server that takes them: gold, items, heroes, missions. A button that can be dragged aside
/// opens its panel.
class UIGMWindow : public ScreenWindow<UIGMWindow, class UIGMCtrl> {};
