#pragma once
#include "engine/sound/AudioSource.h"

/// How music is played.
struct MusicOptions {
    float volumeScale = 1;
    bool isLoop = true;
    float fadeTime = 0.5f; // the old clip's way out; the new one comes in twice as fast
    float delay = 0;       // before the clip starts
    std::string flag;      // the caller's own mark, which comes back with the callbacks
};

/// How a sound effect is played.
struct SFXOptions {
    float volumeScale = 1;
    float delay = 0;
    float pitch = 1;
    std::string flag;
};

enum class AudioSourceType { Music, SFX };
enum class AudioPlayState { Playing, Pause, Stoping, Stop };

/// A place where one clip plays at a time: a music channel, or a sound effect. Fades run on real seconds.
class AudioAsset : public Tracked {
public:
    AudioAsset(AudioSource& source, AudioSourceType sourceType) : m_source(source), m_sourceType(sourceType) {}

    const std::string& AssetName() const { return m_assetName; }
    AudioPlayState PlayState() const { return m_playState; }
    bool IsPlay() const { return m_source && m_source->IsPlaying(); }
    /// Whether this clip plays here, is paused, or waits until the present one has faded out.
    bool Has(std::string_view name) const;
    /// Of the clip, in seconds; 0 without one.
    float Length() const { return HasClip() ? m_source->Clip()->Length() : 0; }
    /// How far into the clip it is.
    float Time() const { return m_source ? m_source->Time() : 0; }
    /// As it is heard now.
    float Volume() const { return m_source ? m_source->Volume() : 0; }

private:
    friend class AudioPlayer;

    enum class VolumeFadeType { FadeIn, FadeOut, FadeOut2In };
    enum class VolumeFadeStateType { FadeIn, FadeOut, Delay };
    struct VolumeFadeData {
        VolumeFadeType fadeType = VolumeFadeType::FadeIn;
        float fadeTime = 0;
        float delayTime = 0; // before the way in
        std::function<void()> fadeCompleteCallBack;
        VolumeFadeStateType fadeState = VolumeFadeStateType::FadeIn;
        float tempVolume = 0; // of the full volume, from 0 to 1
    };
    struct NextMusic {
        std::string name;
        MusicOptions options;
    };

    // Music.
    void PlayMusic(const std::string& name, const MusicOptions& options);
    void PauseMusic(bool isPause, float fadeTime);
    void StopMusic(float fadeTime);

    void PlayClip(const std::string& name, bool isLoop, float volumeScale, float delay, float pitch);
    void UnloadClip();
    bool HasClip() const { return m_source && m_source->Clip(); }
    void SetTotleVolume(float volume);
    void ResetVolume();

    /// Always from the beginning.
    void Play(float delay = 0);
    void Pause();
    void Stop();
    void PreStop();
    /// Notices when the clip comes to its end.
    void CheckState();

    /// An earlier fade is completed at once.
    void AddFade(VolumeFadeType type, float fadeTime, float delay = 0, std::function<void()> fadeCompleteCallBack = {});
    void FinishFade();
    void UpdateFade(float seconds);
    void PlayNext();
    void DropNext();

    const Ref<AudioSource> m_source;
    const AudioSourceType m_sourceType;
    int m_musicChannel = 0;
    std::string m_assetName, m_flag;
    std::optional<NextMusic> m_next; // waits until the present clip has faded out
    float m_totleVolume = 1, m_volumeScale = 1;
    AudioPlayState m_playState = AudioPlayState::Stop;
    bool m_isCallPreStop = false, m_isLoaded = false;
    std::optional<VolumeFadeData> m_fade;
};
