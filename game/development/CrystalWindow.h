#pragma once
#include "client/ui/ScreenWindow.h"

/// The shared crystal: whose level it lends, and who stands in it.
class CrystalWindow : public ScreenWindow<CrystalWindow, class CrystalCtrl> {};
