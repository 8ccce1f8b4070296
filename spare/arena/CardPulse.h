#pragma once
#include "engine/object/Component.h"

class AnimData;

/// Lets the filled picture of its object run full, from where it is, for a second.
class CardPulse : public Component {
public:
    /// Nothing while it still does.
    void CardsdAmoutChange();

private:
    Ref<AnimData> m_pulse;
};
