/*
 * Paints a sprite or a whole texture into an object's rectangle. Setters compare before they
 * store, and only a real change calls Touch. A new main picture also tells the object's
 * SizeFitter, because the preferred size comes from the picture.
 */
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

COMPONENT(Image)
COMPONENT(RawImage)

namespace {
// The smaller of the two ratios wins, so the picture fits both ways and is centred. A 50 by 50
// picture in a 200 by 100 area gets zoom 2, is 100 by 100 and leaves 50 free on either side.
Rect KeepShape(Rect area, Vec2 picture) {
    const float zoom = std::min(area.width / picture.x, area.height / picture.y);
    const Vec2 size = picture * zoom, corner = area.Center() - size * 0.5f;
    return {corner.x, corner.y, size.x, size.y};
}
}

void Image::SetKind(Type type) {
    if (m_type == type) return;
    m_type = type;
    Touch();
}

// Takes a new pointer to the same picture too: it may be the one that keeps the picture loaded.

void Image::SetOverridePicture(std::shared_ptr<Sprite> sprite) {
    m_override.swap(sprite);
    if (m_override != sprite) Touch();
}

void Image::SetPicture(std::shared_ptr<Sprite> sprite) {
    // After the swap the parameter holds the old pointer, so the comparison below is new against
    // old.
    m_sprite.swap(sprite);
    if (m_sprite == sprite) return;
    Touch();
    SizeFitter::Tell(Node());
}

void RawImage::SetPicture(std::shared_ptr<Texture> texture) {
    if (m_texture == texture) return;
    m_texture = std::move(texture);
    Touch();
    SizeFitter::Tell(Node());
}

void Image::SetFillAmount(float amount) {
    amount = amount > 0 ? std::min(amount, 1.0f) : 0; // NaN becomes 0
    if (m_fillAmount == amount) return;
    m_fillAmount = amount;
    Touch();
}

Vec2 Image::PreferredSize() const { return Shown() ? Shown()->size : Vec2(); }

void Image::SetNativeSize() {
    UIRect* rect = UIRect::Of(Node());
    if (rect && Shown()) rect->SetSize(Shown()->size);
}

void Image::Paint(Painter& painter) {
    const Sprite* sprite = Shown().get();
    if (!sprite || m_color.a <= 0) return;
    PaintSprite(painter, *sprite, m_keepsShape ? KeepShape(Area(), sprite->size) : Area(),
                {m_type, m_fillFrom, m_fillAround, m_clockwise, m_fillAmount, PaintColor(), m_blend, m_grey});
}

Vec2 RawImage::PreferredSize() const { return m_texture ? m_texture->Size() : Vec2(); }

void RawImage::Paint(Painter& painter) {
    if (!m_texture || m_color.a <= 0) return;
    const Rect area = Area();
    const Color color = PaintColor();
    // Texture rows count downwards while the rectangle's y grows upwards, so the lower corners
    // take 1 and the upper ones 0.
    const std::array<Painter::Corner, 4> corners{{{{area.x, area.y}, {0, 1}, color},
                                                  {{area.x, area.Top()}, {0, 0}, color},
                                                  {{area.Right(), area.Top()}, {1, 0}, color},
                                                  {{area.Right(), area.y}, {1, 1}, color}}};
    painter.Quads({m_texture.get(), Blend::Normal, m_grey}, corners);
}
