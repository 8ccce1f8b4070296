#pragma once
#include "engine/object/Engine.h"
#include <cmath>

/// Lets so much game time pass, frame by frame.
inline void Wait(float seconds, float frame = 0.05f) {
    for (long left = std::lround(seconds / frame); left > 0; --left) Engine::Step(frame);
}
