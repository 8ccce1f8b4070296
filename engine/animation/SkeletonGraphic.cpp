/*
 * Shows a skeleton inside a rectangle, with one placement for both bounds and painting so that
 * they agree.
 */
#include "engine/animation/SkeletonGraphic.h"
#include "engine/object/Clock.h"

COMPONENT(SkeletonGraphic)

void SkeletonGraphic::OnFrame() {
    if (!Advance(Clock::Delta())) return;
    const Scenery breath(OnlyRepeats());
    Touch();
}

std::pair<Vec2, Vec2> SkeletonGraphic::Placing() const {
    Vec2 at, scale{m_flipX ? -1.f : 1.f, m_flipY ? -1.f : 1.f};
    const Box& rest = m_skeleton->restArea;
    const Vec2 size = (rest.max - rest.min).XY();
    if (m_fit && !rest.IsEmpty() && size.x > 0 && size.y > 0) {
        const Rect area = Area();
        scale = scale * std::min(area.width / size.x, area.height / size.y);
        // At rest from (0, 0) to (100, 200) in an area of 50 by 50, the scale is 0.25 and the
        // figure goes to the centre less (12.5, 25), so that the middles meet.
        at = area.Center() - (rest.min + rest.max).XY() * 0.5f * scale;
    }
    return {at, scale};
}

Box SkeletonGraphic::Bounds() const {
    if (!m_skeleton) return {};
    const auto [at, scale] = Placing();
    return Affine::Place(at, {}, scale) * m_skeleton->reach;
}

void SkeletonGraphic::Paint(Painter& painter) {
    if (!m_skeleton) return;
    const auto [at, scale] = Placing();
    PaintSkeleton(painter, *m_skeleton, Pose(), {Wearing(), at, scale, PaintColor(), m_grey});
}
