#pragma once
#include "client/ui/ScreenWindow.h"

/// A tip that counts down to the next point of stamina, and until all is back.
class VitalityTimerWindow : public ScreenWindow<VitalityTimerWindow, class VitalityTimerCtrl> {
public:
    static Ref<VitalityTimerWindow> OpenWindow() { return OpenUnlessOpen(); }
    /// Puts it to a place in the world, such as that of the icon that was tapped.
    void SetPO(Vec3 position);
};
