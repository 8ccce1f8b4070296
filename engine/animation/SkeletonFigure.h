#pragma once
#include "engine/animation/SkeletonPlayer.h"
#include "engine/object/Scenode.h"

/// A moving figure in the world. It stands at its object's place; deactivating and activating the object plays its clip
/// from the start.
class SkeletonFigure : public Component, public SkeletonPlayer {
public:
    Color Tint() const { return m_color; }
    void SetTint(Color color);

    Box Bounds() const override;

private:
    SETTINGS(SkeletonFigure, m_skeleton, m_skin, m_clip, m_loop, m_speed, m_mixTime, m_color, m_flipX, m_flipY)
    void OnCreate() override { Restart(); }
    void OnEnable() override { Rewind(); }
    void OnFrame() override;
    void Paint(Painter& painter) override;
    Vec2 Scale() const;

    Color m_color;
    bool m_flipX = false, m_flipY = false;
};
