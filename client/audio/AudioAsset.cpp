#include "client/audio/AudioAsset.h"
#include "client/assets/ResourceManager.h"
#include "client/audio/AudioPlayManager.h"
#include "engine/object/Log.h"

bool AudioAsset::Has(std::string_view name) const {
    if (m_next) return m_next->name == name;
    return m_assetName == name && (m_playState == AudioPlayState::Playing || m_playState == AudioPlayState::Pause);
}

void AudioAsset::PlayMusic(const std::string& name, const MusicOptions& options) {
    if (m_next && m_next->name == name && m_playState == AudioPlayState::Playing && options.fadeTime > 0) {
        m_next->options.isLoop = options.isLoop;
        return;
    }
    const bool isSame = !m_next && HasClip() && m_assetName == name;
    if (isSame && m_playState == AudioPlayState::Playing) {
        m_source->SetLoop(options.isLoop);
        return;
    }
    DropNext();
    FinishFade();
    m_flag = options.flag;
    if (HasClip() && !isSame && options.fadeTime > 0) {
        AddFade(VolumeFadeType::FadeOut2In,
                m_playState == AudioPlayState::Playing ? options.fadeTime : options.fadeTime / 2, options.delay);
        m_next = {name, options};
        return;
    }
    // With nothing to fade out it starts inside the call, and callers may ask for its length.
    if (options.fadeTime > 0)
        AddFade(VolumeFadeType::FadeIn, isSame ? options.fadeTime : options.fadeTime / 2, options.delay);
    PlayClip(name, options.isLoop, options.volumeScale, options.delay, 1);
}

void AudioAsset::PauseMusic(bool isPause, float fadeTime) {
    if (m_next) {
        if (!isPause) return; // it starts by itself
        FinishFade();         // the next clip is the one to pause
    }
    if (isPause && m_playState == AudioPlayState::Playing) {
        AddFade(VolumeFadeType::FadeOut, fadeTime, 0, [this] { Pause(); });
        m_playState = AudioPlayState::Pause;
    } else if (!isPause && m_playState == AudioPlayState::Pause) {
        AddFade(VolumeFadeType::FadeIn, fadeTime);
        Play();
    }
}

void AudioAsset::StopMusic(float fadeTime) {
    DropNext();
    if (m_playState == AudioPlayState::Stoping && fadeTime <= 0) {
        m_fade.reset(); // `FinishFade` would also end the way in of what a listener plays now, and leave it silent
        return Stop();
    }
    if (m_playState != AudioPlayState::Playing && m_playState != AudioPlayState::Pause) return;
    AddFade(VolumeFadeType::FadeOut, fadeTime, 0, [this] { Stop(); });
    m_playState = AudioPlayState::Stoping;
}

void AudioAsset::PlayClip(const std::string& name, bool isLoop, float volumeScale, float delay, float pitch) {
    if (!m_source) return;
    UnloadClip();
    m_assetName = name;
    std::shared_ptr<AudioClip> clip = ResourceManager::Load<AudioClip>(name);
    m_isLoaded = clip != nullptr;
    if (!clip) Log::Error("Can not find AudioClip:", name);
    m_source->SetClip(std::move(clip));
    m_source->SetLoop(isLoop);
    m_source->SetPitch(pitch);
    m_volumeScale = std::clamp(volumeScale, 0.f, 1.f);
    ResetVolume();
    Play(delay);
}

void AudioAsset::UnloadClip() {
    if (!std::exchange(m_isLoaded, false)) return;
    if (m_source) m_source->SetClip(nullptr);
    ResourceManager::DestoryAssetsCounter(m_assetName);
}

void AudioAsset::SetTotleVolume(float volume) {
    m_totleVolume = volume;
    ResetVolume();
}

void AudioAsset::ResetVolume() {
    if (m_source) m_source->SetVolume(m_totleVolume * m_volumeScale * (m_fade ? m_fade->tempVolume : 1));
}

void AudioAsset::Play(float delay) {
    if (!HasClip()) return;
    m_isCallPreStop = false;
    m_source->Stop();
    m_source->Play(delay);
    m_playState = AudioPlayState::Playing;
}

void AudioAsset::Pause() {
    if (!IsPlay()) return;
    m_source->Pause();
    m_playState = AudioPlayState::Pause;
}

void AudioAsset::Stop() {
    if (m_playState == AudioPlayState::Stop) return;
    m_playState = AudioPlayState::Stop;
    if (m_source) m_source->Stop();
    const std::string name = m_assetName, flag = m_flag; // a listener may play the next clip here
    if (m_sourceType == AudioSourceType::SFX) {
        AudioPlayManager::OnSFXStopCallBack(name, flag);
        return;
    }
    PreStop();
    AudioPlayManager::OnMusicStopCallBack(name, m_musicChannel, flag);
}

void AudioAsset::PreStop() {
    if (!std::exchange(m_isCallPreStop, true))
        AudioPlayManager::OnMusicPreStopCallBack(m_assetName, m_musicChannel, m_flag);
}

void AudioAsset::CheckState() {
    if (m_playState == AudioPlayState::Stop) return;
    constexpr float Before = 1;
    if (m_sourceType == AudioSourceType::Music && Length() > Before && Time() >= Length() - Before) PreStop();
    if (!m_source || (!IsPlay() && m_playState != AudioPlayState::Pause)) Stop();
}

void AudioAsset::AddFade(VolumeFadeType type, float fadeTime, float delay, std::function<void()> fadeCompleteCallBack) {
    FinishFade();
    const bool isIn = type == VolumeFadeType::FadeIn;
    m_fade = {type,
              fadeTime > 0 ? fadeTime : 0.000001f,
              delay,
              std::move(fadeCompleteCallBack),
              isIn ? VolumeFadeStateType::Delay : VolumeFadeStateType::FadeOut,
              isIn ? 0.f : 1.f};
    ResetVolume();
}

void AudioAsset::FinishFade() {
    while (m_fade) { // its callback may start another
        const std::function<void()> done = std::move(m_fade->fadeCompleteCallBack);
        m_fade.reset();
        PlayNext();
        if (done) done();
    }
}

void AudioAsset::UpdateFade(float seconds) {
    if (!m_fade) return;
    auto& [type, fadeTime, delayTime, fadeCompleteCallBack, state, volume] = *m_fade;
    if (state == VolumeFadeStateType::FadeOut) {
        volume = HasClip() ? std::max(volume - seconds / fadeTime, 0.f) : 0;
        ResetVolume();
        if (volume > 0) return;
        if (type == VolumeFadeType::FadeOut2In) {
            state = VolumeFadeStateType::Delay;
            PlayNext();
            return;
        }
    } else {
        if (state == VolumeFadeStateType::Delay) {
            delayTime -= seconds;
            if (delayTime > 0) return;
            seconds = std::min(seconds, -delayTime);
            state = VolumeFadeStateType::FadeIn;
        }
        volume = HasClip() ? std::min(volume + 2 * seconds / fadeTime, 1.f) : 1;
        ResetVolume();
        if (volume < 1) return;
    }
    const std::function<void()> done = std::move(fadeCompleteCallBack);
    m_fade.reset();
    if (done) done();
}

void AudioAsset::PlayNext() {
    if (const auto next = std::exchange(m_next, std::nullopt))
        PlayClip(next->name, next->options.isLoop, next->options.volumeScale, next->options.delay, 1);
}

void AudioAsset::DropNext() {
    if (std::exchange(m_next, std::nullopt)) m_fade.reset();
}
