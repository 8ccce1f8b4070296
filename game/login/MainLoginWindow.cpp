#include "client/audio/AudioPlayManager.h"
#include "client/time/DelayManager.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/UIWindowBase.h"
#include "engine/ui/Slider.h"

namespace {
/// The gate to the game, with its music.
class MainLoginWindow : public UIWindowBase {
    static constexpr std::string_view SaveTag = "SaveVolume";

    void OnInit() override {
        UIWindowBase::OnInit();
        m_music = m_uiRoot->Get("music_panel/music_slider").Get<Slider>();
        m_music->Changed.Add([](float volume) {
            if (volume == AudioPlayManager::MusicVolume()) return; // it only shows what is set
            AudioPlayManager::SetMusicVolume(volume);
            // Written once the hand rests, not at every step of it.
            DelayManager::Cancel(SaveTag);
            DelayManager::Call(std::string(SaveTag), Seconds(0.3f), AudioPlayManager::SaveVolume);
        });
    }
    void OnOpen() override {
        UIManagerExpand::OnOpenAction(*this);
        m_music->SetValue(AudioPlayManager::MusicVolume());
    }

    Ref<Slider> m_music;
};
COMPONENT(MainLoginWindow)
}
