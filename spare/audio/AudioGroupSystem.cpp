/*
 * Plays one audio group at a time: its fixed music and effects at once, its loops from frame to
 * frame. OnInit fills the map of groups, Switch stops the old group's music, starts the fixed
 * clips and builds the loops anew, and OnFrame asks each loop by Step whether a clip is due. Music
 * loops wait until AudioPlayManager reports the end of their clip under their own flag, while
 * effect loops count down a random pause. Nothing steps unless the state is Playing.
 */
#include "spare/audio/AudioGroupSystem.h"
#include "client/assets/ResourceManager.h"
#include "client/audio/AudioPlayManager.h"
#include "client/values/MathPlus.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"

namespace {
void PlayMusicData(const MusicPlayData& data, const std::string& flag = "") {
    AudioPlayManager::PlayMusic2D(data.name, data.channel,
                                  {.volumeScale = data.volume,
                                   .isLoop = data.isLoop,
                                   .fadeTime = data.fadeTime,
                                   .delay = data.delay,
                                   .flag = flag});
}
void PlaySFXData(const SFXPlayData& data) {
    AudioPlayManager::PlaySFX2D(data.name, {.volumeScale = data.volume, .delay = data.delay, .pitch = data.pitch});
}

// Gives 0 to count - 1 with equal chance. The count must be at least 1, which the callers check
// beforehand.
int Chance(int count) { return std::uniform_int_distribution(0, count - 1)(FloatPlus::Ram()); }
float PauseWithin(Vec2 range) {
    // The range (2, 5) with a random 0.5 gives 3.5 seconds; two equal ends give a fixed pause.
    return range.x + (range.y - range.x) * std::uniform_real_distribution<float>()(FloatPlus::Ram());
}

std::string NextFlag() {
    // Every loop gets a new number, so two loops that contain the same clip can tell their stops
    // apart.
    static int s_last = 0;
    return Str("loop ", ++s_last);
}
}

RandomLoopMusicData::RandomLoopMusicData(MusicRandomLoopData configData)
    : m_configData(std::move(configData)), m_flag(NextFlag()) {
    // The callback is bound to this very object, so it has to stay at one address. The system
    // therefore keeps these loops behind unique_ptr.
    AudioPlayManager::OnMusicStopCallBack.Add(*this, &RandomLoopMusicData::OnMusicStop);
}

const MusicPlayData* RandomLoopMusicData::Step() {
    const int count = static_cast<int>(m_configData.musicDatas.size());
    if (m_isPlaying || count == 0) return nullptr;
    // Set before the caller starts the clip, and held until OnMusicStop clears it, so each stop
    // allows one new clip.
    m_isPlaying = true;
    if (!m_configData.isRandom) {
        // The index starts at -1, so the first call gives clip 0. With two clips it runs 0, 1, 0,
        // and the round is counted at the wrap.
        if (++m_currentPlayIndex >= count) {
            m_currentPlayIndex = 0;
            ++m_runTime;
        }
    } else if (m_currentPlayIndex < 0 || count == 1) {
        m_currentPlayIndex = Chance(count);
    } else { // any but the last one
        // Draws from one clip fewer and skips over the last one: with four clips and 1 played
        // last, the draws 0, 1, 2 mean 0, 2, 3.
        const int next = Chance(count - 1);
        m_currentPlayIndex = next + (next >= m_currentPlayIndex);
    }
    return &m_configData.musicDatas[static_cast<size_t>(m_currentPlayIndex)];
}

void RandomLoopMusicData::OnMusicStop(const std::string& name, int, const std::string& flag) {
    // The callback tells of other music too; flag and name must both match before the next clip
    // may start.
    if (flag == m_flag && std::ranges::count(m_configData.musicDatas, name, &MusicPlayData::name) > 0)
        m_isPlaying = false;
}

RandomLoopSFXData::RandomLoopSFXData(SFXRandomLoopData configData)
    : m_configData(std::move(configData)), m_currentTime(PauseWithin(m_configData.delayRange)) {}

