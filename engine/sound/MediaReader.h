#pragma once
#include <memory>
#include <string>

struct AVCodecContext;
struct AVFrame;

/// Decodes one track of a sound or film file that lies in memory. It belongs to one thread at a time.
class MediaReader {
public:
    enum class Track { Sound, Picture };
    /// Throws when the file is broken or has no such track.
    MediaReader(std::shared_ptr<const std::string> file, Track track);
    ~MediaReader();

    /// In seconds, as the file says.
    double Length() const;
    const AVCodecContext& Codec() const;
    bool HasSound() const;
    /// Pictures in a second.
    double FrameRate() const;

    /// The next decoded piece, valid until the next call; null at the end. Throws when the rest can't be read.
    const AVFrame* Next();
    /// When that piece begins, in seconds.
    double Time(const AVFrame& frame) const;
    /// Goes to a piece that begins at that time or somewhat earlier.
    void Seek(double seconds);

private:
    struct Parts;
    std::unique_ptr<Parts> m_parts;
};
