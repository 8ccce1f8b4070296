#include "engine/ui/UIRect.h"
#include "engine/video/VideoPlayer.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/sound/Tone.h"
#include <chrono>
#include <thread>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace {
constexpr int Width = 64, Height = 48, Rate = 10;

/// A film of so many pictures, each a little brighter than the one before, and of a second of silence if it has sound.
std::string MakeFilm(int frames, bool hasSound = false) {
    AVFormatContext* format = nullptr;
    avformat_alloc_output_context2(&format, nullptr, "matroska", nullptr);
    const AVCodec* encoder = avcodec_find_encoder(AV_CODEC_ID_MPEG4);
    AVCodecContext* codec = avcodec_alloc_context3(encoder);
    codec->width = Width;
    codec->height = Height;
    codec->pix_fmt = AV_PIX_FMT_YUV420P;
    codec->time_base = {1, Rate};
    codec->framerate = {Rate, 1};
    codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    EXPECT_EQ(avcodec_open2(codec, encoder, nullptr), 0);
    AVStream* stream = avformat_new_stream(format, nullptr);
    avcodec_parameters_from_context(stream->codecpar, codec);
    stream->time_base = codec->time_base;
    stream->avg_frame_rate = codec->framerate;
    if (hasSound) {
        AVCodecParameters& samples = *avformat_new_stream(format, nullptr)->codecpar;
        samples.codec_type = AVMEDIA_TYPE_AUDIO;
        samples.codec_id = AV_CODEC_ID_PCM_S16LE;
        samples.sample_rate = 8000;
        av_channel_layout_default(&samples.ch_layout, 1);
    }
    avio_open_dyn_buf(&format->pb);
    EXPECT_GE(avformat_write_header(format, nullptr), 0);

    AVFrame* frame = av_frame_alloc();
    frame->width = Width;
    frame->height = Height;
    frame->format = codec->pix_fmt;
    av_frame_get_buffer(frame, 0);
    AVPacket* packet = av_packet_alloc();
    for (int i = 0; i <= frames; ++i) {
        if (i < frames) {
            av_frame_make_writable(frame);
            memset(frame->data[0], 40 + i * 20, static_cast<size_t>(frame->linesize[0]) * Height);
            memset(frame->data[1], 128, static_cast<size_t>(frame->linesize[1]) * Height / 2);
            memset(frame->data[2], 128, static_cast<size_t>(frame->linesize[2]) * Height / 2);
            frame->pts = i;
        }
        avcodec_send_frame(codec, i < frames ? frame : nullptr);
        while (avcodec_receive_packet(codec, packet) == 0) {
            packet->duration = 1;
            av_packet_rescale_ts(packet, codec->time_base, stream->time_base);
            packet->stream_index = 0;
            av_interleaved_write_frame(format, packet);
        }
    }
    if (hasSound) {
        av_new_packet(packet, 8000 * 2);
        memset(packet->data, 0, static_cast<size_t>(packet->size));
        packet->stream_index = 1;
        packet->pts = packet->dts = 0;
        av_interleaved_write_frame(format, packet);
    }
    av_write_trailer(format);
    uint8_t* bytes = nullptr;
    const int size = avio_close_dyn_buf(format->pb, &bytes);
    const std::string film(reinterpret_cast<char*>(bytes), static_cast<size_t>(size));
    av_free(bytes);
    av_packet_free(&packet);
    av_frame_free(&frame);
    avcodec_free_context(&codec);
    avformat_free_context(format);
    return film;
}

struct VideoTest : EngineTest {
    VideoTest() {
        player.Ended.Add([this] { ++ends; });
        player.SetTarget(screen);
    }
    static std::shared_ptr<VideoClip> Clip(std::string film) {
        return std::make_shared<VideoClip>(std::make_shared<const std::string>(std::move(film)));
    }
    /// The film is decoded on another thread: lets no time pass until it has come so far.
    template<class Test> static bool Await(Test test) {
        const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!test() && std::chrono::steady_clock::now() < patience) {
            std::this_thread::yield();
            Engine::Step(0);
        }
        return test();
    }
    /// The brightness of the picture that shows, or -1.
    int Brightness() const {
        if (!screen.Picture()) return -1;
        return screen.Picture()->TakeChanges(true).pixels[0];
    }

    VideoPlayer& player = Scenode::Create("VideoPlayer").Add<VideoPlayer>();
    RawImage& screen = Scenode::Create("VideoImage").Add<RawImage>();
    int ends = 0;
};
}

TEST_F(VideoTest, PlaysByTheClockAndShowsThePictureOfTheMoment) {
    player.Play();
    EXPECT_FALSE(player.IsPlaying()) << "no film";
    const auto clip = Clip(MakeFilm(10));
    EXPECT_EQ(clip->FrameCount(), 10);
    EXPECT_FLOAT_EQ(clip->FrameRate(), 10);
    EXPECT_FLOAT_EQ(clip->Length(), 1);
    player.SetClip(clip);
    player.Play();
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_TRUE(Await([&] { return Brightness() >= 0; }));
    const int first = Brightness();

    Engine::Step(0.55f);
    EXPECT_EQ(player.Frame(), 5);
    EXPECT_TRUE(Await([&] { return Brightness() > first + 100; })) << first << " " << Brightness();
    player.Pause();
    EXPECT_FALSE(player.IsPlaying());
    Engine::Step(1);
    EXPECT_FLOAT_EQ(player.Time(), 0.55f);
    player.Play();
    Engine::Step(0.5f);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(player.Frame(), 10);
    player.Stop();
    EXPECT_EQ(Brightness(), -1);

    player.SetLoop(true);
    player.SetFrame(5);
    player.Play();
    Engine::Step(0.75f);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_NEAR(player.Time(), 0.25f, 0.001f);
    EXPECT_EQ(ends, 2);
    EXPECT_TRUE(Await([&] { return Brightness() >= 0 && Brightness() < first + 80; }));
}

TEST_F(VideoTest, OtherSoundsOfItsObjectGoOn) {
    AudioSource& radio = player.Node().Add<AudioSource>();
    radio.SetClip(Tone(5));
    radio.Play();
    player.SetClip(Clip(MakeFilm(10, true)));
    player.Play();
    const std::vector<Ref<AudioSource>> sources = player.Node().GetInChildren<AudioSource>();
    ASSERT_EQ(sources.size(), 2u);
    EXPECT_TRUE(sources[1]->IsPlaying());
    for (const auto& end : {&VideoPlayer::Pause, &VideoPlayer::Stop}) {
        player.Play();
        (player.*end)();
        EXPECT_FALSE(sources[1]->IsPlaying());
        EXPECT_TRUE(radio.IsPlaying());
    }
}

TEST_F(VideoTest, ABrokenFilmEndsInsteadOfHanging) {
    const Quiet quiet;
    const std::string film = MakeFilm(200);
    EXPECT_THROW(Clip(film.substr(0, 100)), std::runtime_error);
    for (const bool cut : {false, true}) {
        std::string broken = film.substr(0, cut ? film.size() / 4 : film.size());
        if (!cut) std::fill(broken.begin() + static_cast<ptrdiff_t>(film.size() / 4), broken.end(), '\x55');
        player.SetClip(Clip(broken));
        player.Play();
        EXPECT_TRUE(player.IsPlaying());
        Engine::Step(8); // of 20, past the break
        EXPECT_TRUE(Await([&] { return !player.IsPlaying(); })) << cut;
    }
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(quiet.Lines().size(), 2u);
}
