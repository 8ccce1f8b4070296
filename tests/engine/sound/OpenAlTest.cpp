#include "engine/sound/SoundDecoder.h"
#include "engine/sound/openal/OpenAlDevice.h"
#include "tests/engine/sound/Tone.h"
#include <chrono>
#include <gtest/gtest.h>
#include <thread>

#define AL_ALEXT_PROTOTYPES
#include <AL/alc.h>
#include <AL/alext.h>

namespace {
constexpr int Rate = 8000;
constexpr int Stereo[] = {
    ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, Rate, 0};

/// Loudspeakers that put what they would play into memory.
struct OpenAlTest : testing::Test {
    ALCdevice* speakers = alcLoopbackOpenDeviceSOFT(nullptr);
    OpenAlDevice device{speakers, Stereo};

    struct Loudness {
        int left = 0, right = 0;
        bool IsSilent() const { return left < 5 && right < 5; } // the mixer's own noise
    };
    Loudness Hear(float seconds) {
        const int count = static_cast<int>(seconds * Rate);
        std::vector<int16_t> samples(static_cast<size_t>(count) * 2);
        alcRenderSamplesSOFT(speakers, samples.data(), count);
        Loudness most;
        for (size_t i = 0; i < samples.size(); i += 2) {
            most.left = std::max<int>(most.left, samples[i]);
            most.right = std::max<int>(most.right, samples[i + 1]);
        }
        return most;
    }
};
}

TEST_F(OpenAlTest, ShortClipsAreHeardFromTheirPlaceToTheirEnd) {
    EXPECT_TRUE(Hear(0.1f).IsSilent());
    auto voice = device.Play(Tone(1), 0.5f, false, {});
    const Loudness plain = Hear(0.1f);
    EXPECT_GT(plain.left, 1000);
    EXPECT_NEAR(plain.left, plain.right, 5);

    voice->SetPaused(true);
    Hear(0.1f); // fades out
    EXPECT_TRUE(Hear(0.1f).IsSilent());
    voice->SetPaused(false);
    voice->Change({1, 1, true, {5, 0, 0}});
    Hear(0.1f);
    const Loudness aside = Hear(0.1f);
    EXPECT_GT(aside.right, aside.left * 2);

    Hear(0.3f);
    EXPECT_TRUE(Hear(0.1f).IsSilent());
    voice->SetPaused(false);
    EXPECT_TRUE(Hear(0.1f).IsSilent()) << "what has ended stays silent";
}

TEST_F(OpenAlTest, LongClipsAreDecodedWhileTheyPlay) {
    const auto voice = device.Play(Tone(6), 5, true, {});
    const auto patience = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (Hear(0.01f).left < 1000 && std::chrono::steady_clock::now() < patience) std::this_thread::yield();
    EXPECT_GT(Hear(0.01f).left, 1000);
}

TEST(SoundDecoder, WindsToTheSampleAndRefusesBrokenFiles) {
    const auto file = std::make_shared<const std::string>(ToneFile(2));
    SoundDecoder whole(file), part(file);
    std::vector<int16_t> all, rest;
    while (whole.Read(all)) {
    }
    part.Seek(0.75);
    while (part.Read(rest)) {
    }
    EXPECT_EQ(all.size(), 2u * Rate);
    ASSERT_EQ(rest.size(), 1.25 * Rate);
    EXPECT_TRUE(std::equal(rest.begin(), rest.end(), all.end() - static_cast<ptrdiff_t>(rest.size())));

    for (const std::string& broken : {std::string(), std::string("no sound at all"), file->substr(0, 30)})
        EXPECT_THROW(AudioClip(std::make_shared<const std::string>(broken)), std::runtime_error) << broken.size();
}
