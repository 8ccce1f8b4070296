#pragma once
#include "engine/object/Routine.h"
#include <algorithm>
#include <utility>

/// The pauses between attempts at something that keeps failing. Each is twice as long as the one before, up to two
/// seconds.
///
///     for (GrowingPause pause; !TryIt(); co_await pause.Next()) {}
class GrowingPause {
public:
    UnscaledSeconds Next() { return UnscaledSeconds(std::exchange(m_seconds, std::min(2 * m_seconds, Longest))); }

private:
    static constexpr float Longest = 2;
    float m_seconds = 0.1f;
};
