#include "client/ui/FadingWindow.h"
#include "engine/object/Clock.h"
#include "engine/render/Opacity.h"

Routine FadeWindow(Ref<Scenode> window, std::optional<float> from, float to) {
    constexpr float Time = 0.5f;
    const Ref<Opacity> whole = window->GetOrAdd<Opacity>();
    const float start = from.value_or(whole->Amount());
    for (float part = 0; whole; part += Clock::Delta() / Time) {
        whole->Set(start + (to - start) * std::min(part, 1.0f));
        if (part >= 1) break;
        co_await NextFrame();
    }
}
