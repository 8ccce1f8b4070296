/*
 * Encodes interleaved 16-bit stereo samples as FLAC inside an Ogg container, using the FFmpeg
 * libraries. The constructor opens the encoder and writes the container's header, Add sends one
 * block of samples through Encode to the muxer, and End drains the encoder and writes the trailer.
 * The calls must come in that order, and End must run before the destructor, which only releases.
 * A failure that Check sees leaves as an exception naming the path.
 */
#include "tools/sound/OggFile.h"
#include <algorithm>
#include <cstring>
#include <stdexcept>
extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace {
constexpr int Channels = 2;

// FFmpeg reports errors as negative numbers, while success can be zero or positive, so only values
// below zero throw.
void Check(int result, const std::string& path) {
    if (result < 0) throw std::runtime_error("can't write " + path);
}

class OggFile {
public:
    OggFile(int rate, const std::string& path) : m_path(path) {
        Check(avformat_alloc_output_context2(&m_format, nullptr, "ogg", path.c_str()), path);
        const AVCodec* const encoder = avcodec_find_encoder(AV_CODEC_ID_FLAC);
        m_codec = avcodec_alloc_context3(encoder);
        m_codec->sample_rate = rate;
        m_codec->sample_fmt = AV_SAMPLE_FMT_S16;
        // One tick is one sample per channel, so a timestamp is simply the number of samples
        // before it.
        m_codec->time_base = {1, rate};
        av_channel_layout_default(&m_codec->ch_layout, Channels);
        // The same score gives the same file, or every build would be an update.
        m_codec->flags |= AV_CODEC_FLAG_BITEXACT;
        m_format->flags |= AVFMT_FLAG_BITEXACT;
        Check(avcodec_open2(m_codec, encoder, nullptr), path);

        m_stream = avformat_new_stream(m_format, nullptr);
        m_stream->time_base = m_codec->time_base;
        // The encoder must be open by now, since opening it fills in the setup data that the
        // container's header carries.
        Check(avcodec_parameters_from_context(m_stream->codecpar, m_codec), path);
        Check(avio_open(&m_format->pb, path.c_str(), AVIO_FLAG_WRITE), path);
        Check(avformat_write_header(m_format, nullptr), path);
    }
    OggFile(const OggFile&) = delete;
    ~OggFile() {
        av_frame_free(&m_frame);
        av_packet_free(&m_packet);
        avcodec_free_context(&m_codec);
        avio_closep(&m_format->pb);
        avformat_free_context(m_format);
    }

    // `count` is per channel and must not exceed MostSamples; `samples` holds twice as many
    // values.
    void Add(const int16_t* samples, int count) {
        m_frame->format = m_codec->sample_fmt;
        m_frame->nb_samples = count;
        m_frame->pts = m_time;
        Check(av_channel_layout_copy(&m_frame->ch_layout, &m_codec->ch_layout), m_path);
        Check(av_frame_get_buffer(m_frame, 0), m_path);
        // The format is interleaved, so the first plane holds both channels: 1000 samples take
        // 1000 * 2 * 2 = 4000 bytes.
        std::memcpy(m_frame->data[0], samples, sizeof *samples * Channels * static_cast<size_t>(count));
        Encode(m_frame);
        av_frame_unref(m_frame);
        m_time += count;
    }
    void End() {
        // A null frame tells the encoder that no more input comes, so it hands out what it still
        // holds.
        Encode(nullptr);
        Check(av_write_trailer(m_format), m_path);
        Check(m_format->pb->error, m_path);
    }
    int MostSamples() const { return m_codec->frame_size; }

private:
    void Encode(const AVFrame* frame) {
        Check(avcodec_send_frame(m_codec, frame), m_path);
        // A frame can yield no packet or several; the loop ends when the encoder wants more input
        // or is drained.
        while (avcodec_receive_packet(m_codec, m_packet) == 0) {
            // The muxer may have picked another time base for the stream while writing the header.
            av_packet_rescale_ts(m_packet, m_codec->time_base, m_stream->time_base);
            Check(av_write_frame(m_format, m_packet), m_path);
            av_packet_unref(m_packet);
        }
    }

    const std::string m_path;
    AVFormatContext* m_format = nullptr;
    AVCodecContext* m_codec = nullptr;
    AVStream* m_stream = nullptr;
    AVFrame* m_frame = av_frame_alloc();
    AVPacket* m_packet = av_packet_alloc();
    int64_t m_time = 0;
};
}

void WriteOgg(const std::vector<int16_t>& samples, int rate, const std::string& path) {
    OggFile file(rate, path);
    const int all = static_cast<int>(samples.size() / Channels);
    // With 10000 samples and blocks of 4096, the calls get 4096, 4096 and 1808.
    for (int at = 0; at < all; at += file.MostSamples())
        file.Add(samples.data() + static_cast<ptrdiff_t>(at) * Channels, std::min(file.MostSamples(), all - at));
    file.End();
}
