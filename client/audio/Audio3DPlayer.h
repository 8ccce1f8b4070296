#pragma once
#include "client/audio/AudioPlayer.h"
#include "engine/object/LiveList.h"
#include "engine/object/Routine.h"

/// Music and sound effects that are heard from where scene objects stand. They end with their object.
class Audio3DPlayer {
public:
    // Without an owner nothing plays, and a line in the log says so.
    Ref<AudioAsset> PlayMusic(const Ref<Scenode>& owner, const std::string& audioName, int channel = 0,
                              const MusicOptions& options = {});
    void PauseMusic(const Ref<Scenode>& owner, int channel, bool isPause, float fadeTime = 0.5f);
    void PauseMusicAll(bool isPause, float fadeTime = 0.5f);
    void StopMusic(const Ref<Scenode>& owner, int channel, float fadeTime = 0.5f);
    void StopMusicOneAll(const Ref<Scenode>& owner);
    void StopMusicAll();
    /// At once, and for good.
    void ReleaseMusic(const Ref<Scenode>& owner);
    void ReleaseMusicAll();

    void PlaySFX(const Ref<Scenode>& owner, const std::string& name, const SFXOptions& options = {});
    /// At a place in the world, after `delay` seconds of game time.
    Routine PlaySFX(Vec3 position, std::string name, float delay, float volumeScale);
    void PauseSFXAll(bool isPause);
    void ReleaseSFX(const Ref<Scenode>& owner);
    void ReleaseSFXAll();

    void SetMusicVolume(float volume);
    void SetSFXVolume(float volume);
    void Update(float seconds);

private:
    struct Owner {
        Ref<Scenode> node;
        std::shared_ptr<AudioPlayer> player;
    };
    /// Null for an object that never played anything.
    AudioPlayer* Find(const Ref<Scenode>& owner);
    AudioPlayer* FindOrAdd(const Ref<Scenode>& owner);
    template<class Call> void Each(Call call) {
        m_owners.Each([&](const Owner& owner) {
            if (owner.node) call(*owner.player);
        });
    }

    LiveList<Owner> m_owners;
    float m_musicVolume = 1, m_sfxVolume = 1;
};
