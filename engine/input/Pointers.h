#pragma once
#include "engine/input/HitTest.h"
#include "engine/input/PointerEvent.h"

/// A change as the mouse or the touch screen reports it. Positions are pixels from the lower left corner.
struct PointerInput {
    enum Kind : uint8_t {
        Move,
        Down,
        Up,
        Wheel,
        Lost // it is nowhere any more, as a finger after `Up`; lost while down, it clicks nothing
    } kind;
    Vec2 position;
    int pointer = 0;
    Vec2 wheel;
};

/// A pointer as it is now.
struct Pointer {
    int id = 0;
    Vec2 position, pressPosition;
    bool isDown = false;
    bool pressedNow = false, releasedNow = false; // in this frame
    int taps = 0;                                 // pressed so often in a row at one place
};

/// Turns what pointers do into events of the objects under them, once at the start of each frame.
class Pointers {
public:
    /// The code that reads the device, or a test, reports every change here.
    static void Push(const PointerInput& input);

    /// Adds a handler that gets each change before any object does, and after the handlers that were added earlier. A
    /// change for which it returns true goes no further.
    static void AddFirst(std::function<bool(const PointerInput&)> taker);
    /// Gives a change to the objects at once, without asking those handlers.
    static void Do(const PointerInput& input);

    /// The one switch for the whole interface. Switching off lets go of everything that is pressed.
    static void SetEnabled(bool enabled);
    static bool IsEnabled() { return s_enabled; }

    /// The mouse and all fingers; a lifted finger stays for the frame in which it left.
    static std::span<const Pointer> All();
    /// The mouse or the first finger.
    static const Pointer& Primary();
    /// Whether the primary pointer is over something that can be hit.
    static bool IsOverUI() { return !HitsAt(Primary().position).empty(); }

    /// The object that keys and text go to.
    static Ref<Scenode> Selected() { return s_selected; }
    static void Select(Ref<Scenode> node);

    static void Reset();

private:
    static inline bool s_enabled = true;
    static inline Ref<Scenode> s_selected;
};
