#pragma once
#include <chrono>
#include <future>

/// How far other threads are, and how long a frame has worked already: on each machine that comes out differently.
class RealTime {
public:
    /// Whether another thread is done with this.
    template<class T> static bool HasEnded(const std::future<T>& work) {
        if (s_isStopped) work.wait();
        return work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }

    /// So much of a frame, from now on, is for work that may go on in the next.
    class Share {
    public:
        explicit Share(std::chrono::milliseconds length) : m_end(std::chrono::steady_clock::now() + length) {}
        bool IsSpent() const { return !s_isStopped && std::chrono::steady_clock::now() >= m_end; }

    private:
        std::chrono::steady_clock::time_point m_end;
    };

    /// For tests that are to go the same way on every machine: from now on each frame waits until such work is done.
    static void Stop() { s_isStopped = true; }

private:
    static inline bool s_isStopped = false;
};
