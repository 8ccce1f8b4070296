#pragma once
#include "engine/render/Sprite.h"
#include "engine/ui/Graphic.h"

/// How a sprite fills a rectangle.
struct SpriteStyle {
    enum class Type : uint8_t {
        Auto,   // sliced when the sprite has margins
        Simple, // stretched as a whole
        Sliced, // corners keep their size
        Tiled,
        Filled // only a part of it
    };
    /// The side from which a filled picture fills.
    enum class From : uint8_t { Left, Right, Bottom, Top };

    Type type = Type::Auto;
    From from = From::Left;
    float amount = 1; // that is filled
    Color color;
    Blend blend = Blend::Normal;
    bool grey = false;
};
DESCRIBE_ENUM(SpriteStyle::Type, Auto, Simple, Sliced, Tiled, Filled)
DESCRIBE_ENUM(SpriteStyle::From, Left, Right, Bottom, Top)
void PaintSprite(Painter& painter, const Sprite& sprite, Rect area, const SpriteStyle& style = {});

/// A sprite in an object's rectangle. Without one it draws nothing, but pointers still meet it.
class Image : public Graphic {
public:
    using Type = SpriteStyle::Type;
    using From = SpriteStyle::From;

    const std::shared_ptr<Sprite>& Picture() const { return m_sprite; }
    void SetPicture(std::shared_ptr<Sprite> sprite);
    /// Shown instead of the picture while there is one.
    const std::shared_ptr<Sprite>& OverridePicture() const { return m_override; }
    void SetOverridePicture(std::shared_ptr<Sprite> sprite);
    /// What of the two shows now.
    const std::shared_ptr<Sprite>& Shown() const { return m_override ? m_override : m_sprite; }

    Type Kind() const { return m_type; }
    void SetKind(Type type);
    float FillAmount() const { return m_fillAmount; }
    /// From 0 to 1; what is no number counts as 0.
    void SetFillAmount(float amount);
    void SetFillFrom(From from);
    /// Keeps the picture's proportions inside the rectangle.
    void SetKeepsShape(bool keeps);
    void SetBlend(Blend blend);

    Vec2 PreferredSize() const;
    /// Gives the rectangle the size of the picture.
    void SetNativeSize();
    void Paint(Painter& painter) override;

private:
    SETTINGS_MORE(Image, Graphic, m_sprite, m_type, m_fillAmount, m_fillFrom, m_keepsShape, m_blend)

    std::shared_ptr<Sprite> m_sprite, m_override;
    float m_fillAmount = 1;
    Type m_type = Type::Auto;
    From m_fillFrom = From::Left;
    Blend m_blend = Blend::Normal;
    bool m_keepsShape = false;
};

/// A whole texture in an object's rectangle, such as a picture from the web or a film. Without one it draws nothing.
class RawImage : public Graphic {
public:
    const std::shared_ptr<Texture>& Picture() const { return m_texture; }
    void SetPicture(std::shared_ptr<Texture> texture);
    /// The part of the texture that shows, from its upper left corner, 0 to 1.
    void SetPart(Rect part);
    Vec2 PreferredSize() const;
    void SetNativeSize();
    void Paint(Painter& painter) override;

private:
    SETTINGS_MORE(RawImage, Graphic, m_texture)

    std::shared_ptr<Texture> m_texture;
    Rect m_part{0, 0, 1, 1};
};
