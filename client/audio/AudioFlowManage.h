#pragma once
#include "client/app/Singleton.h"
#include <map>

enum class AudioEnum { Music, Sound_Effect };

/// Plays the music and the ambient sounds that the config tables list. Each has a track, a music channel, where it
/// takes the place of what plays; asked for again it simply goes on. With a track below 0 it is a sound effect.
class AudioFlowManage : public Singleton<AudioFlowManage> {
public:
    /// By the id of the table "bg_music" or "bg_sound". At a volume of 0 it is silent, at any other full.
    void Play(AudioEnum audioEnum, int audioId, int volume);
    void PlayMusics(int id, int volume);
    void PlaySound(int id, int volume);

private:
    void PlayMusic2D(const std::string& name, int track, int volume, bool isLoop);
    std::map<int, std::string> m_audioTracks; // what was started last on each
};

struct AudioFlowManageExpand {
    /// The music that the table "client_window" gives to the window of that name.
    static void Play2DAudio(std::string_view windowName);
};
