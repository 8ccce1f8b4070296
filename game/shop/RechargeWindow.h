#pragma once
#include "client/ui/ScreenWindow.h"

/// Sells diamonds for money, as far as the rules for minors allow it.
class RechargeWindow : public ScreenWindow<RechargeWindow, class RechargeCtrl> {
public:
    /// Says so instead when this player can't recharge.
    static void OpenWindow();
};
