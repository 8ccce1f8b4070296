#pragma once
#include "engine/sound/AudioClip.h"
#include <cmath>
#include <cstring>

/// A hum of so many seconds as a WAV file.
inline std::string ToneFile(float seconds, int rate = 8000) {
    const uint32_t count = static_cast<uint32_t>(seconds * static_cast<float>(rate)), bytes = count * 2;
    std::string file;
    const auto put = [&](auto value) { file.append(reinterpret_cast<const char*>(&value), sizeof value); };
    file += "RIFF";
    put(36 + bytes);
    file += "WAVEfmt ";
    put(uint32_t{16});
    put(uint16_t{1}); // plain samples
    put(uint16_t{1}); // one channel
    put(static_cast<uint32_t>(rate));
    put(static_cast<uint32_t>(rate * 2));
    put(uint16_t{2});
    put(uint16_t{16});
    file += "data";
    put(bytes);
    for (uint32_t i = 0; i < count; ++i)
        put(static_cast<int16_t>(20000 * std::sin(static_cast<float>(i) * 440 * 6.2832f / static_cast<float>(rate))));
    return file;
}

inline std::shared_ptr<AudioClip> Tone(float seconds) {
    return std::make_shared<AudioClip>(std::make_shared<const std::string>(ToneFile(seconds)));
}
