#pragma once
#include "client/ui/UIWindowBase.h"

/// A window that fades in and out, in half a second each.
class FadingWindow : public UIWindowBase {
protected:
    Routine EnterAnim() override { return Fade(0, 1); }
    Routine ExitAnim() override { return Fade({}, 0); }

private:
    Routine Fade(std::optional<float> from, float to);
};
