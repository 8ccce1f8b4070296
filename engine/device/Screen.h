#pragma once
#include "engine/object/Signal.h"

/// What is known about the picture on the device, in pixels. The window keeps it up to date.
struct ScreenFacts {
    int width = 1920, height = 1080;
    float dpi = 96;
    /// How far notches and round corners reach in from each side.
    float hiddenLeft = 0, hiddenRight = 0, hiddenTop = 0, hiddenBottom = 0;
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
