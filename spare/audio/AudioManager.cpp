/*
 * Plays one music and a pool of sound effects on sources of its own node, and positioned sounds on
 * the nodes of others. The instance is made on first use, while the volumes lie beside it in a
 * service state. Each volume setter stores its value, applies it to the living sources and tells
 * the listeners. OnFrame watches for the end of the music, which PlayMusic2D and StopMusic2D arm
 * through m_musicIsPlaying.
 */
#include "spare/audio/AudioManager.h"
#include "client/assets/ResourceManager.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"

Signal<SoundType> AudioManager::s_OnMusicVolumeChange, AudioManager::s_OnSoundVolumeChange,
    AudioManager::s_OnMusicComplete;

namespace {
// Only the number to begin with; FreeSource adds more when all are busy.
constexpr int Sources = 10;

// The volumes are kept apart from the component, so they can be read without creating it and
// outlast its node.
struct State {
    Ref<AudioManager> instance;
    float global = 1, music = 1, sound = 1;
};

// The signals are static and not part of the service state, so they have to be emptied separately
// on a reset. The constant exists to make the registration run at program start.
const bool s_resetWithTheRest = Services::OnReset([] {
    AudioManager::s_OnMusicVolumeChange.Clear();
    AudioManager::s_OnSoundVolumeChange.Clear();
    AudioManager::s_OnMusicComplete.Clear();
});

// Gives null after logging an error if the resource is missing or is no AudioClip; the callers
// hand that null on to the source.
std::shared_ptr<AudioClip> GetAudioClip(const std::string& name) {
    std::shared_ptr<AudioClip> clip;
    if (ResourceManager::GetResourceIsExist(name)) clip = ResourceManager::Load<AudioClip>(name);
    if (clip)
        ResourceManager::DestoryAssetsCounter(name); // sources hold it by themselves
    else
        Log::Error("AudioManager GetAudioClip error: ", name, "is not AudioClip ! ");
    return clip;
}

void Tell(const Signal<SoundType>& listeners, SoundType type) {
    Guard("AudioManager", [&] { listeners(type); });
}
}

AudioManager& AudioManager::Instance() {
    Ref<AudioManager>& instance = Service<State>().instance;
    // Checked at every access, because the node may have been destroyed since the last one.
    if (!instance) instance = Scenode::Create("AudioManager").Add<AudioManager>();
    return *instance;
}

void AudioManager::OnCreate() {
    m_2Dmusic = Node().Add<AudioSource>();
    for (int i = 0; i < Sources; ++i) m_2Dplayers.push_back(Node().Add<AudioSource>());
}

float AudioManager::GlobalVolume() { return Service<State>().global; }
// The own part is stored without the global one: 0.5 for music and 0.5 global are read as 0.25,
// and music is back at 0.5 once the global volume returns to 1.
float AudioManager::MusicVolume() { return Service<State>().music * GlobalVolume(); }
float AudioManager::SoundVolume() { return Service<State>().sound * GlobalVolume(); }
void AudioManager::SetGlobalVolume(float volume) {
    Service<State>().global = std::clamp(volume, 0.f, 1.f);
    ApplyMusicVolume();
    ApplySoundVolume();
}
void AudioManager::SetMusicVolume(float volume) {
    Service<State>().music = std::clamp(volume, 0.f, 1.f);
    ApplyMusicVolume();
}
void AudioManager::SetSoundVolume(float volume) {
    Service<State>().sound = std::clamp(volume, 0.f, 1.f);
    ApplySoundVolume();
}

void AudioManager::ApplyMusicVolume() {
    // Reaching for the instance means that setting a volume creates the player if there is none
    // yet.
    Instance().m_2Dmusic->SetVolume(MusicVolume());
    Tell(s_OnMusicVolumeChange, SoundType::Music);
}
void AudioManager::ApplySoundVolume() {
    for (auto* players : {&Instance().m_2Dplayers, &Instance().m_3Dplayers}) {
        // Sources for 3D sounds sit on nodes of others and can vanish with them, so empty
        // references are dropped before the rest are used.
        std::erase_if(*players, [](const Ref<AudioSource>& source) { return !source; });
        for (const Ref<AudioSource>& source : *players) source->SetVolume(SoundVolume());
    }
    Tell(s_OnSoundVolumeChange, SoundType::Sound);
}

Ref<AudioSource> AudioManager::PlayMusic2D(const std::string& musicName, bool isLoop) {
    AudioManager& manager = Instance();
    AudioSource& source = *manager.m_2Dmusic;
    // Arms OnFrame, which reports the end once the source no longer plays.
    manager.m_musicIsPlaying = true;
    const std::shared_ptr<AudioClip> clip = GetAudioClip(musicName);
    source.SetClip(clip);
    source.SetLoop(isLoop);
    source.SetVolume(MusicVolume());
    isLoop ? source.Play() : source.PlayOneShot(clip);
    return source;
}

void AudioManager::StopMusic2D() {
    // The notice therefore also comes when no music was playing.
    Instance().m_musicIsPlaying = true; // so that the next frame tells of the end
    Instance().m_2Dmusic->Stop();
}

AudioSource& AudioManager::FreeSource() {
    for (const Ref<AudioSource>& source : m_2Dplayers)
        if (!source->IsPlaying()) return *source;
    // The new source stays in the pool, which so grows to the largest number of sounds played at
    // once.
    return *m_2Dplayers.emplace_back(Node().Add<AudioSource>());
}

void AudioManager::PlaySound2D(const std::string& soundName, const SoundOptions& options) {
    if (options.delay > 0) {
        Instance().StartRoutine(Instance().PlayLater(soundName, options));
        return;
    }
    const std::shared_ptr<AudioClip> clip = GetAudioClip(soundName);
    AudioSource& source = Instance().FreeSource();
    // A source from the pool still has the settings of its last sound, so each of them is set
    // again.
    source.SetClip(clip);
    source.SetLoop(options.isLoop);
    source.SetVolume(SoundVolume());
    source.SetPitch(options.pitch);
    source.PlayOneShot(clip);
}

// Takes its arguments by value, since the routine outlives the call and references of the caller
// could dangle.
Routine AudioManager::PlayLater(std::string soundName, SoundOptions options) {
    // Sets the delay to 0 while reading it, so the call after the wait plays the sound instead of
    // waiting again.
    co_await Seconds(std::exchange(options.delay, 0.f));
    PlaySound2D(soundName, options);
}

Ref<AudioSource> AudioManager::PlaySound3D(const std::string& soundName, Scenode& object) {
    Ref<AudioSource> source;
    // Takes the first idle source of the object and adds one only if all are playing, so sounds
    // there can overlap.
    for (const auto& component : object.Components())
        if (auto* other = dynamic_cast<AudioSource*>(component.get()); other && !other->IsPlaying() && !source)
            source = other;
    if (!source) source = object.Add<AudioSource>();
    source->SetClip(GetAudioClip(soundName));
    source->SetLoop(false);
    source->SetVolume(SoundVolume());
    source->SetSpatialBlend(1);
    auto& players = Instance().m_3Dplayers;
    // An idle source is used again and may be listed already. The list lets later volume changes
    // reach it.
    if (std::ranges::find(players, source) == players.end()) players.push_back(source);
    return source;
}

void AudioManager::OnFrame() {
    if (!m_musicIsPlaying || m_2Dmusic->IsPlaying()) return;
    // Cleared before the listeners are told, so that one of them can start the next music and have
    // its flag kept.
    m_musicIsPlaying = false;
    Tell(s_OnMusicComplete, SoundType::Music);
}
