#pragma once
#include "client/ui/ScreenWindow.h"

/// Shows the story at which `PlotManage` stands, from its opening to its end.
class PlotWindow : public ScreenWindow<PlotWindow, class PlotCtrl> {};

/// The same in an older design, with larger letters. It stays open after the story, until the code that opened it
/// closes it.
class UIPlotWindow : public ScreenWindow<UIPlotWindow, class UIPlotCtrl> {};
