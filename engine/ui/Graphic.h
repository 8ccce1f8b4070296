#pragma once
#include "engine/render/Painter.h"
#include "engine/ui/UIRect.h"

/// Anything in the interface that shows: a picture, a text, a skeleton. It fills its object's rectangle.
class Graphic : public Component {
public:
    /// Parts above 1 are allowed and saturate when drawn.
    Color Tint() const { return m_color; }
    void SetTint(Color color);
    void SetAlpha(float alpha) { SetTint({m_color.r, m_color.g, m_color.b, alpha}); }
    /// Drawn without colour, as what can't be used now.
    bool IsGrey() const { return m_grey; }
    void SetGrey(bool grey);
    /// Darkens what is drawn, whatever its tint; 1 changes nothing. Controls show with it that they are pressed.
    void SetShade(float shade);
    /// Whether pointers meet it; otherwise they go through to what lies below.
    bool IsHitTarget() const { return m_hitTarget; }
    void SetHitTarget(bool hitTarget) { m_hitTarget = hitTarget; }
    /// Whether a point in the object's own space meets it.
    virtual bool Hits(Vec2 point) const { return Area().Contains(point); }

    /// The object's rectangle, or nothing when it has none.
    Rect Area() const;
    Box Bounds() const override { return Box::Of(Area()); }

protected:
    SETTINGS(Graphic, m_color, m_grey, m_hitTarget)
    /// What to paint with: tint and shade together.
    Color PaintColor() const { return {m_color.r * m_shade, m_color.g * m_shade, m_color.b * m_shade, m_color.a}; }

    Color m_color;
    float m_shade = 1;
    bool m_grey = false, m_hitTarget = true;
};
