#include "engine/render/Window.h"
#include "engine/device/Screen.h"
#include "engine/device/Terminal.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/render/Display.h"
#include "engine/render/gl/GlRenderer.h"
#include <SDL.h>

namespace {
SDL_Window* s_window = nullptr;
bool s_isHidden = false;

void Measure() {
    ScreenFacts facts = Screen::Facts();
    SDL_GL_GetDrawableSize(s_window, &facts.width, &facts.height);
    if (float dpi = 0; SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(s_window)), &dpi, nullptr, nullptr) == 0)
        facts.dpi = dpi;
    facts.fullscreen = SDL_GetWindowFlags(s_window) & SDL_WINDOW_FULLSCREEN;
    Screen::SetFacts(facts);
}

SDL_Window* Create(const std::string& title, int width, int height) {
    const Terminal::Silence silence;
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");      // GLX ends the program when there is no driver
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // else the first press after every return is lost
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(Str("there is no screen: ", SDL_GetError()));
    // When there is no screen, SDL takes a driver that shows nothing. That is an error unless it was asked for.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && (driver == "offscreen" || driver == "dummy"))
        throw std::runtime_error("there is no screen");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_Window* const window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                         SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw std::runtime_error(Str("no window can be opened for OpenGL ES 3: ", SDL_GetError()));
    return window;
}

void Hide(bool hidden) {
    if (std::exchange(s_isHidden, hidden) != hidden) Engine::Paused(hidden);
}

void Take(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT: return Engine::Quit();
    case SDL_APP_LOWMEMORY: return Engine::LowMemory();
    case SDL_APP_WILLENTERBACKGROUND: return Hide(true);
    case SDL_APP_DIDENTERFOREGROUND: return Hide(false);
    case SDL_WINDOWEVENT: break;
    default: return;
    }
    Hide(SDL_GetWindowFlags(s_window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
    switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: return Measure();
    case SDL_WINDOWEVENT_EXPOSED: return Display::Refresh();
    case SDL_WINDOWEVENT_FOCUS_GAINED: return Engine::Focused(true);
    case SDL_WINDOWEVENT_FOCUS_LOST: return Engine::Focused(false);
    default: return;
    }
}
}

Signal<const SDL_Event&>& Window::Events() {
    static auto* events = new Signal<const SDL_Event&>;
    return *events;
}

void Window::Open(const std::string& title, int width, int height) {
    Close();
    s_window = Create(title, width, height);
    Display::Use(std::make_unique<GlRenderer>(s_window));
    Measure();
}

void Window::Close() {
    if (!s_window) return;
    Display::Use(nullptr);
    SDL_DestroyWindow(std::exchange(s_window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::IsHidden() { return s_isHidden; }

bool Window::TakeEvents() {
    SDL_Event event;
    bool any = false;
    for (; SDL_PollEvent(&event); any = true)
        Guard("window event", [&] {
            Take(event);
            Events()(event);
        });
    return any;
}
