#pragma once
#include "client/ui/ScreenWindow.h"

/// Shows the story at which `PlotManage` stands, from its opening to its end.
class PlotWindow : public ScreenWindow<PlotWindow, class PlotCtrl> {};

/// The same on the older page, with larger letters. When the story is over it stays, for whoever opened it to close.
class UIPlotWindow : public ScreenWindow<UIPlotWindow, class UIPlotCtrl> {};
