#pragma once
#include "engine/render/Sprite.h"
#include "engine/ui/UIRect.h"

/// Lets what stands below its object show only inside the object's rectangle, or inside the shape of a sprite there.
/// The object's own picture stays whole.
class Mask : public Component {
public:
    Box Bounds() const override;
    bool ClipsChildren() const override { return true; }
    void PaintMask(Painter& painter) override;

private:
    SETTINGS(Mask, m_shape)
    std::shared_ptr<Sprite> m_shape;
};
