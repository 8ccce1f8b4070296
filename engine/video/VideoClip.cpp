#include "engine/video/VideoClip.h"
#include "engine/assets/Assets.h"
#include "engine/sound/Ffmpeg.h"
#include "engine/sound/MediaReader.h"

namespace {
const bool s_known = [] {
    Assets::AddKind<VideoClip>({".mp4", ".webm", ".mkv"}, [](const std::string& bytes, const std::string&) {
        return std::make_shared<VideoClip>(std::make_shared<const std::string>(bytes));
    });
    return true;
}();
}

VideoClip::VideoClip(std::shared_ptr<const std::string> file) : m_file(std::move(file)) {
    const MediaReader reader(m_file, MediaReader::Track::Picture);
    m_width = reader.Codec().width;
    m_height = reader.Codec().height;
    m_length = static_cast<float>(reader.Length());
    m_frameRate = static_cast<float>(reader.FrameRate());
    if (m_width <= 0 || m_height <= 0 || m_length <= 0 || m_frameRate <= 0)
        throw std::runtime_error("a film without pictures");
    constexpr int LongestSide = 4096; // several pictures are unpacked at a time
    if (m_width > LongestSide || m_height > LongestSide)
        throw std::runtime_error(Str("a film can't be ", m_width, " x ", m_height, " pixels"));
    if (reader.HasSound()) m_sound = std::make_shared<AudioClip>(m_file);
}
