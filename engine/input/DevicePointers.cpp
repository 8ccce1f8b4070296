#include "engine/device/Screen.h"
#include "engine/input/Pointers.h"
#include "engine/render/Window.h"
#include <SDL_events.h>

// Mouse and fingers, as the window reports them.

namespace {
/// The place of a point given in parts of the window, from its upper left corner.
Vec2 ToPixels(float x, float y) {
    const ScreenFacts& screen = Screen::Facts();
    return {x * static_cast<float>(screen.width), (1 - y) * static_cast<float>(screen.height)};
}

Vec2 MousePlace(uint32_t window, int x, int y) {
    int width = 1, height = 1; // not always pixels
    SDL_GetWindowSize(SDL_GetWindowFromID(window), &width, &height);
    return ToPixels(static_cast<float>(x) / static_cast<float>(width),
                    static_cast<float>(y) / static_cast<float>(height));
}

/// Fingers have long numbers; pointers count from 0, the first one being the mouse's.
int PointerOf(SDL_FingerID finger, bool lifted) {
    constexpr SDL_FingerID nobody = -1;
    static std::vector<SDL_FingerID> fingers;
    auto place = std::ranges::find(fingers, finger);
    if (place == fingers.end()) place = std::ranges::find(fingers, nobody);
    if (place == fingers.end()) place = fingers.insert(fingers.end(), nobody);
    *place = lifted ? nobody : finger;
    return static_cast<int>(place - fingers.begin());
}

void TakeMouse(const SDL_Event& event) {
    switch (event.type) {
    case SDL_MOUSEMOTION:
        if (event.motion.which == SDL_TOUCH_MOUSEID) return; // fingers have events of their own
        return Pointers::Push({PointerInput::Move, MousePlace(event.motion.windowID, event.motion.x, event.motion.y)});
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return;
        return Pointers::Push({event.type == SDL_MOUSEBUTTONDOWN ? PointerInput::Down : PointerInput::Up,
                               MousePlace(event.button.windowID, event.button.x, event.button.y)});
    case SDL_MOUSEWHEEL:
        return Pointers::Push(
            {PointerInput::Wheel, Pointers::Primary().position, 0, {event.wheel.preciseX, event.wheel.preciseY}});
    }
}

void Take(const SDL_Event& event) {
    const bool lifted = event.type == SDL_FINGERUP;
    if (!lifted && event.type != SDL_FINGERDOWN && event.type != SDL_FINGERMOTION) return TakeMouse(event);
    const Vec2 place = ToPixels(event.tfinger.x, event.tfinger.y);
    const int pointer = PointerOf(event.tfinger.fingerId, lifted);
    Pointers::Push({event.type == SDL_FINGERMOTION ? PointerInput::Move
                    : lifted                       ? PointerInput::Up
                                                   : PointerInput::Down,
                    place, pointer});
    if (lifted) Pointers::Push({PointerInput::Lost, place, pointer});
}

const bool s_listening = (Window::Events().Add(&Take), true);
}
