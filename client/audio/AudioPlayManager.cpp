#include "client/audio/AudioPlayManager.h"
#include "client/app/ApplicationManager.h"
#include "client/files/RecordManager.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

Signal<const std::string&, int, const std::string&> AudioPlayManager::OnMusicStopCallBack,
    AudioPlayManager::OnMusicPreStopCallBack;
Signal<const std::string&, const std::string&> AudioPlayManager::OnSFXStopCallBack;

namespace {
constexpr const char* Record = "GameSettingData";

struct State {
    Ref<AudioPlayManager> instance;
    float totle = 1, music = 1, sfx = 1;
    bool isSaved = true;
};

const bool s_resetWithTheRest = Services::OnReset([] {
    AudioPlayManager::OnMusicStopCallBack.Clear();
    AudioPlayManager::OnMusicPreStopCallBack.Clear();
    AudioPlayManager::OnSFXStopCallBack.Clear();
});

void Set(float State::*which, float volume) {
    Service<State>().*which = std::clamp(volume, 0.f, 1.f);
    Service<State>().isSaved = false;
}
void SaveAtLast() {
    if (!Service<State>().isSaved) AudioPlayManager::SaveVolume();
}
}

void AudioPlayManager::Init() {
    State& state = Service<State>();
    try {
        state.totle = std::clamp(RecordManager::GetFloatRecord(Record, "TotleVolume", 1), 0.f, 1.f);
        state.music = std::clamp(RecordManager::GetFloatRecord(Record, "MusicVolume", 1), 0.f, 1.f);
        state.sfx = std::clamp(RecordManager::GetFloatRecord(Record, "SFXVolume", 1), 0.f, 1.f);
    } catch (const std::exception& failure) { // a damaged file must not keep the game from starting
        Log::Error("the stored volumes can't be read: ", failure.what());
        state.totle = state.music = state.sfx = 1;
    }
    ApplyVolume();
    ApplicationManager::s_OnApplicationQuit.Add(SaveAtLast);
    ApplicationManager::s_OnApplicationPause.Add(SaveAtLast); // a phone may end a paused game
}

AudioPlayManager& AudioPlayManager::Instance() {
    Ref<AudioPlayManager>& instance = Service<State>().instance;
    if (!instance) {
        instance = Scenode::Create("[AudioManager]").Add<AudioPlayManager>();
        ApplyVolume();
    }
    return *instance;
}

float AudioPlayManager::TotleVolume() { return Service<State>().totle; }
float AudioPlayManager::MusicVolume() { return Service<State>().music; }
float AudioPlayManager::SFXVolume() { return Service<State>().sfx; }

void AudioPlayManager::SetTotleVolume(float volume) {
    Set(&State::totle, volume);
    ApplyVolume();
}
void AudioPlayManager::SetMusicVolume(float volume) {
    Set(&State::music, volume);
    ApplyVolume();
}
void AudioPlayManager::SetSFXVolume(float volume) {
    Set(&State::sfx, volume);
    ApplyVolume();
}

void AudioPlayManager::ApplyVolume() {
    const State& state = Service<State>();
    a2DPlayer().SetMusicVolume(state.music * state.totle);
    a3DPlayer().SetMusicVolume(state.music * state.totle);
    a2DPlayer().SetSFXVolume(state.sfx * state.totle);
    a3DPlayer().SetSFXVolume(state.sfx * state.totle);
}

void AudioPlayManager::SaveVolume() {
    State& state = Service<State>();
    const std::shared_ptr<RecordTable> record = RecordManager::GetData(Record);
    record->SetRecord("TotleVolume", state.totle);
    record->SetRecord("MusicVolume", state.music);
    record->SetRecord("SFXVolume", state.sfx);
    RecordManager::SaveData(Record, *record);
    state.isSaved = true;
}

void AudioPlayManager::PlaySFX3D(Vec3 position, const std::string& name, float delay, float volumeScale) {
    Instance().StartRoutine(a3DPlayer().PlaySFX(position, name, delay, volumeScale));
}

void AudioPlayManager::OnCreate() { m_2DPlayer.emplace(Node()); }

void AudioPlayManager::OnFrame() {
    m_2DPlayer->Update(Clock::UnscaledDelta());
    m_3DPlayer.Update(Clock::UnscaledDelta());
}
