#pragma once
#include "client/ui/ScreenWindow.h"

/// The tower with its floors. The server opens it.
class TowerWindow : public ScreenWindow<TowerWindow, class TowerCtrl> {
public:
    static void SendOpenTowerBuf();
};
