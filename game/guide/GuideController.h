#pragma once
#include "engine/ui/Graphic.h"

/// Darkens the screen but for a hole with a soft rim over its target, and takes all touches but those on the target,
/// whichever camera shows that.
class GuideController : public Graphic {
public:
    enum class Hole { Rect, Circle };
    /// The hole may be `scale` times as large at first and close in on the target within so many seconds.
    void Guide(Ref<UIRect> target, Hole shape, float scale = 1, float time = 0);

    /// Where a rectangle of any window lies on this cover.
    Rect PlaceOf(const UIRect& rect) const;
    Rect Target() const { return m_target ? PlaceOf(*m_target) : Rect(); }
    /// A point of this cover, in pixels.
    Vec2 OnScreen(Vec2 point) const;
    bool Hits(Vec2 point) const override { return Area().Contains(point) && !Target().Contains(point); }
    void Paint(Painter& painter) override;

private:
    void OnFrame() override;

    Ref<UIRect> m_target;
    Hole m_shape = Hole::Rect;
    float m_scale = 1, m_time = 0, m_passed = 0;
};
