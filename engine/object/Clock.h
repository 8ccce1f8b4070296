#pragma once
#include <cstdint>

/// The game's time. Only `Engine::Step` moves it, so whatever is timed can be tested without waiting.
class Clock {
public:
    /// Seconds that the present frame covers: as the game runs, and as it would at scale 1.
    static float Delta() { return s_delta; }
    static float UnscaledDelta() { return s_unscaledDelta; }
    /// Seconds since the start.
    static double Time() { return s_time; }
    static double UnscaledTime() { return s_unscaledTime; }
    static int64_t Frame() { return s_frame; }

    /// 0 stands still, 1 is real speed.
    static float Scale() { return s_scale; }
    static void SetScale(float scale) { s_scale = scale < 0 ? 0 : scale; }

private:
    friend class Engine;
    static void Advance(float delta) {
        s_unscaledDelta = delta;
        s_delta = delta * s_scale;
        s_time += s_delta;
        s_unscaledTime += delta;
        ++s_frame;
    }
    static void Reset() {
        s_delta = s_unscaledDelta = 0;
        s_time = s_unscaledTime = 0;
        s_frame = 0;
        s_scale = 1;
    }

    static inline float s_delta = 0, s_unscaledDelta = 0, s_scale = 1;
    static inline double s_time = 0, s_unscaledTime = 0;
    static inline int64_t s_frame = 0;
};
