/*
 * Plays music and sound effects from short tones held in memory and looks at which tracks play and
 * which have ended. A group from the JSON config starts fixed music on channel 0, random loops on
 * channel 1 and repeated effects, and gives way when another group is played. Callbacks of the
 * player collect the ended tracks and count the effects while the test lets time pass.
 */
#include "client/audio/AudioPlayManager.h"
#include "spare/audio/AudioGroupSystem.h"
#include "spare/audio/AudioManager.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Wait.h"
#include "tests/engine/sound/Tone.h"

namespace {
constexpr const char* Config = R"([
    {"keyName": "harbour", "fixedMusicDatas": [{"name": "day", "channel": 0, "fadeTime": 0}],
     "loopMusicDatas": [{"isRandom": true, "musicDatas": [
        {"name": "gong", "channel": 1, "isLoop": false, "fadeTime": 0},
        {"name": "bell", "channel": 1, "isLoop": false, "fadeTime": 0},
        {"name": "drum", "channel": 1, "isLoop": false, "fadeTime": 0}]}],
     "sFXRandomLoopDatas": [{"loopTimes": 3, "delayRange": [0.5, 0.5], "SFXDatas": [{"name": "click"}]}]},
    {"keyName": "sea", "fixedMusicDatas": [{"name": "night", "channel": 0, "fadeTime": 0}]}])";

class AudioGroupTest : public ClientTest {
protected:
    AudioGroupTest() {
        AudioPlayManager::OnMusicStopCallBack.Add([this](const std::string& name, int channel, const std::string&) {
            if (channel == 1) stopped.push_back(name);
        });
        AudioPlayManager::OnSFXStopCallBack.Add([this] { ++effects; });
    }
    static void Run(float seconds) { Wait(seconds, 0.125f); }
    // An empty name means that the channel has no music or that its music isn't playing.
    static std::string Playing(int channel) {
        const Ref<AudioAsset> music = AudioPlayManager::a2DPlayer().GetMusic(channel);
        return music && music->IsPlay() ? music->AssetName() : "";
    }

    const MemoryAssets m_assets{{"sound/day.wav", ToneFile(5)},         {"sound/night.wav", ToneFile(5)},
                                {"sound/gong.wav", ToneFile(0.5f)},     {"sound/bell.wav", ToneFile(0.5f)},
                                {"sound/drum.wav", ToneFile(0.5f)},     {"sound/click.wav", ToneFile(0.25f)},
                                {"texts/AudioGroupConfig.json", Config}};
    std::vector<std::string> stopped;
    int effects = 0;
};
}

TEST_F(AudioGroupTest, GroupPlaysItsLoops) {
    const Quiet quiet;
    AudioGroupSystem::Play("harbour");
    EXPECT_EQ(Playing(0), "day");
    Run(20);
    EXPECT_EQ(effects, 3);
    // Tracks of half a second could end about 40 times in 20 seconds; the lower bound leaves room
    // for gaps between them.
    EXPECT_GT(stopped.size(), 20u);
    // The random loop must not play the same track twice in a row.
    for (size_t i = 1; i < stopped.size(); ++i) EXPECT_NE(stopped[i], stopped[i - 1]);

    AudioGroupSystem::Pause(true, 0);
    Run(1);
    EXPECT_EQ(Playing(0), "");
    AudioGroupSystem::Play("harbour");
    EXPECT_EQ(Playing(0), "day") << "starts anew";
    AudioGroupSystem::Play("sea");
    EXPECT_THROW(AudioGroupSystem::Play("moon"), std::runtime_error);
    Run(2);
    // The failed call for moon leaves sea playing, and harbour's loop on channel 1 has ended with
    // its group.
    EXPECT_EQ(Playing(0) + Playing(1), "night");
}

TEST_F(AudioGroupTest, SmallPlayerTellsOfItsEnd) {
    int ends = 0;
    AudioManager::s_OnMusicComplete.Add([&] { ++ends; });
    AudioManager::SetGlobalVolume(0.5f);
    EXPECT_EQ(AudioManager::PlayMusic2D("gong", false)->Volume(), 0.5f);
    Run(0.25f);
    // The gong lasts 0.5 seconds: not over after 0.25, over after 0.75.
    EXPECT_EQ(ends, 0);
    Run(0.5f);
    EXPECT_EQ(ends, 1);
    AudioManager::PlayMusic2D("day", true);
    AudioManager::PlaySound2D("click", {.delay = 0.25f});
    Run(1);
    AudioManager::StopMusic2D();
    Run(0.25f);
    // Stopping looped music counts as an end too, while the click that played out in between
    // doesn't.
    EXPECT_EQ(ends, 2);
}
