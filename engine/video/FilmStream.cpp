#include "engine/video/FilmStream.h"
#include "engine/object/Str.h"
#include "engine/sound/Ffmpeg.h"
#include "engine/sound/MediaReader.h"
#include "engine/video/VideoClip.h"

namespace {
constexpr size_t Ahead = 4;         // pictures
constexpr double LongestGap = 0.25; // seconds; so often a picture is shown even when it comes too late

/// Turns decoded pictures into plain pixels of the film's size.
class Converter {
public:
    Converter(int width, int height) : m_width(width), m_height(height) {}
    ~Converter() {
        if (m_context) Av().sws_freeContext(m_context);
    }
    Converter(const Converter&) = delete;

    FilmStream::Pixels Convert(const AVFrame& frame) {
        m_context =
            Av().sws_getCachedContext(m_context, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                                      m_width, m_height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
        if (!m_context) throw std::runtime_error("pictures that can't be converted");
        FilmStream::Pixels pixels(static_cast<size_t>(m_width) * m_height * 4);
        uint8_t* const to[] = {pixels.data()};
        const int rows[] = {m_width * 4};
        Av().sws_scale(m_context, frame.data, frame.linesize, 0, frame.height, to, rows);
        return pixels;
    }

private:
    SwsContext* m_context = nullptr;
    int m_width, m_height;
};
}

FilmStream::FilmStream(std::shared_ptr<const VideoClip> clip, double from)
    : m_clip(std::move(clip)), m_from(from), m_now(from) {
    m_thread = std::jthread([this](const std::stop_token& stop) {
        std::string failure;
        try {
            Decode(stop);
        } catch (const std::exception& error) {
            failure = error.what();
        }
        std::lock_guard guard(m_lock);
        m_failure = std::move(failure);
    });
}

std::optional<FilmStream::Pixels> FilmStream::Take(double time) {
    m_now = time;
    std::optional<Pixels> newest;
    {
        std::lock_guard guard(m_lock);
        for (; !m_frames.empty() && m_frames.front().time <= time; m_frames.pop_front())
            newest = std::move(m_frames.front().pixels);
    }
    if (newest) m_taken.notify_all();
    return newest;
}

std::string FilmStream::TakeFailure() {
    std::lock_guard guard(m_lock);
    return std::exchange(m_failure, {});
}

void FilmStream::Decode(const std::stop_token& stop) {
    MediaReader reader(m_clip->File(), MediaReader::Track::Picture);
    Converter converter(m_clip->Width(), m_clip->Height());
    const double frameLength = 1 / m_clip->FrameRate();
    if (m_from > 0) reader.Seek(m_from);
    double last = -LongestGap, end = 0;
    while (const AVFrame* frame = reader.Next()) {
        if (stop.stop_requested()) return;
        const double time = reader.Time(*frame);
        end = time + frameLength;
        if (end <= m_from || (end <= m_now && time < last + LongestGap)) continue;
        last = time;
        Pixels pixels = converter.Convert(*frame);
        std::unique_lock guard(m_lock);
        if (!m_taken.wait(guard, stop, [this] { return m_frames.size() < Ahead; })) return;
        m_frames.push_back({time, std::move(pixels)});
    }
    if (end < m_clip->Length() - 0.5) throw std::runtime_error(Str("the film breaks off after ", end, " seconds"));
}
