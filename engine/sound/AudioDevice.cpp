/*
 * Holds the one device that sounds go through, makes it the silent one if none was chosen before
 * the first use, and passes the engine's pauses on to it.
 */
#include "engine/sound/AudioDevice.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/sound/null/SilentDevice.h"

namespace {
std::unique_ptr<AudioDevice>& Used() {
    static auto* device = new std::unique_ptr<AudioDevice>; // the game may end in any order
    return *device;
}

bool s_suspended = false;
}

bool AudioDevice::IsSuspended() { return s_suspended; }

AudioDevice& AudioDevice::Current() {
    if (!Used()) Use(nullptr);
    return *Used();
}

void AudioDevice::Use(std::unique_ptr<AudioDevice> device) {
    // Subscribed once, however often the device changes; the handler asks for Current() on each
    // call.
    static const bool joined = [] {
        Engine::Paused.Add([](bool paused) {
            s_suspended = paused;
            Guard("sound", [&] { Current().SetSuspended(paused); });
        });
        return true;
    }();
    (void)joined;
    Used() = device ? std::move(device) : std::make_unique<SilentDevice>();
}
