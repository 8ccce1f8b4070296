#include "engine/sound/AudioSource.h"
#include "engine/scene/Camera.h"
#include "engine/sound/null/SilentDevice.h"
#include "tests/engine/EngineTest.h"
#include "tests/engine/sound/Tone.h"

namespace {
struct AudioSourceTest : EngineTest {
    AudioSource& source = Scenode::Create("radio").Add<AudioSource>();
};
}

TEST_F(AudioSourceTest, PlaysFromTheCallThroughTheDelayToTheEnd) {
    source.Play();
    EXPECT_FALSE(source.IsPlaying()) << "nothing to play";
    source.SetClip(Tone(1));
    EXPECT_FALSE(source.IsPlaying());
    source.Play(0.5f);
    EXPECT_TRUE(source.IsPlaying());
    Clock::SetScale(0); // sound goes on
    Engine::Step(0.25f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.Time(), 0);
    Engine::Step(0.5f);
    EXPECT_FLOAT_EQ(source.Time(), 0.25f);

    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    Engine::Step(5);
    EXPECT_FLOAT_EQ(source.Time(), 0.25f);
    source.Play();
    Engine::Paused(true);
    Engine::Step(5);
    EXPECT_TRUE(source.IsPlaying()) << "the application sleeps";
    EXPECT_FLOAT_EQ(source.Time(), 0.25f);
    Engine::Paused(false);

    source.SetPitch(2);
    Engine::Step(0.25f);
    EXPECT_FLOAT_EQ(source.Time(), 0.75f);
    Engine::Step(0.125f);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_EQ(source.Time(), 0);
}

TEST_F(AudioSourceTest, LoopsWindsAndStops) {
    source.SetClip(Tone(1));
    source.SetLoop(true);
    source.Play();
    Engine::Step(2.25f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_FLOAT_EQ(source.Time(), 0.25f);
    source.SetTime(0.5f);
    source.SetLoop(false);
    Engine::Step(0.25f);
    EXPECT_FLOAT_EQ(source.Time(), 0.75f);
    source.Stop();
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    source.SetClip(Tone(2));
    EXPECT_FALSE(source.IsPlaying()) << "another clip ends the old one";

    source.PlayOneShot(Tone(0.5f));
    EXPECT_TRUE(source.IsPlaying());
    Engine::Step(0.5f);
    EXPECT_FALSE(source.IsPlaying());

    AudioSource::PlayAt(Tone(0.5f), {1, 2, 3});
    const Ref<Scenode> sound = Scenode::FindActive("sound");
    Engine::Step(0.25f);
    EXPECT_TRUE(sound);
    Engine::Step(0.25f);
    Engine::Step(1);
    EXPECT_FALSE(sound);
}

TEST_F(AudioSourceTest, PlacedSoundsAreHeardFromTheMainCamera) {
    static Vec3 heard;
    struct Voice : AudioVoice {
        void Change(const AudioTone& tone) override { heard = tone.at; }
        void SetPaused(bool) override {}
    };
    struct Device : SilentDevice {
        std::unique_ptr<AudioVoice> Play(std::shared_ptr<AudioClip>, float, bool, const AudioTone& tone) override {
            heard = tone.at;
            return std::make_unique<Voice>();
        }
    };
    AudioDevice::Use(std::make_unique<Device>());
    Scenode& camera = Scenode::Create("camera");
    camera.SetTag("MainCamera");
    camera.Add<Camera>();
    camera.SetPosition({3, 1, -100});
    AudioSource::PlayAt(Tone(1), {5, 1, 0});
    EXPECT_EQ(heard, (Vec3{2, 0, 10}));
    camera.SetPosition({9, 1, -100});
    Engine::Step(0.1f);
    EXPECT_EQ(heard, (Vec3{-4, 0, 10}));
    AudioDevice::Use(nullptr);
}
