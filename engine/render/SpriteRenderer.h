#pragma once
#include "engine/object/Scenode.h"
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"

/// A sprite in the world, standing on its pivot.
class SpriteRenderer : public Component {
public:
    const std::shared_ptr<Sprite>& Picture() const { return m_sprite; }
    void SetPicture(std::shared_ptr<Sprite> sprite);
    /// Parts above 1 are allowed and saturate when drawn.
    Color Tint() const { return m_color; }
    void SetTint(Color color);
    /// In world units; none takes the sprite's own size.
    void SetSize(std::optional<Vec2> size);
    /// What it covers in its object's space: also where its sprite is transparent.
    Rect Area() const;

    Box Bounds() const override { return Box::Of(Area()); }
    void Paint(Painter& painter) override;

private:
    SETTINGS(SpriteRenderer, m_sprite, m_color, m_size, m_blend, m_grey, m_flipX, m_flipY)

    std::shared_ptr<Sprite> m_sprite;
    Color m_color;
    std::optional<Vec2> m_size;
    Blend m_blend = Blend::Normal;
    bool m_grey = false, m_flipX = false, m_flipY = false;
};
