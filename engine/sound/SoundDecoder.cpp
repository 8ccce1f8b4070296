/*
 * Turns the frames of MediaReader into interleaved 16-bit samples at the file's own rate, in mono
 * or stereo. Seek lands at the wanted time or earlier and notes that time in m_from; Read then
 * leaves out what comes before it.
 */
#include "engine/sound/SoundDecoder.h"
#include "engine/sound/Ffmpeg.h"
#include <algorithm>
#include <stdexcept>

struct SoundDecoder::Converter {
    SwrContext* context = nullptr;
    ~Converter() {
        if (context) Av().swr_free(&context);
    }
};

SoundDecoder::SoundDecoder(std::shared_ptr<const std::string> file)
    : m_reader(std::move(file), MediaReader::Track::Sound), m_converter(std::make_unique<Converter>()) {
    const AVCodecContext& codec = m_reader.Codec();
    m_channels = std::min(codec.ch_layout.nb_channels, 2);
    if (codec.sample_rate <= 0 || m_channels <= 0) throw std::runtime_error("a sound track without samples");
    AVChannelLayout from = codec.ch_layout, to;
    Av().av_channel_layout_default(&to, m_channels);
    // The rate is the same on both sides, so a frame never gives more samples than it holds, and
    // Read can size its room by nb_samples.
    Av().swr_alloc_set_opts2(&m_converter->context, &to, AV_SAMPLE_FMT_S16, codec.sample_rate, &from, codec.sample_fmt,
                             codec.sample_rate, 0, nullptr);
    if (!m_converter->context || Av().swr_init(m_converter->context) < 0)
        throw std::runtime_error("a sound track that can't be converted");
}

SoundDecoder::~SoundDecoder() = default;

int SoundDecoder::Rate() const { return m_reader.Codec().sample_rate; }

bool SoundDecoder::Read(std::vector<int16_t>& samples) {
    while (const AVFrame* frame = m_reader.Next()) {
        // How many samples per channel lie before the wanted time. For m_from 1 and a frame at
        // 0.875 s with 8000 samples a second it is 1000: a frame of 1024 keeps its last 24, one of
        // 1000 is skipped whole. Zero or less cuts nothing.
        const auto early = static_cast<int64_t>((m_from - m_reader.Time(*frame)) * Rate());
        if (early >= frame->nb_samples) continue;
        const size_t before = samples.size();
        samples.resize(before + static_cast<size_t>(frame->nb_samples) * m_channels);
        uint8_t* to = reinterpret_cast<uint8_t*>(samples.data() + before);
        const int count = Av().swr_convert(m_converter->context, &to, frame->nb_samples,
                                           const_cast<const uint8_t**>(frame->extended_data), frame->nb_samples);
        samples.resize(before + static_cast<size_t>(std::max(count, 0)) * m_channels);
        if (early > 0) {
            const auto first = samples.begin() + static_cast<ptrdiff_t>(before);
            samples.erase(first, first + std::min<ptrdiff_t>(early * m_channels, samples.end() - first));
        }
        // The wanted place is reached; the pieces that follow are kept whole.
        m_from = 0;
        return true;
    }
    return false;
}

void SoundDecoder::Seek(double seconds) {
    m_reader.Seek(seconds);
    m_from = seconds;
}
