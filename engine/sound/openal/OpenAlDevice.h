#pragma once
#include "engine/sound/AudioDevice.h"

struct ALCcontext_struct;
struct ALCdevice_struct;

/// Sounds through OpenAL.
class OpenAlDevice : public AudioDevice {
public:
    /// Takes over an open device. The settings end with a 0.
    explicit OpenAlDevice(ALCdevice_struct* device, const int* settings = nullptr);
    ~OpenAlDevice() override;

    std::unique_ptr<AudioVoice> Play(std::shared_ptr<AudioClip> clip, float from, bool loop,
                                     const AudioTone& tone) override;
    void SetSuspended(bool suspended) override;

private:
    ALCdevice_struct* m_device;
    ALCcontext_struct* m_context;
};
