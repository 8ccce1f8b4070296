#include "client/audio/AudioPlayManager.h"

namespace {
/// Plays a sound whenever its object appears: for what appears on a screen that is open already.
class AudioAppearComponent : public Component {
    SETTINGS(AudioAppearComponent, audioName, volume)

    void OnEnable() override { StartRoutine(Sound()); }
    /// An object that is hidden again in the same frame stays silent.
    Routine Sound() {
        co_await EndOfFrame();
        AudioPlayManager::PlaySFX2D(audioName, {.volumeScale = volume});
    }

    std::string audioName;
    float volume = 1;
};
COMPONENT(AudioAppearComponent)
}
