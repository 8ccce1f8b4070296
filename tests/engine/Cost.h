#pragma once
#include <algorithm>
#include <ctime>

/// What some work costs in seconds of this thread's own time, however busy the machine is: the least of three runs.
template<class Work> double Cost(Work work) {
    const auto now = [] {
        timespec time{};
        ::clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    };
    double least = 1e9;
    for (int run = 0; run < 3; ++run) {
        const double start = now();
        work();
        least = std::min(least, now() - start);
    }
    return least;
}

/// How many times more it costs when there is eight times as much to do: about 8 in proportion, 64 in the square.
template<class Work> double Growth(Work work, size_t count) {
    return Cost([&] { work(8 * count); }) / Cost([&] { work(count); });
}
