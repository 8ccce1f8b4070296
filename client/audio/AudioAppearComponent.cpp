#include "client/audio/AudioPlayManager.h"

namespace {
/// Sounds whenever its object appears: for what is achieved on a screen that is open already.
class AudioAppearComponent : public Component {
    SETTINGS(AudioAppearComponent, audioName, volume)

    void OnEnable() override { StartRoutine(Sound()); }
    /// What is hidden again before anybody sees it stays silent.
    Routine Sound() {
        co_await EndOfFrame();
        AudioPlayManager::PlaySFX2D(audioName, {.volumeScale = volume});
    }

    std::string audioName;
    float volume = 1;
};
COMPONENT(AudioAppearComponent)
}
