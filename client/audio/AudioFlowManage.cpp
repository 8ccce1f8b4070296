#include "client/audio/AudioFlowManage.h"
#include "client/audio/AudioPlayManager.h"
#include "client/data/InterfaceJumpManage.h"
#include "client/tables/DataBasePlus.h"
#include "tables/bg_music.h"
#include "tables/bg_sound.h"

void AudioFlowManage::Play(AudioEnum audioEnum, int audioId, int volume) {
    audioEnum == AudioEnum::Music ? PlayMusics(audioId, volume) : PlaySound(audioId, volume);
}

void AudioFlowManage::PlayMusics(int id, int volume) {
    const auto table = DataBasePlus::GetDicInt<bg_musicCSVData>();
    if (const bg_musicCSVData* row = table.Find(id)) PlayMusic2D(row->res_path, row->audio_track, volume, row->is_loop);
}

void AudioFlowManage::PlaySound(int id, int volume) {
    const auto table = DataBasePlus::GetDicInt<bg_soundCSVData>();
    if (const bg_soundCSVData* row = table.Find(id))
        PlayMusic2D(row->res_path, row->audio_track, volume != 0 ? row->sound_volume : 0, row->is_loop);
}

void AudioFlowManage::PlayMusic2D(const std::string& name, int track, int volume, bool isLoop) {
    if (track < 0) return AudioPlayManager::PlaySFX2D(name, {.volumeScale = static_cast<float>(volume)});
    // Others use the channels too, and a loop that they ended is to be heard again.
    const Ref<AudioAsset> music = AudioPlayManager::a2DPlayer().GetMusic(track);
    std::string& last = m_audioTracks[track];
    if (last == name && (!isLoop || (music && music->Has(name)))) return;
    last = name;
    AudioPlayManager::PlayMusic2D(name, track, {.volumeScale = static_cast<float>(volume), .isLoop = isLoop});
}

void AudioFlowManageExpand::Play2DAudio(std::string_view windowName) {
    if (const auto window = InterfaceJumpManage::GetWindowData(windowName))
        AudioFlowManage::Instance().PlayMusics(window->bg, window->sound_volume);
}
