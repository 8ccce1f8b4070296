#pragma once
#include "client/app/Singleton.h"
#include "engine/object/LiveList.h"
#include "spare/audio/AudioPlayData.h"
#include <map>

/// Music and sound effects that belong together, such as a place's: what plays at once, and what comes now and then.
struct AudioGroupData {
    std::string keyName, description;
    std::vector<MusicPlayData> fixedMusicDatas;
    std::vector<MusicRandomLoopData> loopMusicDatas;
    std::vector<SFXPlayData> fixedSFXDatas;
    std::vector<SFXRandomLoopData> sFXRandomLoopDatas;
};
DESCRIBE(AudioGroupData, keyName, description, fixedMusicDatas, loopMusicDatas, fixedSFXDatas, sFXRandomLoopDatas)

enum class AudioGroupPlayState { Playing, Pause, Stoped };

/// Plays one clip after the other, each when the one before has stopped.
class RandomLoopMusicData : public Tracked {
public:
    explicit RandomLoopMusicData(MusicRandomLoopData configData);

    bool IsFinished() const { return m_configData.loopTimes != -1 && m_runTime >= m_configData.loopTimes; }
    /// The clip to start now; null while one plays.
    const MusicPlayData* Step();
    /// The mark that its clips are played with, by which it recognises them.
    const std::string& Flag() const { return m_flag; }

private:
    void OnMusicStop(const std::string& name, int channel, const std::string& flag);

    const MusicRandomLoopData m_configData;
    const std::string m_flag;
    int m_runTime = 0; // whole rounds; by chance there are none
    int m_currentPlayIndex = -1;
    bool m_isPlaying = false;
};

/// Plays a sound effect by chance after every pause.
class RandomLoopSFXData {
public:
    explicit RandomLoopSFXData(SFXRandomLoopData configData);

    bool IsFinished() const { return m_configData.loopTimes != -1 && m_runTime >= m_configData.loopTimes; }
    /// The effect to start in this frame, or null.
    const SFXPlayData* Step();

private:
    SFXRandomLoopData m_configData;
    float m_currentTime; // until the next
    int m_runTime = 0;
};

/// Plays the groups of the text "AudioGroupConfig", one at a time.
class AudioGroupSystem : public StagelSingleton<AudioGroupSystem> {
public:
    /// Takes the place of the group that plays. Throws for an unknown key.
    static void Play(const std::string& keyName, float fadeTime = 0.6f) { Instance().Switch(keyName, fadeTime); }
    static void Pause(bool isPause, float fadeTime = 0.5f);
    static AudioGroupPlayState PlayState() { return Instance().m_playState; }

private:
    void OnInit() override;
    void OnFrame() override;
    void Switch(const std::string& keyName, float fadeTime);

    std::map<std::string, AudioGroupData> m_groups;
    const AudioGroupData* m_current = nullptr;
    AudioGroupPlayState m_playState = AudioGroupPlayState::Stoped;
    LiveList<std::unique_ptr<RandomLoopMusicData>> m_musicLoops;
    LiveList<RandomLoopSFXData> m_sfxLoops;
};
