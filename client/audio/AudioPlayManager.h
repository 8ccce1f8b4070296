#pragma once
#include "client/audio/Audio3DPlayer.h"

/// All sound of the game. Music plays on numbered channels and fades over when it changes; sound effects come and go.
///
///     AudioPlayManager::PlayMusic2D("main_music", 0);
///     AudioPlayManager::PlaySFX2D("click", {.volumeScale = 0.5f});
///
/// An unknown name is logged, and nothing plays.
class AudioPlayManager : public Component {
public:
    /// Reads the volumes of the last session.
    static void Init();

    // From 0 to 1. They are heard at once, and stored by `SaveVolume`, or else when the game ends or pauses.
    static float TotleVolume();
    static float MusicVolume();
    static float SFXVolume();
    static void SetTotleVolume(float volume);
    static void SetMusicVolume(float volume);
    static void SetSFXVolume(float volume);
    static void SaveVolume();

    static AudioPlayer& a2DPlayer() { return *Instance().m_2DPlayer; }
    static Audio3DPlayer& a3DPlayer() { return Instance().m_3DPlayer; }

    static Ref<AudioAsset> PlayMusic2D(const std::string& name, int channel, const MusicOptions& options = {}) {
        return a2DPlayer().PlayMusic(channel, name, options);
    }
    static void PauseMusic2D(int channel, bool isPause, float fadeTime = 0.5f) {
        a2DPlayer().PauseMusic(channel, isPause, fadeTime);
    }
    static void PauseMusicAll2D(bool isPause, float fadeTime = 0.5f) { a2DPlayer().PauseMusicAll(isPause, fadeTime); }
    static void StopMusic2D(int channel, float fadeTime = 0.5f) { a2DPlayer().StopMusic(channel, fadeTime); }
    static void StopMusicAll2D() { a2DPlayer().StopMusicAll(); }
    static void PlaySFX2D(const std::string& name, const SFXOptions& options = {}) {
        a2DPlayer().PlaySFX(name, options);
    }
    static void PauseSFXAll2D(bool isPause) { a2DPlayer().PauseSFXAll(isPause); }

    // Heard from an object, which must stay; the rest of it is `a3DPlayer`.
    static Ref<AudioAsset> PlayMusic3D(const Ref<Scenode>& owner, const std::string& audioName, int channel = 0,
                                       const MusicOptions& options = {}) {
        return a3DPlayer().PlayMusic(owner, audioName, channel, options);
    }
    static void PlaySFX3D(const Ref<Scenode>& owner, const std::string& name, const SFXOptions& options = {}) {
        a3DPlayer().PlaySFX(owner, name, options);
    }
    /// Heard from a place in the world.
    static void PlaySFX3D(Vec3 position, const std::string& name, float delay = 0, float volumeScale = 1);

    // What has played: the clip's name, the channel, the flag of its play. `OnMusicPreStopCallBack` comes a second
    // before the end of a longer clip, and otherwise right before the other.
    static Signal<const std::string&, int, const std::string&> OnMusicStopCallBack, OnMusicPreStopCallBack;
    static Signal<const std::string&, const std::string&> OnSFXStopCallBack;

private:
    static AudioPlayManager& Instance();
    static void ApplyVolume();
    void OnCreate() override;
    void OnFrame() override;

    std::optional<AudioPlayer> m_2DPlayer;
    Audio3DPlayer m_3DPlayer;
};
