#pragma once
#include "engine/animation/SkeletonPlayer.h"
#include "engine/ui/Graphic.h"

/// A moving figure in the interface. It stands on its rectangle's pivot, in the size it was drawn in, or as large as
/// the rectangle allows. Deactivating and activating its object plays its clip from the start.
class SkeletonGraphic : public Graphic, public SkeletonPlayer {
public:
    Box Bounds() const override;

private:
    SETTINGS_MORE(SkeletonGraphic, Graphic, m_skeleton, m_skin, m_clip, m_loop, m_speed, m_mixTime, m_flipX, m_flipY,
                  m_fit)
    void OnCreate() override { Restart(); }
    void OnEnable() override { Rewind(); }
    void OnFrame() override;
    void Paint(Painter& painter) override;
    /// Where the figure's ground point lies, and how large it is.
    std::pair<Vec2, Vec2> Placing() const;

    bool m_flipX = false, m_flipY = false;
    bool m_fit = false; // fills the rectangle as it stands at rest, in its own proportions
};
