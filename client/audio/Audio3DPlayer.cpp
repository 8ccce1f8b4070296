#include "client/audio/Audio3DPlayer.h"
#include "client/assets/ResourceManager.h"
#include "engine/object/Log.h"

AudioPlayer* Audio3DPlayer::Find(const Ref<Scenode>& owner) {
    if (!owner) {
        Log::Error("can not play 3d player, owner is null");
        return nullptr;
    }
    const Owner* found = m_owners.Find([&](const Owner& other) { return other.node == owner; });
    return found ? found->player.get() : nullptr;
}

AudioPlayer* Audio3DPlayer::FindOrAdd(const Ref<Scenode>& owner) {
    AudioPlayer* player = Find(owner);
    if (player || !owner) return player;
    player = m_owners.Add({owner, std::make_shared<AudioPlayer>(*owner, true)}).player.get();
    player->SetMusicVolume(m_musicVolume);
    player->SetSFXVolume(m_sfxVolume);
    return player;
}

Ref<AudioAsset> Audio3DPlayer::PlayMusic(const Ref<Scenode>& owner, const std::string& audioName, int channel,
                                         const MusicOptions& options) {
    AudioPlayer* player = FindOrAdd(owner);
    return player ? player->PlayMusic(channel, audioName, options) : nullptr;
}
void Audio3DPlayer::PauseMusic(const Ref<Scenode>& owner, int channel, bool isPause, float fadeTime) {
    if (AudioPlayer* player = Find(owner)) player->PauseMusic(channel, isPause, fadeTime);
}
void Audio3DPlayer::PauseMusicAll(bool isPause, float fadeTime) {
    Each([&](AudioPlayer& player) { player.PauseMusicAll(isPause, fadeTime); });
}
void Audio3DPlayer::StopMusic(const Ref<Scenode>& owner, int channel, float fadeTime) {
    if (AudioPlayer* player = Find(owner)) player->StopMusic(channel, fadeTime);
}
void Audio3DPlayer::StopMusicOneAll(const Ref<Scenode>& owner) {
    if (AudioPlayer* player = Find(owner)) player->StopMusicAll();
}
void Audio3DPlayer::StopMusicAll() {
    Each([](AudioPlayer& player) { player.StopMusicAll(); });
}
void Audio3DPlayer::ReleaseMusic(const Ref<Scenode>& owner) {
    if (AudioPlayer* player = Find(owner)) player->ReleaseMusic();
}
void Audio3DPlayer::ReleaseMusicAll() {
    Each([](AudioPlayer& player) { player.ReleaseMusic(); });
}

void Audio3DPlayer::PlaySFX(const Ref<Scenode>& owner, const std::string& name, const SFXOptions& options) {
    if (AudioPlayer* player = FindOrAdd(owner)) player->PlaySFX(name, options);
}
Routine Audio3DPlayer::PlaySFX(Vec3 position, std::string name, float delay, float volumeScale) {
    std::shared_ptr<AudioClip> clip;
    if (ResourceManager::GetResourceIsExist(name)) clip = ResourceManager::Load<AudioClip>(name);
    if (!clip) {
        Log::Error("Can not find AudioClip:", name);
        co_return;
    }
    if (delay > 0) co_await Seconds(delay);
    AudioSource::PlayAt(clip, position, m_sfxVolume * volumeScale);
    ResourceManager::DestoryAssetsCounter(name); // the source holds the clip by itself
}
void Audio3DPlayer::PauseSFXAll(bool isPause) {
    Each([&](AudioPlayer& player) { player.PauseSFXAll(isPause); });
}
void Audio3DPlayer::ReleaseSFX(const Ref<Scenode>& owner) {
    if (AudioPlayer* player = Find(owner)) player->ReleaseSFX();
}
void Audio3DPlayer::ReleaseSFXAll() {
    Each([](AudioPlayer& player) { player.ReleaseSFX(); });
}

void Audio3DPlayer::SetMusicVolume(float volume) {
    m_musicVolume = volume;
    Each([&](AudioPlayer& player) { player.SetMusicVolume(volume); });
}
void Audio3DPlayer::SetSFXVolume(float volume) {
    m_sfxVolume = volume;
    Each([&](AudioPlayer& player) { player.SetSFXVolume(volume); });
}

void Audio3DPlayer::Update(float seconds) {
    m_owners.Each([&](const Owner& owner) {
        if (owner.node) {
            owner.player->Update(seconds);
            return;
        }
        owner.player->ReleaseMusic();
        owner.player->ReleaseSFX();
        m_owners.Remove(owner);
    });
}
