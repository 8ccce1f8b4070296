#pragma once
#include "engine/object/Component.h"
#include "engine/object/Math.h"

/// Shakes the main camera for as long as it is there.
class CameraShaker : public Component {
public:
    Vec2 range{0.05f, 0.05f}; // in units of the world, at first

private:
    void OnFrame() override;
    void OnDestroy() override { MoveTo({}); }
    void MoveTo(Vec2 shift);

    Vec2 m_shift;
    float m_time = 0;
};
