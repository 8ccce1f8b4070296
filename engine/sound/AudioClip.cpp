/*
 * Registers the loader for sound files by their endings and measures each clip with a decoder that
 * is dropped at once.
 */
#include "engine/sound/AudioClip.h"
#include "engine/assets/Assets.h"
#include "engine/sound/SoundDecoder.h"

namespace {
const bool s_known = [] {
    Assets::AddKind<AudioClip>({".ogg", ".wav", ".mp3", ".flac"}, [](const std::string& bytes, const std::string&) {
        return std::make_shared<AudioClip>(std::make_shared<const std::string>(bytes));
    });
    return true;
}();
}

AudioClip::AudioClip(std::shared_ptr<const std::string> file)
    : m_file(std::move(file)), m_length(static_cast<float>(SoundDecoder(m_file).Length())) {
    // A looping source takes its time modulo this length.
    if (m_length <= 0) throw std::runtime_error("a sound without length");
}
