#pragma once
#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

class VideoClip;

/// Decodes a film on a thread of its own, a few pictures ahead of what is shown.
class FilmStream {
public:
    /// Begins so many seconds into the film.
    FilmStream(std::shared_ptr<const VideoClip> clip, double from);

    /// Rows from the top; red, green, blue and opacity, a byte each.
    using Pixels = std::vector<uint8_t>;
    /// The picture for a moment of the film; none while the one before stays.
    std::optional<Pixels> Take(double time);
    /// What went wrong, once; empty otherwise.
    std::string TakeFailure();

private:
    struct Frame {
        double time;
        Pixels pixels;
    };
    void Decode(const std::stop_token& stop);

    const std::shared_ptr<const VideoClip> m_clip;
    const double m_from;
    std::atomic<double> m_now;

    std::mutex m_lock; // for what follows
    std::condition_variable_any m_taken;
    std::deque<Frame> m_frames;
    std::string m_failure;

    std::jthread m_thread; // ends before the rest
};
