#pragma once
#include "engine/device/StackTrace.h"
#include "engine/device/WallClock.h"
#include "engine/object/Log.h"
#include <deque>
#include <mutex>
#include <vector>

/// Keeps the latest lines of the log, for code that shows them. Lines come from any thread; when there are too many,
/// the oldest go.
class LatestLines {
public:
    static constexpr size_t Most = 10'000;

    struct Line : LogLine {
        int32_t index; // from 0 on, in the order in which they came
        WallClock::Time time;
        StackTrace trace;
    };

    LatestLines();
    ~LatestLines();
    LatestLines(const LatestLines&) = delete;
    LatestLines& operator=(const LatestLines&) = delete;

    size_t Count() const;
    /// At most so many, from the given place in the list on.
    std::vector<Line> Get(size_t place = 0, size_t count = Most) const;
    /// From the one with this index on.
    std::vector<Line> Since(int32_t index) const;
    void Clear();

private:
    mutable std::mutex m_lock;
    std::deque<Line> m_lines;
    int32_t m_nextIndex = 0;
    int m_subscription;
};
