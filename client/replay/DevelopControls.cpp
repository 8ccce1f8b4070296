#include "client/replay/DevelopControls.h"
#include "client/files/PathTool.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Screen.h"
#include "engine/device/WallClock.h"
#include "engine/input/Keys.h"
#include "engine/object/Clock.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"
#include "engine/render/Display.h"

namespace {
struct State {
    bool isProfile = true;
};

void ScaleTime(float factor) { Clock::SetScale((Clock::Scale() == 0 ? 1 : Clock::Scale()) * factor); }
}

void DevelopControls::TogglePause() { Clock::SetScale(Clock::Scale() == 0 ? 1 : 0); }
void DevelopControls::Faster() { ScaleTime(2); }
void DevelopControls::Slower() { ScaleTime(0.5f); }

bool DevelopControls::IsProfile() { return Service<State>().isProfile; }
void DevelopControls::SetProfile(bool isShown) { Service<State>().isProfile = isShown; }

std::string DevelopControls::GetScreenshotFileName() {
    const ScreenFacts& screen = Screen::Facts();
    return PathTool::GetAbsolutePath(ResLoadLocation::Persistent,
                                     Str("ScreenShot/ScreenShot_", screen.width, 'x', screen.height, '_',
                                         static_cast<double>(WallClock::Milliseconds()) / 1000, ".jpg"));
}

void DevelopControls::SaveScreenShot(const std::string& fileName) { Files::Write(fileName, Display::Shoot().ToJpg()); }

void DevelopControls::DevelopHotKeyLogic() {
    if (!Device::Facts().platform.ends_with("Editor")) return;
    if (Keys::IsPressedNow("F2")) SetProfile(!IsProfile());
    if (Keys::IsPressedNow("F3")) TogglePause();
    if (Keys::IsPressedNow("F4")) Faster();
    if (Keys::IsPressedNow("F5")) {
        Log::Info("Time.timeScale ", Clock::Scale());
        Slower();
    }
    if (Keys::IsPressedNow("F10")) {
        const std::string fileName = GetScreenshotFileName();
        Log::Info("已保存 屏幕截图 ", fileName);
        Guard("screenshot", [&] { SaveScreenShot(fileName); });
    }
}
