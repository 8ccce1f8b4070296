#pragma once
#include "client/ui/ScreenWindow.h"

struct CampHalo;

/// The halos that camps give, and which of them a team has.
class CampHaloWindow : public ScreenWindow<CampHaloWindow, class CampHaloCtrl> {
public:
    static void OpenWindow(const CampHalo& halo);
};

/// Tells what camps there are.
class campWindow : public ScreenWindow<campWindow, class CampCtrl> {};