const SFXPlayData* RandomLoopSFXData::Step() {
    // The frame that brings the pause to zero still returns null; the effect comes with the next
    // call.
    if (m_currentTime > 0) {
        m_currentTime -= Clock::Delta();
        return nullptr;
    }
    const auto& datas = m_configData.SFXDatas;
    const SFXPlayData* data =
        datas.empty() ? nullptr : &datas[static_cast<size_t>(Chance(static_cast<int>(datas.size())))];
    // Counts even when the list is empty, so such a loop also reaches its loopTimes and gets
    // removed.
    ++m_runTime;
    Log::Info("runTime:", m_runTime);
    m_currentTime = PauseWithin(m_configData.delayRange);
    return data;
}

void AudioGroupSystem::OnInit() {
    constexpr const char* Config = "AudioGroupConfig";
    auto groups = ReadAs<std::vector<AudioGroupData>>(ParseJson(ResourceManager::LoadText(Config)));
    ResourceManager::DestoryAssetsCounter(Config);
    for (AudioGroupData& group : groups) {
        // Copied first, because the group with its key is moved into the map in the next step.
        const std::string key = group.keyName;
        if (!m_groups.emplace(key, std::move(group)).second)
            throw std::runtime_error(Str(Config, " has two groups of the key ", key));
    }
}

void AudioGroupSystem::Switch(const std::string& keyName, float fadeTime) {
    // Looked up before anything is stopped, so an unknown key throws and leaves the current group
    // playing.
    const auto group = m_groups.find(keyName);
    if (group == m_groups.end()) throw std::runtime_error(Str("there is no audio group ", keyName));
    // Only a group that is playing is left alone; the same group while paused starts over.
    if (m_current == &group->second && m_playState == AudioGroupPlayState::Playing) return;

    m_playState = AudioGroupPlayState::Playing;
    if (m_current) {
        for (const MusicPlayData& data : m_current->fixedMusicDatas)
            AudioPlayManager::StopMusic2D(data.channel, fadeTime);
        for (const MusicRandomLoopData& loop : m_current->loopMusicDatas)
            for (const MusicPlayData& data : loop.musicDatas) AudioPlayManager::StopMusic2D(data.channel, fadeTime);
    }
    // A std::map does not move its entries, so the pointer stays valid.
    m_current = &group->second;
    for (const MusicPlayData& data : m_current->fixedMusicDatas) PlayMusicData(data);
    for (const SFXPlayData& data : m_current->fixedSFXDatas) PlaySFXData(data);

    m_sfxLoops.Clear();
    for (const SFXRandomLoopData& loop : m_current->sFXRandomLoopDatas) m_sfxLoops.Add(RandomLoopSFXData(loop));
    m_musicLoops.Clear();
    for (const MusicRandomLoopData& loop : m_current->loopMusicDatas)
        m_musicLoops.Add(std::make_unique<RandomLoopMusicData>(loop));
}

void AudioGroupSystem::Pause(bool isPause, float fadeTime) {
    AudioGroupSystem& system = Instance();
    using enum AudioGroupPlayState;
    // Only Playing can be paused and only Pause resumed. Before the first Switch the state is
    // Stoped, so past this line m_current is set.
    if (system.m_playState != (isPause ? Playing : AudioGroupPlayState::Pause)) return;
    system.m_playState = isPause ? AudioGroupPlayState::Pause : Playing;
    for (const MusicPlayData& data : system.m_current->fixedMusicDatas)
        AudioPlayManager::PauseMusic2D(data.channel, isPause, fadeTime);
    AudioPlayManager::PauseSFXAll2D(isPause);
}

void AudioGroupSystem::OnFrame() {
    if (m_playState != AudioGroupPlayState::Playing) return;
    // Finished loops go before the others step, so none gets a clip beyond its count, and a
    // loopTimes of 0 never plays.
    m_sfxLoops.RemoveIf([](const RandomLoopSFXData& loop) { return loop.IsFinished(); });
    m_sfxLoops.Each([](RandomLoopSFXData& loop) {
        if (const SFXPlayData* data = loop.Step()) PlaySFXData(*data);
    });
    m_musicLoops.RemoveIf([](const auto& loop) { return loop->IsFinished(); });
    m_musicLoops.Each([](const auto& loop) {
        if (const MusicPlayData* data = loop->Step()) PlayMusicData(*data, loop->Flag());
    });
}
