#include "engine/device/WallClock.h"
#include <ctime>

namespace {
std::function<WallClock::Time()>& Replacement() {
    static std::function<WallClock::Time()> now;
    return now;
}
}

WallClock::Time WallClock::Now() { return Replacement() ? Replacement()() : std::chrono::system_clock::now(); }

int64_t WallClock::Milliseconds() {
    return std::chrono::duration_cast<std::chrono::milliseconds>(Now().time_since_epoch()).count();
}

LocalTime WallClock::Local(Time time) {
    const std::time_t seconds = std::chrono::system_clock::to_time_t(time);
    std::tm local{};
    ::localtime_r(&seconds, &local);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
}

void WallClock::Replace(std::function<Time()> now) { Replacement() = std::move(now); }
