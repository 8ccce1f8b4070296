#include "client/audio/AudioPlayManager.h"
#include "client/audio/AudioButtonClickComponent.h"
#include "client/files/RecordManager.h"
#include "engine/ui/Button.h"
#include "tests/client/ClientTest.h"
#include "tests/client/assets/References.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Wait.h"
#include "tests/engine/sound/Tone.h"

namespace {
class AudioPlayManagerTest : public ClientTest {
protected:
    using Audio = AudioPlayManager;

    AudioPlayManagerTest() {
        ResourceManager::Initialize(AssetsLoadType::Resources, true);
        Audio::OnMusicPreStopCallBack.Add([this](const std::string& name, int channel, const std::string& flag) {
            calls += Str("pre ", name, channel, flag, ' ');
        });
        Audio::OnMusicStopCallBack.Add([this](const std::string& name, int channel, const std::string& flag) {
            calls += Str("stop ", name, channel, flag, ' ');
        });
        Audio::OnSFXStopCallBack.Add(
            [this](const std::string& name, const std::string& flag) { calls += Str("end ", name, flag, ' '); });
    }
    static void Run(float seconds) { Wait(seconds, 0.125f); }
    /// The clip on channel 0 and how loud it is.
    static std::string Heard() {
        const Ref<AudioAsset> music = Audio::a2DPlayer().GetMusic(0);
        return music->IsPlay() ? Str(music->AssetName(), ' ', music->Volume()) : "silence";
    }

    const MemoryAssets m_assets{{"sound/day.wav", ToneFile(5)},
                                {"sound/night.wav", ToneFile(5)},
                                {"sound/gong.wav", ToneFile(1)},
                                {"sound/click.wav", ToneFile(0.25f)}};
    std::string calls;
};
}

TEST_F(AudioPlayManagerTest, MusicFadesOverOnRealSeconds) {
    Clock::SetScale(0);
    EXPECT_FLOAT_EQ(Audio::PlayMusic2D("day", 0, {.fadeTime = 0})->Length(), 5);
    EXPECT_EQ(Heard(), "day 1");
    Audio::PlayMusic2D("night", 0);
    Run(0.25f);
    EXPECT_EQ(Heard(), "day 0.5");
    Run(0.25f);
    EXPECT_EQ(Heard(), "night 0");
    Run(0.125f);
    EXPECT_EQ(Heard(), "night 0.5");
    Audio::PlayMusic2D("night", 0, {.volumeScale = 0.1f}); // plays already
    Run(0.125f);
    EXPECT_EQ(Heard(), "night 1");
    EXPECT_EQ(References("day") + References("night"), 1);
}

TEST_F(AudioPlayManagerTest, AVolumeSurvivesAGameThatEndsAtOnce) {
    Audio::Init();
    Audio::SetMusicVolume(0.5f);
    ApplicationManager::s_OnApplicationQuit();
    EXPECT_EQ(RecordManager::GetFloatRecord("GameSettingData", "MusicVolume", 1), 0.5f);
}

TEST_F(AudioPlayManagerTest, LastWishCounts) {
    const auto start = [] {
        Audio::PlayMusic2D("day", 0, {.fadeTime = 0});
        Run(1);
        Audio::PlayMusic2D("night", 0);
        Run(0.25f);
    };
    start();
    Audio::PlayMusic2D("day", 0);
    Run(1);
    EXPECT_EQ(Heard(), "day 1");

    start();
    Audio::StopMusic2D(0);
    Run(1);
    EXPECT_EQ(Heard(), "silence") << "what waited doesn't start";
    Audio::PlayMusic2D("night", 0);
    Audio::StopMusic2D(0);
    Run(1);
    EXPECT_EQ(Heard(), "silence") << "nor does it on a channel that stood still";

    start();
    Audio::PauseMusic2D(0, false);
    EXPECT_EQ(Heard(), "day 0.5") << "nothing was paused";
    EXPECT_EQ(Audio::PlayMusic2D("night", 0, {.volumeScale = 0.5f, .fadeTime = 0})->Time(), 0);
    EXPECT_EQ(Heard(), "night 0.5") << "without a fade it waits no longer";
    Audio::StopMusic2D(0);
    Run(0.125f);
    calls.clear();
    Audio::StopMusic2D(0, 0);
    EXPECT_EQ(Heard() + calls, "silencepre night0 stop night0 ");
    Run(1);
    EXPECT_EQ(calls, "pre night0 stop night0 ");

    Audio::PlayMusic2D("night", 0);
    Run(1);
    const SignalToken again = Audio::OnMusicStopCallBack.Add([] { Audio::PlayMusic2D("night", 0); });
    Audio::StopMusic2D(0);
    Run(0.125f);
    Audio::StopMusic2D(0, 0);
    Run(1);
    EXPECT_EQ(Heard(), "night 1") << "what a listener plays is heard";
    Audio::OnMusicStopCallBack.Remove(again);

    Audio::PlayMusic2D("day", 0, {.fadeTime = 0});
    Run(1);
    Audio::PauseMusic2D(0, true);
    Run(0.25f);
    EXPECT_EQ(Heard(), "day 0.5");
    Audio::PauseMusic2D(0, false);
    EXPECT_EQ(Audio::a2DPlayer().GetMusic(0)->Time(), 0) << "from the beginning";
    Run(1);
    EXPECT_EQ(Heard(), "day 1") << "the pause has been forgotten";
    Audio::PauseMusic2D(0, true);
    Run(1);
    EXPECT_EQ(Heard(), "silence");
}

