#include "engine/device/Screen.h"
#include <SDL_video.h>

Signal<>& Screen::Changed() {
    static Signal<>* changed = new Signal<>;
    return *changed;
}

void Screen::SetFacts(const ScreenFacts& facts) {
    if (facts == s_facts) return;
    s_facts = facts;
    Changed()();
}

void Screen::KeepAwake(bool awake) {
    s_awake = awake;
    awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}
