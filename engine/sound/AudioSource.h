#pragma once
#include "engine/object/Scenode.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioDevice.h"

/// Plays a clip, heard everywhere alike, or from where its object stands before the main camera. It runs on real
/// seconds, whatever the game's speed, and stands still while the application sleeps.
class AudioSource : public Component {
public:
    const std::shared_ptr<AudioClip>& Clip() const { return m_clip; }
    /// Ends what it plays, unless it is the same.
    void SetClip(std::shared_ptr<AudioClip> clip);
    bool Loop() const { return m_loop; }
    void SetLoop(bool loop);
    void SetPitch(float pitch) { m_pitch = std::clamp(pitch, 0.01f, 100.f); }
    float Volume() const { return m_volume; }
    void SetVolume(float volume) { m_volume = std::clamp(volume, 0.f, 1.f); }
    /// 0 is heard everywhere alike, 1 from the object's place.
    float SpatialBlend() const { return m_spatialBlend; }
    void SetSpatialBlend(float blend) { m_spatialBlend = blend; }
    /// Seconds into the clip; 0 after its end.
    float Time() const { return m_main.time; }
    void SetTime(float seconds);

    /// Plays from `Time` on, after a delay.
    void Play(float delay = 0);
    /// Holds everything until the next `Play`.
    void Pause();
    void Stop();
    /// Plays another clip beside its own.
    void PlayOneShot(std::shared_ptr<AudioClip> clip, float volume = 1);
    /// True from the call that plays, through the delay, to the end; false while paused.
    bool IsPlaying() const;

    /// Plays a clip once at a place in the world.
    static void PlayAt(std::shared_ptr<AudioClip> clip, Vec3 position, float volume = 1);

private:
    SETTINGS(AudioSource, m_clip, m_loop, m_pitch, m_volume, m_spatialBlend, m_autoplay)
    /// One playing of a clip. It lasts a moment longer than the clip, because loudspeakers are a little late.
    struct Run {
        std::shared_ptr<AudioClip> clip;
        std::unique_ptr<AudioVoice> voice;
        AudioTone tone;
        float volume = 1, time = 0, delay = 0, ended = 0; // `ended` so many seconds ago
        bool playing = false;
        void Cut();
    };

    void OnEnable() override;
    void OnDisable() override { Stop(); }
    void OnFrame() override;
    void Begin(Run& run, bool loop);
    void Advance(Run& run, bool loop, float seconds);
    AudioTone Tone(const Run& run) const;

    std::shared_ptr<AudioClip> m_clip;
    bool m_loop = false, m_autoplay = false, m_paused = false, m_vanishes = false;
    float m_pitch = 1, m_volume = 1, m_spatialBlend = 0;
    Run m_main;
    std::vector<Run> m_shots;
};
