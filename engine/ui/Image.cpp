#include "engine/ui/Image.h"

COMPONENT(Image)
COMPONENT(RawImage)

namespace {
/// Where a picture is cut along one axis, and where the cuts come to lie in the object's own space.
struct Cuts {
    std::array<float, 4> from, to;
    int count = 0;
    void Add(float picture, float own) {
        if (count > 0 && picture <= from[count - 1]) return;
        from[count] = picture;
        to[count++] = own;
    }
};

/// A span of one axis.
struct Span {
    float start, length;
    float End() const { return start + length; }
};

/// Stretches a picture of so much length onto `own`; only what lies in `shown` has pixels.
Cuts Stretch(float length, Span shown, Span own) {
    const float zoom = own.length / length;
    Cuts cuts;
    cuts.Add(shown.start, own.start + shown.start * zoom);
    cuts.Add(shown.End(), own.start + shown.End() * zoom);
    return cuts;
}

/// The same, but the margins keep their size as long as there is room for them.
Cuts Slice(float length, Span shown, Span own, float low, float high) {
    if (low + high <= 0) return Stretch(length, shown, own);
    const float zoom = std::min(1.0f, own.length / (low + high));
    Cuts cuts;
    cuts.Add(shown.start, own.start + shown.start * zoom);
    cuts.Add(low, own.start + low * zoom);
    cuts.Add(length - high, own.End() - high * zoom);
    cuts.Add(shown.End(), own.End() - (length - shown.End()) * zoom);
    return cuts;
}

class Quads {
public:
    Quads(const Sprite& sprite, Color color)
        : m_color(color), m_texture(sprite.texture->Size()), m_pixels(sprite.pixels), m_shown(sprite.shown) {}

    void Add(const Cuts& x, const Cuts& y) {
        for (int row = 0; row + 1 < y.count; ++row)
            for (int column = 0; column + 1 < x.count; ++column) {
                const auto corner = [&](int right, int up) {
                    const int i = column + right, j = row + up;
                    m_corners.push_back({{x.to[i], y.to[j]}, Uv(x.from[i], y.from[j]), m_color});
                };
                corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0);
            }
    }
    std::span<const Painter::Corner> Corners() const { return m_corners; }

private:
    /// Kept between calls: pictures are painted by the hundred, one after the other.
    static std::vector<Painter::Corner>& Room() {
        static std::vector<Painter::Corner> corners;
        corners.clear();
        return corners;
    }
    Vec2 Uv(float x, float y) const {
        return {(m_pixels.x + (x - m_shown.x) / m_shown.width * m_pixels.width) / m_texture.x,
                (m_pixels.Top() - (y - m_shown.y) / m_shown.height * m_pixels.height) / m_texture.y};
    }

    Color m_color;
    Vec2 m_texture;
    Rect m_pixels, m_shown;
    std::vector<Painter::Corner>& m_corners = Room();
};

/// What is left of a rectangle when only a part of it is filled.
Rect Filled(Rect whole, SpriteStyle::From from, float amount) {
    const float width = whole.width * amount, height = whole.height * amount;
    switch (from) {
    case SpriteStyle::From::Left: return {whole.x, whole.y, width, whole.height};
    case SpriteStyle::From::Right: return {whole.Right() - width, whole.y, width, whole.height};
    case SpriteStyle::From::Bottom: return {whole.x, whole.y, whole.width, height};
    case SpriteStyle::From::Top: return {whole.x, whole.Top() - height, whole.width, height};
    }
    return whole;
}

Rect Common(Rect a, Rect b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.Right(), b.Right()) - x, std::min(a.Top(), b.Top()) - y};
}

Rect KeepShape(Rect area, Vec2 picture) {
    const float zoom = std::min(area.width / picture.x, area.height / picture.y);
    const Vec2 size = picture * zoom, corner = area.Center() - size * 0.5f;
    return {corner.x, corner.y, size.x, size.y};
}
}

