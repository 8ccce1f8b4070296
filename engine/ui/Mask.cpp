/*
 * Limits what stands below its object to the object's rectangle, and paints the sprite there as a
 * shape.
 */
#include "engine/ui/Mask.h"
#include "engine/ui/Image.h"

COMPONENT(Mask)

Box Mask::Bounds() const {
    const UIRect* rect = UIRect::Of(Node());
    return rect ? Box::Of(rect->Area()) : Box::Everywhere();
}

void Mask::PaintMask(Painter& painter) {
    const UIRect* rect = UIRect::Of(Node());
    if (m_shape && rect) PaintSprite(painter, *m_shape, rect->Area());
}
