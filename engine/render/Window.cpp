#include "engine/render/Window.h"
#include "engine/device/Screen.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/render/Display.h"
#include "engine/render/gl/GlRenderer.h"
#include <SDL.h>

namespace {
SDL_Window* s_window = nullptr;

void Measure() {
    ScreenFacts facts = Screen::Facts();
    SDL_GL_GetDrawableSize(s_window, &facts.width, &facts.height);
    if (float dpi = 0; SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(s_window)), &dpi, nullptr, nullptr) == 0)
        facts.dpi = dpi;
    facts.fullscreen = SDL_GetWindowFlags(s_window) & SDL_WINDOW_FULLSCREEN;
    Screen::SetFacts(facts);
}

void Take(const SDL_Event& event) {
    switch (event.type) {
    case SDL_QUIT: return Engine::Quit();
    case SDL_APP_LOWMEMORY: return Engine::LowMemory();
    case SDL_APP_WILLENTERBACKGROUND: return Engine::Paused(true);
    case SDL_APP_DIDENTERFOREGROUND: return Engine::Paused(false);
    case SDL_WINDOWEVENT: break;
    default: return;
    }
    switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: return Measure();
    case SDL_WINDOWEVENT_EXPOSED: return Display::Refresh();
    case SDL_WINDOWEVENT_FOCUS_GAINED: return Engine::Focused(true);
    case SDL_WINDOWEVENT_FOCUS_LOST: return Engine::Focused(false);
    case SDL_WINDOWEVENT_MINIMIZED: return Engine::Paused(true);
    case SDL_WINDOWEVENT_RESTORED: return Engine::Paused(false);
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
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw std::runtime_error(Str("there is no screen: ", SDL_GetError()));
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    s_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!s_window) throw std::runtime_error(Str("no window can be opened: ", SDL_GetError()));
    Display::Use(std::make_unique<GlRenderer>(s_window));
    Measure();
}

void Window::Close() {
    if (!s_window) return;
    Display::Use(nullptr);
    SDL_DestroyWindow(std::exchange(s_window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::TakeEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event))
        Guard("window event", [&] {
            Take(event);
            Events()(event);
        });
}
