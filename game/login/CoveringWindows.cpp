#include "client/motion/AnimSystem.h"
#include "client/ui/FadingWindow.h"
#include "client/ui/UIManagerExpand.h"

// Windows that only cover the screen for a while.

namespace {
/// The game's name over the dark sea.
class LogoWindow : public UIWindowBase {
    void OnOpen() override { UIManagerExpand::OnOpenAction(*this); }
};
COMPONENT(LogoWindow)

/// A frame for whatever scripts download.
class DownloadWindow : public FadingWindow {
    void OnOpen() override { UIManagerExpand::OnOpenAction(*this); }
};
COMPONENT(DownloadWindow)

/// Blocks all controls while the link to the server is lost. A clock's hand turns to show that the game isn't frozen.
/// The window fades in, so that a short break is hardly seen.
class ReconnectWindow : public FadingWindow {
    void OnOpen() override {
        UIManagerExpand::OnOpenAction(*this);
        AddAnimData(AnimSystem::Rotate({.target = GetScenode("pointer_img"),
                                        .from = Vec3(),
                                        .to = {0, 0, -360},
                                        .time = UnscaledSeconds(2),
                                        .repeat = RepeatType::Loop}));
    }
    void OnClose() override { CleanAnim(); }
};
COMPONENT(ReconnectWindow)
}
