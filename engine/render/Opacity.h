#pragma once
#include "engine/object/Component.h"

/// Lets everything from its object down fade together.
class Opacity : public Component {
public:
    float Amount() const { return m_amount; }
    void Set(float amount) {
        m_amount = amount;
        Touch();
    }

private:
    SETTINGS(Opacity, m_amount)
    float m_amount = 1; // 0 shows nothing
};