void PaintSprite(Painter& painter, const Sprite& sprite, Rect area, const SpriteStyle& style) {
    if (area.width <= 0 || area.height <= 0) return;
    const Sprite::Border& border = sprite.border;
    const bool hasBorder = border != Sprite::Border();
    Rect shown = sprite.shown;
    if (style.type == SpriteStyle::Type::Filled) {
        if (hasBorder) { // a bar keeps its round end, and is gone when there is no room for it
            area = Filled(area, style.from, style.amount);
            if (area.width < border.left + border.right || area.height < border.top + border.bottom) return;
        } else {
            shown = Common(shown, Filled({0, 0, sprite.size.x, sprite.size.y}, style.from, style.amount));
        }
        if (shown.width <= 0 || shown.height <= 0) return;
    }

    Quads quads(sprite, style.color);
    const Span shownX{shown.x, shown.width}, shownY{shown.y, shown.height};
    if (style.type == SpriteStyle::Type::Tiled) {
        for (float y = 0; y < area.height; y += sprite.size.y)
            for (float x = 0; x < area.width; x += sprite.size.x) {
                const Rect tile = Common(shown, {0, 0, area.width - x, area.height - y});
                if (tile.width <= 0 || tile.height <= 0) continue;
                quads.Add(Stretch(1, {tile.x, tile.width}, {area.x + x, 1}),
                          Stretch(1, {tile.y, tile.height}, {area.y + y, 1}));
            }
    } else if (hasBorder && style.type != SpriteStyle::Type::Simple) {
        quads.Add(Slice(sprite.size.x, shownX, {area.x, area.width}, border.left, border.right),
                  Slice(sprite.size.y, shownY, {area.y, area.height}, border.bottom, border.top));
    } else {
        quads.Add(Stretch(sprite.size.x, shownX, {area.x, area.width}),
                  Stretch(sprite.size.y, shownY, {area.y, area.height}));
    }
    painter.Quads({sprite.texture.get(), style.blend, style.grey}, quads.Corners());
}

#define IMAGE_SETTER(Class, name, type, member) \
    void Class::Set##name(type value) { \
        if (member == value) return; \
        member = std::move(value); \
        Touch(); \
    }
IMAGE_SETTER(Image, Picture, std::shared_ptr<Sprite>, m_sprite)
IMAGE_SETTER(Image, OverridePicture, std::shared_ptr<Sprite>, m_override)
IMAGE_SETTER(Image, Kind, Type, m_type)
IMAGE_SETTER(Image, FillFrom, From, m_fillFrom)
IMAGE_SETTER(Image, KeepsShape, bool, m_keepsShape)
IMAGE_SETTER(Image, Blend, ::Blend, m_blend)
IMAGE_SETTER(RawImage, Picture, std::shared_ptr<Texture>, m_texture)
IMAGE_SETTER(RawImage, Part, Rect, m_part)

void Image::SetFillAmount(float amount) {
    amount = amount > 0 ? std::min(amount, 1.0f) : 0; // no number is not above 0 either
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
                {m_type, m_fillFrom, m_fillAmount, PaintColor(), m_blend, m_grey});
}

Vec2 RawImage::PreferredSize() const { return m_texture ? m_texture->Size() : Vec2(); }

void RawImage::SetNativeSize() {
    UIRect* rect = UIRect::Of(Node());
    if (rect && m_texture) rect->SetSize(m_texture->Size());
}

void RawImage::Paint(Painter& painter) {
    if (!m_texture || m_color.a <= 0) return;
    const Rect area = Area();
    const Color color = PaintColor();
    const std::array<Painter::Corner, 4> corners{{{{area.x, area.y}, {m_part.x, m_part.Top()}, color},
                                                  {{area.x, area.Top()}, {m_part.x, m_part.y}, color},
                                                  {{area.Right(), area.Top()}, {m_part.Right(), m_part.y}, color},
                                                  {{area.Right(), area.y}, {m_part.Right(), m_part.Top()}, color}}};
    painter.Quads({m_texture.get(), Blend::Normal, m_grey}, corners);
}
