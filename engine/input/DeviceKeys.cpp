#include "engine/device/Screen.h"
#include "engine/input/Keys.h"
#include "engine/render/Window.h"
#include <SDL_events.h>
#include <SDL_keyboard.h>

// The keyboard and input methods, as the window reports them.

namespace {
void Take(const SDL_Event& event) {
    switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP: {
        const SDL_Keysym& key = event.key.keysym;
        return Keys::Push({event.type == SDL_KEYDOWN ? KeyInput::Down : KeyInput::Up, SDL_GetKeyName(key.sym),
                           (key.mod & (KMOD_CTRL | KMOD_GUI)) != 0, (key.mod & KMOD_SHIFT) != 0});
    }
    case SDL_TEXTINPUT: return Keys::Push({KeyInput::Text, event.text.text});
    case SDL_TEXTEDITING: return Keys::Push({KeyInput::Composing, event.edit.text});
    }
}

void SetTyping(const Rect* place) {
    if (!place) return SDL_StopTextInput();
    const int bottom = Screen::Facts().height - static_cast<int>(place->y);
    const SDL_Rect fromTop{static_cast<int>(place->x), bottom - static_cast<int>(place->height),
                           static_cast<int>(place->width), static_cast<int>(place->height)};
    SDL_SetTextInputRect(&fromTop);
    if (!SDL_IsTextInputActive()) SDL_StartTextInput();
}

const bool s_listening = [] {
    Window::Events().Add(&Take);
    Keys::TypingChanged().Add(&SetTyping);
    return true;
}();
}
