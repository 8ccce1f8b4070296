/*
 * Shows a skeleton in world units: each frame moves the player on and calls Touch only when the
 * figure changed, while bounds and painting share one scale.
 */
#include "engine/animation/SkeletonFigure.h"
#include "engine/object/Clock.h"

COMPONENT(SkeletonFigure)

void SkeletonFigure::SetTint(Color color) {
    if (m_color == color) return;
    m_color = color;
    Touch();
}

void SkeletonFigure::OnFrame() {
    if (!Advance(Clock::Delta())) return;
    const Scenery breath(OnlyRepeats());
    Touch();
}

Vec2 SkeletonFigure::Scale() const {
    // A flipped axis gets a negative factor, which mirrors the figure.
    return {(m_flipX ? -1 : 1) / CanvasPerWorld, (m_flipY ? -1 : 1) / CanvasPerWorld};
}

Box SkeletonFigure::Bounds() const { return m_skeleton ? Affine::Place({}, {}, Scale()) * m_skeleton->reach : Box(); }

void SkeletonFigure::Paint(Painter& painter) {
    if (m_skeleton) PaintSkeleton(painter, *m_skeleton, Pose(), {Wearing(), {}, Scale(), m_color});
}
