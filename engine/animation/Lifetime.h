#pragma once
#include "engine/object/Component.h"

/// Ends its object after a while: for effects that nobody takes away.
class Lifetime : public Component {
    SETTINGS(Lifetime, m_seconds)
    void OnStart() override;
    float m_seconds = 1;
};
