/*
 * A device without output: Play returns null, and sources keep their time without a voice.
 */
#pragma once
#include "engine/sound/AudioDevice.h"

/// Plays nothing.
class SilentDevice : public AudioDevice {
public:
    std::unique_ptr<AudioVoice> Play(std::shared_ptr<AudioClip>, float, bool, const AudioTone&) override {
        return nullptr;
    }
    void SetSuspended(bool) override {}
};
