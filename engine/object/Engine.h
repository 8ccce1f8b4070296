#pragma once
#include "engine/object/Clock.h"
#include "engine/object/Signal.h"

class Component;
class Scenode;

/// One frame after the other. The order within a frame never changes: input, fixed steps, frame hooks, routines, late
/// hooks, layout, drawing, GUI hooks, showing, routines that wait for the end of the frame, destruction.
class Engine {
public:
    /// Lets so many seconds pass.
    static void Step(float seconds);

    // Where the other parts of the engine join the frame.
    static inline Signal<> Input, Layout, Draw, Show;

    // What happens to the application as a whole.
    static inline Signal<bool> Paused, Focused;
    static inline Signal<> LowMemory, Quitting;

    /// Asks the program to end after this frame.
    static void Quit() { s_quit = true; }
    static bool IsQuitting() { return s_quit; }

    /// Destroys everything and starts from nothing, as tests need it. What joined the frame stays joined.
    static void Reset();

private:
    friend class Component;
    friend class Scenode;
    static void DestroyLater(std::unique_ptr<Scenode> node);
    static void DestroyLater(std::unique_ptr<Component> component);
    static void RunFixedSteps();
    static void DestroyPending();
    static inline bool s_quit = false;
};
