#pragma once
#include "engine/object/Component.h"

/// Destroys its object after some seconds: for effects that no code removes.
class Lifetime : public Component {
    SETTINGS(Lifetime, m_seconds)
    void OnStart() override;
    float m_seconds = 1;
};
