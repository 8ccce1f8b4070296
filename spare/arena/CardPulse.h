#pragma once
#include "engine/object/Component.h"

class AnimData;

/// For one second, fills the picture of its object more and more, from its present amount; once full it begins at
/// nothing.
class CardPulse : public Component {
public:
    /// Does nothing while it is still filling.
    void CardsdAmoutChange();

private:
    Ref<AnimData> m_pulse;
};
