#pragma once
#include "client/audio/AudioAsset.h"
#include <map>

/// What one scene object plays: music on numbered channels, one clip at a time on each, and any number of sound
/// effects.
class AudioPlayer {
public:
    explicit AudioPlayer(Scenode& node, bool isSpatial = false) : m_node(node), m_isSpatial(isSpatial) {}

    /// Fades over from what the channel plays now. A clip that plays there already goes on, and an unknown name changes
    /// nothing.
    Ref<AudioAsset> PlayMusic(int channel, const std::string& audioName, const MusicOptions& options = {});
    /// After a pause, music plays from its beginning.
    void PauseMusic(int channel, bool isPause, float fadeTime = 0.5f);
    void PauseMusicAll(bool isPause, float fadeTime = 0.5f);
    void StopMusic(int channel, float fadeTime = 0.5f);
    void StopMusicAll();
    /// What the channel plays or has played; none for one that was never used.
    Ref<AudioAsset> GetMusic(int channel) const;

    void PlaySFX(const std::string& name, const SFXOptions& options = {});
    /// After a pause they play from their beginnings.
    void PauseSFXAll(bool isPause);

    void SetMusicVolume(float volume);
    void SetSFXVolume(float volume);

    /// Silences everything at once and removes its components from the object.
    void ReleaseMusic();
    void ReleaseSFX();

    /// Once a frame, with real seconds.
    void Update(float seconds);

private:
    std::shared_ptr<AudioAsset> CreateAudioAsset(AudioSourceType sourceType);
    static void Release(AudioAsset& asset);

    const Ref<Scenode> m_node;
    const bool m_isSpatial;
    float m_musicVolume = 1, m_sfxVolume = 1;
    // Only `Update` takes something out: callbacks play and stop whatever they like.
    std::map<int, std::shared_ptr<AudioAsset>> m_musics; // by channel
    std::vector<std::shared_ptr<AudioAsset>> m_sfxList, m_idle;
};
