/*
 * Lets FFmpeg read a file that lies in memory and decodes one of its streams. The constructor
 * opens the container, picks the stream and opens its decoder, in that order, since each step
 * needs the one before. Next takes frames from the decoder and feeds it packets when it asks for
 * more; Seek moves the container and empties the decoder. FFmpeg's negative results become
 * exceptions through Check and Fail.
 */
#include "engine/sound/MediaReader.h"
#include "engine/object/Str.h"
#include "engine/sound/Ffmpeg.h"
#include <cstring>
#include <stdexcept>

namespace {
[[noreturn]] void Fail(std::string_view what, int error) {
    char text[AV_ERROR_MAX_STRING_SIZE] = {};
    Av().av_strerror(error, text, sizeof text);
    throw std::runtime_error(Str(what, ": ", text));
}
int Check(int result, std::string_view what) {
    if (result < 0) Fail(what, result);
    return result;
}

// Containers whose whole content lies in the file itself; others could make the reader open something else.
constexpr const char* Containers = "ogg,wav,mp3,flac,mov,mp4,matroska,webm";
constexpr int MostBrokenPackets = 50; // in a row
}

struct MediaReader::Parts {
    std::shared_ptr<const std::string> file;
    size_t position = 0;
    AVIOContext* io = nullptr;
    AVFormatContext* format = nullptr;
    AVCodecContext* codec = nullptr;
    AVPacket* packet = Av().av_packet_alloc();
    AVFrame* frame = Av().av_frame_alloc();
    AVStream* stream = nullptr;

    // Also runs when the constructor of MediaReader throws half way, so pointers may still be
    // null, which these functions accept. The format goes before the io that it reads through;
    // FFmpeg doesn't close an io that the caller supplied. The buffer is taken from io because
    // FFmpeg may have replaced the one it was given.
    ~Parts() {
        Av().av_frame_free(&frame);
        Av().av_packet_free(&packet);
        Av().avcodec_free_context(&codec);
        Av().avformat_close_input(&format);
        if (io) Av().av_freep(&io->buffer);
        Av().avio_context_free(&io);
    }

    // Copies as much as is left, up to the size asked for: with 10 bytes left, a request for 32768
    // gets 10. The end must be told as AVERROR_EOF, not as 0.
    static int Read(void* self, uint8_t* to, int size) {
        Parts& parts = *static_cast<Parts*>(self);
        const size_t count = std::min<size_t>(size, parts.file->size() - parts.position);
        if (count == 0) return AVERROR_EOF;
        std::memcpy(to, parts.file->data() + parts.position, count);
        parts.position += count;
        return static_cast<int>(count);
    }
    static int64_t Seek(void* self, int64_t offset, int from) {
        Parts& parts = *static_cast<Parts*>(self);
        const int64_t size = static_cast<int64_t>(parts.file->size());
        // FFmpeg asks for the size this way; the position must not move.
        if (from == AVSEEK_SIZE) return size;
        if (from == SEEK_CUR) offset += static_cast<int64_t>(parts.position);
        if (from == SEEK_END) offset += size;
        // The end itself is a valid place, where the next Read reports the end of the file. In a
        // file of 1000 bytes, SEEK_END with -100 leads to 900.
        if (offset < 0 || offset > size) return AVERROR(EINVAL);
        parts.position = static_cast<size_t>(offset);
        return offset;
    }
};

MediaReader::MediaReader(std::shared_ptr<const std::string> file, Track track) : m_parts(std::make_unique<Parts>()) {
    Av().av_log_set_level(AV_LOG_QUIET); // what goes wrong is thrown
    Parts& p = *m_parts;
    p.file = std::move(file);
    constexpr int BufferSize = 32 * 1024;
    p.io = Av().avio_alloc_context(static_cast<uint8_t*>(Av().av_malloc(BufferSize)), BufferSize, 0, &p, &Parts::Read,
                                   nullptr, &Parts::Seek);
    p.format = Av().avformat_alloc_context();
    p.format->pb = p.io;
    AVDictionary* options = nullptr;
    Av().av_dict_set(&options, "format_whitelist", Containers, 0);
    const int opened = Av().avformat_open_input(&p.format, nullptr, nullptr, &options);
    Av().av_dict_free(&options);
    // A failed open has already freed the format and set p.format to null, so ~Parts doesn't free
    // it again. The options are freed before this check because it may throw.
    Check(opened, "no sound or film");
    Check(Av().avformat_find_stream_info(p.format, nullptr), "a broken file");

    const AVCodec* decoder = nullptr;
    const bool sound = track == Track::Sound;
    const int stream =
        Check(Av().av_find_best_stream(p.format, sound ? AVMEDIA_TYPE_AUDIO : AVMEDIA_TYPE_VIDEO, -1, -1, &decoder, 0),
              sound ? "no sound track" : "no picture track");
    p.stream = p.format->streams[stream];
    // Spares the work of handing out packets of the other streams. Next still compares the index.
    for (unsigned i = 0; i < p.format->nb_streams; ++i)
        if (i != static_cast<unsigned>(stream)) p.format->streams[i]->discard = AVDISCARD_ALL;
    p.codec = Av().avcodec_alloc_context3(decoder);
    Check(Av().avcodec_parameters_to_context(p.codec, p.stream->codecpar), "a broken track");
    p.codec->pkt_timebase = p.stream->time_base;
    Check(Av().avcodec_open2(p.codec, decoder, nullptr), "a track that can't be decoded");
}

