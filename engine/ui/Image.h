#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/SpriteStyle.h"

/// A sprite in an object's rectangle. Without one it draws nothing, but pointers still meet it.
class Image : public Graphic {
public:
    using Type = SpriteStyle::Type;
    using From = SpriteStyle::From;
    using Around = SpriteStyle::Around;

    const std::shared_ptr<Sprite>& Picture() const { return m_sprite; }
    void SetPicture(std::shared_ptr<Sprite> sprite);
    /// Shown instead of the picture while there is one.
    void SetOverridePicture(std::shared_ptr<Sprite> sprite);
    /// What of the two shows now.
    const std::shared_ptr<Sprite>& Shown() const { return m_override ? m_override : m_sprite; }

    Type Kind() const { return m_type; }
    void SetKind(Type type);
    float FillAmount() const { return m_fillAmount; }
    /// From 0 to 1; NaN counts as 0.
    void SetFillAmount(float amount);

    Vec2 PreferredSize() const;
    /// Gives the rectangle the size of the picture.
    void SetNativeSize();
    void Paint(Painter& painter) override;

private:
    SETTINGS_MORE(Image, Graphic, m_sprite, m_type, m_fillAmount, m_fillFrom, m_fillAround, m_clockwise, m_keepsShape,
                  m_blend)

    std::shared_ptr<Sprite> m_sprite, m_override;
    float m_fillAmount = 1;
    Type m_type = Type::Auto;
    From m_fillFrom = From::Left;
    Around m_fillAround = Around::Nothing; // fills like the hand of a clock, not from a side
    Blend m_blend = Blend::Normal;
    bool m_clockwise = true;
    bool m_keepsShape = false; // keeps the picture's proportions inside the rectangle
};

/// A whole texture in an object's rectangle, such as a picture from the web or a film. Without one it draws nothing.
class RawImage : public Graphic {
public:
    const std::shared_ptr<Texture>& Picture() const { return m_texture; }
    void SetPicture(std::shared_ptr<Texture> texture);
    Vec2 PreferredSize() const;
    void Paint(Painter& painter) override;

private:
    SETTINGS_MORE(RawImage, Graphic, m_texture)

    std::shared_ptr<Texture> m_texture;
};
