#include "engine/ui/SpriteStyle.h"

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

/// The same, but the margins keep their size as long as there is room for them. A middle that has less room than it
/// needs shows only its ends: squeezed, it would come from a smaller copy of the picture and be blurred all over.
Cuts Slice(float length, Span shown, Span own, float low, float high) {
    if (low + high <= 0) return Stretch(length, shown, own);
    const float zoom = std::min(1.0f, own.length / (low + high));
    if (const float room = own.length - low - high; room > 0 && own.length < length) {
        low += room / 2;
        high += room / 2;
    }
    Cuts cuts;
    cuts.Add(shown.start, own.start + shown.start * zoom);
    cuts.Add(low, own.start + low * zoom);
    cuts.Add(length - high, own.End() - high * zoom);
    cuts.Add(shown.End(), own.End() - (length - shown.End()) * zoom);
    return cuts;
}

class Corners {
public:
    Corners(const Sprite& sprite, Color color)
        : m_color(color), m_texture(sprite.texture->Size()), m_pixels(sprite.pixels), m_shown(sprite.shown) {}

    void Add(const Cuts& x, const Cuts& y) {
        for (int row = 0; row + 1 < y.count; ++row)
            for (int column = 0; column + 1 < x.count; ++column) {
                const auto corner = [&](int right, int up) {
                    const int i = column + right, j = row + up;
                    AddCorner({x.to[i], y.to[j]}, {x.from[i], y.from[j]});
                };
                corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0);
            }
    }
    /// A corner by its place in the object's own space and in the picture.
    void AddCorner(Vec2 own, Vec2 picture) { m_corners.push_back({own, Uv(picture), m_color}); }
    std::span<const Painter::Corner> All() const { return m_corners; }

private:
    /// Kept between calls: pictures are painted by the hundred, one after the other.
    static std::vector<Painter::Corner>& Room() {
        static std::vector<Painter::Corner> corners;
        corners.clear();
        return corners;
    }
    Vec2 Uv(Vec2 at) const {
        return {(m_pixels.x + (at.x - m_shown.x) / m_shown.width * m_pixels.width) / m_texture.x,
                (m_pixels.Top() - (at.y - m_shown.y) / m_shown.height * m_pixels.height) / m_texture.y};
    }

    Color m_color;
    Vec2 m_texture;
    Rect m_pixels, m_shown;
    std::vector<Painter::Corner>& m_corners = Room();
};

/// One axis of a bar that is only partly full: it keeps its round end, or as much of it as there is room for.
Cuts Bar(float length, Span shown, Span own, float low, float high, bool fromEnd) {
    if (own.length >= low + high) return Slice(length, shown, own, low, high);
    const float first = fromEnd ? length - own.length : 0;
    Cuts cuts;
    for (const float at : {std::max(shown.start, first), std::min(shown.End(), first + own.length)})
        cuts.Add(at, own.start + at - first);
    return cuts;
}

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

/// Keeps the part of a convex outline where the distance from a line is not negative.
template<class Distance> void Keep(std::vector<Vec2>& outline, Distance&& distance) {
    const std::vector<Vec2> whole = std::exchange(outline, {});
    for (size_t i = 0; i < whole.size(); ++i) {
        const Vec2 corner = whole[i], next = whole[(i + 1) % whole.size()];
        const float here = distance(corner), there = distance(next);
        if (here >= 0) outline.push_back(corner);
        if ((here < 0) != (there < 0)) outline.push_back(corner + (next - corner) * (here / (here - there)));
    }
}

