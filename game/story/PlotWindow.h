#pragma once
#include "client/ui/ScreenWindow.h"

/// Shows the story at which `PlotManage` stands, from its opening to its end.
class PlotWindow : public ScreenWindow<PlotWindow, class PlotCtrl> {};
