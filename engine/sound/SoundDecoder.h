#pragma once
#include "engine/sound/MediaReader.h"
#include <cstdint>
#include <vector>

/// Turns a sound file into samples, piece by piece.
class SoundDecoder {
public:
    /// Throws for a broken file.
    explicit SoundDecoder(std::shared_ptr<const std::string> file);
    ~SoundDecoder();

    double Length() const { return m_reader.Length(); }
    int Rate() const;
    /// 1 or 2; more are mixed together.
    int Channels() const { return m_channels; }

    /// Adds the next piece to the samples, channel by channel. Returns false at the end.
    bool Read(std::vector<int16_t>& samples);
    void Seek(double seconds);

private:
    struct Converter;
    MediaReader m_reader;
    std::unique_ptr<Converter> m_converter;
    int m_channels;
    double m_from = 0; // samples before this time are left out
};