TEST_F(AudioPlayManagerTest, AnUnknownNameLeavesTheMusicAlone) {
    const Quiet quiet;
    Audio::PlayMusic2D("day", 0, {.fadeTime = 0});
    EXPECT_TRUE(Audio::PlayMusic2D("dya", 0)->Has("day"));
    Run(0.25f);
    EXPECT_EQ(Heard(), "day 1");
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"不存在音频：dya"});
}

TEST_F(AudioPlayManagerTest, RepeatedHitKeepsItsDelayAndVolume) {
    const auto hit = [](float volume) {
        return Audio::PlayMusic2D("gong", 0, {.volumeScale = volume, .isLoop = false, .fadeTime = 0, .delay = 0.5f});
    };
    hit(1);
    Run(2);
    EXPECT_EQ(Heard(), "silence");
    const Ref<AudioAsset> again = hit(0.5f);
    Run(0.5f);
    EXPECT_EQ(Heard(), "gong 0.5");
    EXPECT_EQ(again->Time(), 0);
    Run(0.25f);
    EXPECT_EQ(again->Time(), 0.25f);
}

TEST_F(AudioPlayManagerTest, TellsOfEnds) {
    Audio::PlayMusic2D("day", 3, {.isLoop = false, .fadeTime = 0, .flag = "!"});
    Audio::PlaySFX2D("click", {.delay = 0.25f, .flag = "?"});
    Run(0.5f);
    EXPECT_EQ(calls, "");
    EXPECT_EQ(References("click"), 1);
    Run(0.25f);
    EXPECT_EQ(calls, "end click? ");
    EXPECT_EQ(References("click"), 0);
    Run(3.125f);
    EXPECT_EQ(calls, "end click? ");
    Run(0.25f);
    EXPECT_EQ(calls, "end click? pre day3! ");
    Run(1.25f);
    EXPECT_EQ(calls, "end click? pre day3! stop day3! ");

    calls.clear();
    Audio::PlayMusic2D("gong", 3, {.isLoop = false, .fadeTime = 0});
    Run(0.875f);
    EXPECT_EQ(calls, "");
    Audio::StopMusic2D(3, 0);
    Run(1);
    EXPECT_EQ(calls, "pre gong3 stop gong3 ") << "once";
}

TEST_F(AudioPlayManagerTest, VolumesLastWhenTheyAreSaved) {
    const Quiet quiet;
    Audio::Init();
    Audio::PlayMusic2D("day", 0, {.fadeTime = 0});
    Audio::SetTotleVolume(0.5f);
    Audio::SetMusicVolume(0.8f);
    EXPECT_EQ(Heard(), "day 0.4");
    Audio::SaveVolume();
    Audio::SetMusicVolume(7);
    Engine::Reset();
    Audio::Init();
    EXPECT_EQ(Audio::MusicVolume(), 0.8f);

    Engine::Reset();
    Files::Write(m_folder / "Record/GameSettingData.json", R"({"MusicVolume":"{\"m_type\":\"Fish\"}"})");
    Audio::Init();
    EXPECT_EQ(Audio::MusicVolume(), 1);
    EXPECT_EQ(quiet.Lines().size(), 1u);
    Audio::SetMusicVolume(0.25f);
    Audio::SaveVolume();
    Engine::Reset();
    Audio::Init();
    EXPECT_EQ(Audio::MusicVolume(), 0.25f) << "a damaged file is replaced";
}

TEST_F(AudioPlayManagerTest, ObjectsSoundAndButtonsClick) {
    const Quiet quiet;
    Scenode& bell = Scenode::Create("bell");
    Audio::SetSFXVolume(0.5f);
    Audio::PlaySFX3D(bell, "gong");
    EXPECT_EQ(bell.Get<AudioSource>()->Volume(), 0.5f);
    const Ref<AudioAsset> music = Audio::PlayMusic3D(bell, "day");
    EXPECT_TRUE(music->IsPlay());
    bell.Destroy();
    Run(0.125f);
    EXPECT_FALSE(music);
    EXPECT_FALSE(Audio::PlayMusic3D(nullptr, "day"));
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"can not play 3d player, owner is null"});

    Audio::PlaySFX3D(Vec3(), "horn");
    EXPECT_EQ(quiet.Lines().back(), "Can not find AudioClip:horn");
    Audio::PlaySFX3D(Vec3(1, 2, 3), "gong", 0.25f);
    Run(0.25f);
    EXPECT_EQ(Scenode::FindActive("sound")->Get<AudioSource>()->SpatialBlend(), 1);

    Scenode& node = Scenode::Create("button");
    node.Add<UIRect>();
    Button& button = node.Add<Button>();
    AudioButtonClickComponent& sound = node.Add<AudioButtonClickComponent>();
    button.Click();
    EXPECT_EQ(quiet.Lines().back(), "不存在音频文件：");
    sound.audioName = "Click";
    button.Click();
    Run(0.5f);
    EXPECT_EQ(calls, "pre day0 stop day0 end gong end Click ");
}