MediaReader::~MediaReader() = default;

double MediaReader::Length() const {
    const AVStream& stream = *m_parts->stream;
    // Stream durations count in the stream's time base: 441000 at 1/44100 are 10 seconds. The
    // container's duration, used when the stream has none, counts in AV_TIME_BASE.
    if (stream.duration > 0) return static_cast<double>(stream.duration) * av_q2d(stream.time_base);
    return m_parts->format->duration > 0 ? static_cast<double>(m_parts->format->duration) / AV_TIME_BASE : 0;
}

const AVCodecContext& MediaReader::Codec() const { return *m_parts->codec; }

bool MediaReader::HasSound() const {
    return Av().av_find_best_stream(m_parts->format, AVMEDIA_TYPE_AUDIO, -1, -1, nullptr, 0) >= 0;
}

double MediaReader::FrameRate() const {
    const AVRational rate = Av().av_guess_frame_rate(m_parts->format, m_parts->stream, nullptr);
    return rate.num > 0 && rate.den > 0 ? av_q2d(rate) : 0;
}

const AVFrame* MediaReader::Next() {
    Parts& p = *m_parts;
    // One packet may give no frame or several, so the decoder is asked first and fed only when it
    // answers EAGAIN.
    for (int broken = 0;;) {
        const int received = Av().avcodec_receive_frame(p.codec, p.frame);
        if (received == 0) return p.frame;
        if (received == AVERROR_EOF) return nullptr;
        if (received != AVERROR(EAGAIN)) Fail("a broken track", received);

        const int read = Av().av_read_frame(p.format, p.packet);
        if (read == AVERROR_EOF) {
            // The null packet tells the decoder that no more will come. It then gives out the
            // frames it still holds, and after them AVERROR_EOF.
            Check(Av().avcodec_send_packet(p.codec, nullptr), "a broken track");
            continue;
        }
        Check(read, "a broken file");
        const bool ours = p.packet->stream_index == p.stream->index;
        const int sent = ours ? Av().avcodec_send_packet(p.codec, p.packet) : 0;
        Av().av_packet_unref(p.packet);
        // A packet that the decoder takes ends the row of broken ones, while packets of other
        // streams leave the count as it is. The 51st refusal in a row throws.
        if (sent == 0)
            broken = ours ? 0 : broken;
        else if (++broken > MostBrokenPackets)
            Fail("a broken track", sent);
    }
}

double MediaReader::Time(const AVFrame& frame) const {
    // Times count from the start of the stream: with a start of 1000, a timestamp of 46000 at
    // 1/90000 is 0.5 seconds.
    const int64_t start = m_parts->stream->start_time == AV_NOPTS_VALUE ? 0 : m_parts->stream->start_time;
    const int64_t time = frame.best_effort_timestamp;
    return time == AV_NOPTS_VALUE ? 0 : static_cast<double>(time - start) * av_q2d(m_parts->stream->time_base);
}

void MediaReader::Seek(double seconds) {
    Parts& p = *m_parts;
    const int64_t start = p.stream->start_time == AV_NOPTS_VALUE ? 0 : p.stream->start_time;
    const int64_t time = start + static_cast<int64_t>(seconds / av_q2d(p.stream->time_base));
    // BACKWARD picks a point at or before the time. Without the flush, the decoder would go on
    // with data from the old place.
    Check(Av().av_seek_frame(p.format, p.stream->index, time, AVSEEK_FLAG_BACKWARD), "a file that can't be wound");
    Av().avcodec_flush_buffers(p.codec);
}
