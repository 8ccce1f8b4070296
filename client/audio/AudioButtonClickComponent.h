#pragma once
#include "engine/object/Component.h"

/// Makes the button or toggle of its object sound when it is clicked.
class AudioButtonClickComponent : public Component {
public:
    std::string audioName;
    float volume = 1;

private:
    SETTINGS(AudioButtonClickComponent, audioName, volume)
    void OnCreate() override;
    void OnClick();
};
