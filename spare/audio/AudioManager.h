#pragma once
#include "engine/sound/AudioSource.h"

enum class SoundType { Sound, Music };

/// How a sound effect of `AudioManager` is played.
struct SoundOptions {
    float pitch = 1;
    bool isLoop = false;
    float delay = 0; // game time
};

/// A small player beside `AudioPlayManager`, with volumes of its own: one music, and sound effects without channels.
class AudioManager : public Component {
public:
    static AudioManager& Instance();

    // From 0 to 1. Those of music and sounds are read with the global one in them.
    static float GlobalVolume();
    static float MusicVolume();
    static float SoundVolume();
    static void SetGlobalVolume(float volume);
    static void SetMusicVolume(float volume);
    static void SetSoundVolume(float volume);

    static Ref<AudioSource> PlayMusic2D(const std::string& musicName, bool isLoop);
    static void StopMusic2D();
    static void PlaySound2D(const std::string& soundName, const SoundOptions& options = {});
    /// Prepares the sound on a free source of the object; the caller starts it.
    static Ref<AudioSource> PlaySound3D(const std::string& soundName, Scenode& object);

    static Signal<SoundType> s_OnMusicVolumeChange, s_OnSoundVolumeChange, s_OnMusicComplete;

private:
    void OnCreate() override;
    void OnFrame() override;
    AudioSource& FreeSource();
    Routine PlayLater(std::string soundName, SoundOptions options);
    static void ApplyMusicVolume();
    static void ApplySoundVolume();

    Ref<AudioSource> m_2Dmusic;
    std::vector<Ref<AudioSource>> m_2Dplayers, m_3Dplayers;
    bool m_musicIsPlaying = false;
};