/// Paints what the hand of a clock has passed over, a quarter of a turn after the other. Pictures that are not square
/// stretch the clock, so that half a quarter always ends at a corner.
void PaintTurn(Painter& painter, const Sprite& sprite, Rect area, const SpriteStyle& style) {
    using Around = SpriteStyle::Around;
    constexpr std::array<Vec2, 4> Sides{{{-1, 0}, {1, 0}, {0, -1}, {0, 1}}}; // in the order of `From`
    const float sense = style.clockwise ? -1 : 1;
    const auto quarter = [sense](Vec2 way) { return Vec2{-way.y, way.x} * sense; };
    const auto side = [sense](Vec2 way, Vec2 point) { return (way.x * point.y - way.y * point.x) * sense; };

    const Vec2 from = Sides[static_cast<size_t>(style.from)];
    Vec2 hand = from, middle{0.5f, 0.5f};
    if (style.around != Around::Middle) {
        hand = quarter(from);
        middle += from * 0.5f;
        if (style.around == Around::Corner) middle += hand * -0.5f;
    }
    const float quarters = style.around == Around::Corner ? 1 : style.around == Around::Side ? 2 : 4;

    const Rect& shown = sprite.shown;
    const Vec2 size = sprite.size;
    Corners corners(sprite, style.color);
    std::vector<uint16_t> indices;
    for (float left = style.amount * quarters; left > 0; --left, hand = quarter(hand)) {
        const float angle = left * Pi / 2;
        const Vec2 end = left >= 1 ? quarter(hand) : hand * std::cos(angle) + quarter(hand) * std::sin(angle);
        std::vector<Vec2> outline{{shown.x / size.x, shown.y / size.y},
                                  {shown.x / size.x, shown.Top() / size.y},
                                  {shown.Right() / size.x, shown.Top() / size.y},
                                  {shown.Right() / size.x, shown.y / size.y}};
        Keep(outline, [&](Vec2 point) { return side(hand, point - middle); });
        Keep(outline, [&](Vec2 point) { return -side(end, point - middle); });
        const size_t first = corners.All().size();
        for (const Vec2 point : outline) corners.AddCorner(Vec2{area.x, area.y} + area.Size() * point, size * point);
        for (size_t i = 2; i < outline.size(); ++i)
            for (const size_t corner : {size_t(0), i - 1, i}) indices.push_back(static_cast<uint16_t>(first + corner));
    }
    painter.Triangles({sprite.texture.get(), style.blend, style.grey}, corners.All(), indices);
}
}

void PaintSprite(Painter& painter, const Sprite& sprite, Rect area, const SpriteStyle& style) {
    using From = SpriteStyle::From;
    if (area.width <= 0 || area.height <= 0) return;
    const Sprite::Border& border = sprite.border;
    const bool hasBorder = border != Sprite::Border(), isFilled = style.type == SpriteStyle::Type::Filled;
    if (isFilled && style.around != SpriteStyle::Around::Nothing) return PaintTurn(painter, sprite, area, style);
    Rect shown = sprite.shown;
    if (isFilled && !hasBorder) {
        shown = Common(shown, Filled({0, 0, sprite.size.x, sprite.size.y}, style.from, style.amount));
        if (shown.width <= 0 || shown.height <= 0) return;
    }

    Corners quads(sprite, style.color);
    const Span shownX{shown.x, shown.width}, shownY{shown.y, shown.height};
    constexpr float MostTiles = 10'000; // so many tiles look like a plain colour anyway
    const Vec2 tiles{area.width / sprite.size.x, area.height / sprite.size.y};
    if (style.type == SpriteStyle::Type::Tiled && tiles.x * tiles.y < MostTiles) {
        for (float y = 0; y < area.height; y += sprite.size.y)
            for (float x = 0; x < area.width; x += sprite.size.x) {
                const Rect tile = Common(shown, {0, 0, area.width - x, area.height - y});
                if (tile.width <= 0 || tile.height <= 0) continue;
                quads.Add(Stretch(1, {tile.x, tile.width}, {area.x + x, 1}),
                          Stretch(1, {tile.y, tile.height}, {area.y + y, 1}));
            }
    } else if (hasBorder && isFilled) {
        const Rect full = Filled(area, style.from, style.amount);
        const bool across = style.from == From::Left || style.from == From::Right;
        const Span x{full.x, full.width}, y{full.y, full.height};
        const Vec2 size = sprite.size;
        quads.Add(across ? Bar(size.x, shownX, x, border.left, border.right, style.from == From::Right)
                         : Slice(size.x, shownX, x, border.left, border.right),
                  across ? Slice(size.y, shownY, y, border.bottom, border.top)
                         : Bar(size.y, shownY, y, border.bottom, border.top, style.from == From::Top));
    } else if (hasBorder && style.type != SpriteStyle::Type::Simple) {
        quads.Add(Slice(sprite.size.x, shownX, {area.x, area.width}, border.left, border.right),
                  Slice(sprite.size.y, shownY, {area.y, area.height}, border.bottom, border.top));
    } else {
        quads.Add(Stretch(sprite.size.x, shownX, {area.x, area.width}),
                  Stretch(sprite.size.y, shownY, {area.y, area.height}));
    }
    painter.Quads({sprite.texture.get(), style.blend, style.grey}, quads.All());
}
