/*
 * Puts a fade before the base class's opening and closing routines, so those begin once the veil
 * has finished.
 */
#include "game/devtools/SampleWindow.h"

COMPONENT(SampleWindow)

Routine SampleWindow::Ended(Ref<AnimData> anim) {
    // The wait hangs on the Ref becoming empty, not on a count of seconds.
    const std::function<bool()> ended = [anim] { return !anim; };
    co_await Until(ended);
}

Ref<AnimData> SampleWindow::Fade(std::optional<float> from, float to, float seconds) {
    return AnimSystem::WixelAlpha({.target = Node(), .from = from, .to = to, .time = seconds});
}

Ref<AnimData> SampleWindow::Slide(Scenode& node, Vec3 from, Vec3 to, float seconds, InterpType curve) {
    return AnimSystem::WixelMove({.target = node, .from = from, .to = to, .time = seconds, .curve = curve});
}

Routine SampleWindow::EnterAnim() {
    Routine fade = Ended(Fade(0, 1));
    co_await fade;
    Routine rest = UIWindowBase::EnterAnim();
    co_await rest;
}

Routine SampleWindow::ExitAnim() {
    // Without a start value, a window closed at alpha 0.4 fades from 0.4 and doesn't jump to 1.
    Routine fade = Ended(Fade({}, 0));
    co_await fade;
    Routine rest = UIWindowBase::ExitAnim();
    co_await rest;
}
