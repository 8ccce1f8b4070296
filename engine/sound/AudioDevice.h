#pragma once
#include "engine/object/Math.h"
#include <memory>

class AudioClip;

/// How one sound is heard at this moment.
struct AudioTone {
    float volume = 1, pitch = 1;
    bool spatial = false; // comes from a place; otherwise it is the same everywhere
    Vec3 at;              // from who hears it: right, up, ahead
    bool operator==(const AudioTone&) const = default;
};

/// One sound that is heard now. It falls silent at its end, or when it is destroyed.
class AudioVoice {
public:
    virtual ~AudioVoice() = default;
    virtual void Change(const AudioTone& tone) = 0;
    virtual void SetPaused(bool paused) = 0;
};

/// Makes sounds heard. Time is kept by the sources: a game without loudspeakers runs the same, and so do tests.
class AudioDevice {
public:
    /// The silent one, until the game uses another.
    static AudioDevice& Current();
    /// Null stands for the silent one.
    static void Use(std::unique_ptr<AudioDevice> device);
    /// The loudspeakers of this machine; null when it has none.
    static std::unique_ptr<AudioDevice> OpenLoudspeakers();
    /// The application sleeps, and all sound with it.
    static bool IsSuspended();

    virtual ~AudioDevice() = default;
    /// Starts at so many seconds into the clip. Null when there is no room for another voice.
    virtual std::unique_ptr<AudioVoice> Play(std::shared_ptr<AudioClip> clip, float from, bool loop,
                                             const AudioTone& tone) = 0;
    virtual void SetSuspended(bool suspended) = 0;
};
