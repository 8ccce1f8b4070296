#pragma once
#include "client/ui/ScreenWindow.h"

/// Heroes are chosen and placed against a mission's enemies, and the fight begins. It stands over the battlefield.
class GetReadyWindow : public ScreenWindow<GetReadyWindow, class GetReadyCtrl> {
    Routine ExitAnim() override;
};
