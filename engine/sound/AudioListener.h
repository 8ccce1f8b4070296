#pragma once
#include "engine/object/Component.h"

/// Sounds with a place in the world are heard from here.
class AudioListener : public Component {
    SETTINGS(AudioListener)
    void OnLateFrame() override;
};
