#include "client/audio/AudioFlowManage.h"
#include "client/audio/AudioPlayManager.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Wait.h"
#include "tests/engine/sound/Tone.h"

namespace {
class AudioFlowManageTest : public ClientTest {
protected:
    AudioFlowManageTest() {
        AudioPlayManager::OnSFXStopCallBack.Add([this] { ++effects; });
    }
    static void Run(float seconds) { Wait(seconds, 0.125f); }
    static std::string Playing(int channel) {
        const Ref<AudioAsset> music = AudioPlayManager::a2DPlayer().GetMusic(channel);
        return music && music->IsPlay() ? music->AssetName() : "";
    }

    const MemoryAssets m_assets{
        {"sound/day.wav", ToneFile(5)},
        {"sound/night.wav", ToneFile(5)},
        {"sound/gong.wav", ToneFile(0.5f)},
        {"sound/click.wav", ToneFile(0.25f)},
        {"tables/bg_music.csv",
         "Uid,Id,E_name,C_name,Desc,res_path,audio_track,is_loop\n-\nint\n-\n"
         "1,7,,,,day,0,True\n2,8,,,,night,0,True\n3,9,,,,gong,0,False\n4,10,,,,click,-1,False\n"},
        {"tables/client_window.csv", "Uid,Id,E_name,C_name,Desc,bg,sound_volume\n-\nint\n-\n1,3,mainwindow,,,7,1\n"}};
    int effects = 0;
};
}

TEST_F(AudioFlowManageTest, WindowsBringTheirMusic) {
    AudioFlowManageExpand::Play2DAudio("Nowhere");
    AudioFlowManageExpand::Play2DAudio("MainWindow");
    EXPECT_EQ(Playing(0), "day");
    Run(2);
    AudioFlowManageExpand::Play2DAudio("MainWindow");
    EXPECT_GT(AudioPlayManager::a2DPlayer().GetMusic(0)->Time(), 1) << "goes on";

    AudioPlayManager::PlayMusic2D("night", 0); // somebody else takes the channel
    Run(1);
    AudioFlowManageExpand::Play2DAudio("MainWindow");
    Run(1);
    EXPECT_EQ(Playing(0), "day");

    AudioFlowManage::Instance().Play(AudioEnum::Music, 9, 0);
    Run(0.75f);
    EXPECT_EQ(Playing(0), "gong");
    EXPECT_EQ(AudioPlayManager::a2DPlayer().GetMusic(0)->Volume(), 0);
    Run(1);
    AudioFlowManage::Instance().Play(AudioEnum::Music, 9, 1);
    Run(0.5f);
    EXPECT_EQ(Playing(0), "") << "what doesn't loop is played once";

    for (int time = 0; time < 2; ++time) {
        AudioFlowManage::Instance().Play(AudioEnum::Music, 10, 1);
        Run(0.5f);
    }
    EXPECT_EQ(effects, 2) << "a sound effect is heard each time";
}
