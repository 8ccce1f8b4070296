#pragma once
#include "engine/object/Signal.h"
#include <string>

union SDL_Event;

/// The program's window on the desktop or the phone. It keeps `Screen` true and tells the engine what happens to the
/// application as a whole.
class Window {
public:
    /// Opens it and draws into it from now on; `Display::Use(nullptr)` before the end. Throws when this machine can't.
    static void Open(const std::string& title, int width, int height);
    static void Close();
    /// Minimised, or in the background of a phone.
    static bool IsHidden();
    /// Works off what the system has reported since the last call; whether there was anything.
    static bool TakeEvents();
    /// Everything that the system reports, for code that needs more than the above.
    static Signal<const SDL_Event&>& Events();
};
