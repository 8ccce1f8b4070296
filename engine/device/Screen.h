#pragma once
#include "engine/object/Signal.h"

/// What is known about the picture on the device, in pixels. Whoever owns the window keeps it true.
struct ScreenFacts {
    int width = 1280, height = 720;
    float dpi = 96;
    /// The part that no notch or rounded corner hides, from the lower left.
    float safeLeft = 0, safeBottom = 0, safeWidth = 1280, safeHeight = 720;
    bool fullscreen = false;

    bool operator==(const ScreenFacts&) const = default;
};

/// The screen or window that shows the game.
class Screen {
public:
    static const ScreenFacts& Facts() { return s_facts; }
    /// Tells `Changed` when anything differs.
    static void SetFacts(const ScreenFacts& facts);
    static Signal<>& Changed();

    /// While on, the screen neither dims nor sleeps.
    static void KeepAwake(bool awake);
    static bool IsKeptAwake() { return s_awake; }

private:
    static inline ScreenFacts s_facts;
    static inline bool s_awake = false;
};
