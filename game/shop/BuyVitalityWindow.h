#pragma once
#include "client/ui/ScreenWindow.h"

/// Offers stamina for diamonds, as often as the day still allows.
class BuyVitalityWindow : public ScreenWindow<BuyVitalityWindow, class BuyVitalityCtrl> {
public:
    static Ref<BuyVitalityWindow> OpenWindow() { return OpenUnlessOpen(); }
};
