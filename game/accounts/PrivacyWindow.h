#pragma once
#include "client/ui/FadingWindow.h"

/// Tells new players what the game keeps of them, and lets them go on when they agree.
class PrivacyWindow : public FadingWindow {
public:
    /// Until somebody has agreed on this device.
    static void OpenOnFirstStart();
    static constexpr const char* Agreed = "第一次弹出协议面板";

private:
    void OnInit() override;
    void OnOpen() override;
};
