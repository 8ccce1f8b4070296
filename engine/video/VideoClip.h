#pragma once
#include "engine/sound/AudioClip.h"
#include <cmath>

/// A film, packed as in its file.
class VideoClip : public Asset {
public:
    /// Throws for a broken file.
    explicit VideoClip(std::shared_ptr<const std::string> file);

    int Width() const { return m_width; }
    int Height() const { return m_height; }
    /// In seconds.
    float Length() const { return m_length; }
    float FrameRate() const { return m_frameRate; }
    int FrameCount() const { return static_cast<int>(std::lround(m_length * m_frameRate)); }
    /// Its sound track; null when it is silent.
    const std::shared_ptr<AudioClip>& Sound() const { return m_sound; }
    const std::shared_ptr<const std::string>& File() const { return m_file; }
    size_t MemorySize() const override { return m_file->size(); }

private:
    std::shared_ptr<const std::string> m_file;
    std::shared_ptr<AudioClip> m_sound;
    int m_width, m_height;
    float m_length, m_frameRate;
};
