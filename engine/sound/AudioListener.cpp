/*
 * On late frames, hands its object's position to the current device.
 */
#include "engine/sound/AudioListener.h"
#include "engine/object/Scenode.h"
#include "engine/sound/AudioDevice.h"

COMPONENT(AudioListener)

void AudioListener::OnLateFrame() { AudioDevice::Current().SetListener(Node().Position()); }
