#pragma once
#include "client/ui/UIWindowBase.h"

/// Lets all of a window come or go within half a second, from its present opacity unless another is given.
Routine FadeWindow(Ref<Scenode> window, std::optional<float> from, float to);

/// Makes any kind of window fade in and out:
///
///     class LevelSelectWindow : public Fading<ScreenWindow<LevelSelectWindow, class LevelSelectCtrl>> {};
template<class Window> class Fading : public Window {
protected:
    Routine EnterAnim() override { return FadeWindow(this->Node(), 0, 1); }
    Routine ExitAnim() override { return FadeWindow(this->Node(), {}, 0); }
};
using FadingWindow = Fading<UIWindowBase>;
