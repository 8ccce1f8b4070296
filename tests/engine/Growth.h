#pragma once
#include <algorithm>
#include <ctime>

/// How many times longer some work takes when there is eight times as much of it: about 8 in proportion, 64 in the
/// square. It counts this thread's own time, however busy the machine is.
template<class Work> double Growth(Work work, size_t count) {
    const auto seconds = [&](size_t much) {
        double least = 1e9;
        for (int run = 0; run < 3; ++run) {
            const auto now = [] {
                timespec time{};
                ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
                return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
            };
            const double start = now();
            work(much);
            least = std::min(least, now() - start);
        }
        return least;
    };
    const double few = seconds(count);
    return seconds(8 * count) / few;
}
