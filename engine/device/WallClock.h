#pragma once
#include <chrono>
#include <functional>

/// A date and time of day, as people here read it.
struct LocalTime {
    int year, month, day, hour, minute, second;
};

/// The real date and time. The game's own time is `Clock`.
class WallClock {
public:
    using Time = std::chrono::system_clock::time_point;

    static Time Now();
    static int64_t Milliseconds(); // since the start of 1970
    static LocalTime Local(Time time = Now());

    /// Puts another clock in place; none brings back the real one.
    static void Replace(std::function<Time()> now);
};
