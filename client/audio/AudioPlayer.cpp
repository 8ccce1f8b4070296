#include "client/audio/AudioPlayer.h"
#include "client/assets/ResourceManager.h"
#include "engine/object/Log.h"

namespace {
bool IsKnown(const std::string& name) {
    if (ResourceManager::GetResourceIsExist(name)) return true;
    Log::Error("不存在音频：", name);
    return false;
}
}

Ref<AudioAsset> AudioPlayer::PlayMusic(int channel, const std::string& audioName, const MusicOptions& options) {
    std::shared_ptr<AudioAsset>& music = m_musics[channel];
    if (!music || !music->m_source) {
        music = CreateAudioAsset(AudioSourceType::Music);
        music->m_musicChannel = channel;
    }
    const std::shared_ptr<AudioAsset> held = music;
    if (IsKnown(audioName)) held->PlayMusic(audioName, options);
    return *held;
}

void AudioPlayer::PauseMusic(int channel, bool isPause, float fadeTime) {
    if (const Ref<AudioAsset> music = GetMusic(channel)) music->PauseMusic(isPause, fadeTime);
}
void AudioPlayer::PauseMusicAll(bool isPause, float fadeTime) {
    for (const auto& [channel, music] : m_musics) music->PauseMusic(isPause, fadeTime);
}
void AudioPlayer::StopMusic(int channel, float fadeTime) {
    if (const Ref<AudioAsset> music = GetMusic(channel)) music->StopMusic(fadeTime);
}
void AudioPlayer::StopMusicAll() {
    for (const auto& [channel, music] : m_musics) music->StopMusic(0.5f);
}

Ref<AudioAsset> AudioPlayer::GetMusic(int channel) const {
    const auto found = m_musics.find(channel);
    return found == m_musics.end() ? nullptr : Ref<AudioAsset>(*found->second);
}

void AudioPlayer::PlaySFX(const std::string& name, const SFXOptions& options) {
    if (!IsKnown(name)) return;
    const std::shared_ptr<AudioAsset> sfx = CreateAudioAsset(AudioSourceType::SFX);
    sfx->m_flag = options.flag;
    m_sfxList.push_back(sfx);
    sfx->PlayClip(name, false, options.volumeScale, options.delay, options.pitch);
}

void AudioPlayer::PauseSFXAll(bool isPause) {
    for (const auto& sfx : m_sfxList) isPause ? sfx->Pause() : sfx->Play();
}

void AudioPlayer::SetMusicVolume(float volume) {
    m_musicVolume = volume;
    for (const auto& [channel, music] : m_musics) music->SetTotleVolume(volume);
}
void AudioPlayer::SetSFXVolume(float volume) {
    m_sfxVolume = volume;
    for (const auto& sfx : m_sfxList) sfx->SetTotleVolume(volume);
}

void AudioPlayer::Update(float seconds) {
    for (const auto& [channel, asset] : m_musics) {
        const std::shared_ptr<AudioAsset> music = asset; // held while its callbacks run
        music->CheckState();
        music->UpdateFade(seconds);
    }
    for (size_t i = 0; i < m_sfxList.size(); ++i) std::shared_ptr(m_sfxList[i])->CheckState();

    std::erase_if(m_musics, [](const auto& entry) { return !entry.second->m_source; });
    std::erase_if(m_sfxList, [this](const std::shared_ptr<AudioAsset>& sfx) {
        if (sfx->PlayState() != AudioPlayState::Stop) return false;
        sfx->UnloadClip();
        if (sfx->m_source) m_idle.push_back(sfx);
        return true;
    });
}

std::shared_ptr<AudioAsset> AudioPlayer::CreateAudioAsset(AudioSourceType sourceType) {
    std::shared_ptr<AudioAsset> asset;
    if (sourceType == AudioSourceType::SFX && !m_idle.empty()) {
        asset = std::move(m_idle.back());
        m_idle.pop_back();
    } else {
        AudioSource& source = m_node->Add<AudioSource>();
        source.SetSpatialBlend(m_isSpatial ? 1 : 0);
        asset = std::make_shared<AudioAsset>(source, sourceType);
    }
    asset->m_totleVolume = sourceType == AudioSourceType::Music ? m_musicVolume : m_sfxVolume;
    return asset;
}

void AudioPlayer::ReleaseMusic() {
    for (const auto& [channel, music] : m_musics) Release(*music);
}
void AudioPlayer::ReleaseSFX() {
    for (size_t i = 0; i < m_sfxList.size(); ++i) Release(*std::shared_ptr(m_sfxList[i]));
    for (const auto& sfx : std::exchange(m_idle, {})) Release(*sfx);
}
void AudioPlayer::Release(AudioAsset& asset) {
    asset.DropNext();
    asset.Stop();
    asset.UnloadClip();
    if (asset.m_source) asset.m_source->Destroy();
}
