#include "engine/render/SpriteRenderer.h"
#include "engine/render/SpriteQuad.h"

COMPONENT(SpriteRenderer)

void SpriteRenderer::SetPicture(std::shared_ptr<Sprite> sprite) {
    if (m_sprite == sprite) return;
    m_sprite = std::move(sprite);
    Touch();
}

void SpriteRenderer::SetTint(Color color) {
    if (m_color == color) return;
    m_color = color;
    Touch();
}

void SpriteRenderer::SetSize(std::optional<Vec2> size) {
    m_size = size;
    Touch();
}

Rect SpriteRenderer::Area() const {
    if (!m_sprite) return {};
    const Vec2 size = m_size.value_or(m_sprite->size * (1 / CanvasPerWorld)), pivot = m_sprite->pivot;
    return {-size.x * (m_flipX ? 1 - pivot.x : pivot.x), -size.y * (m_flipY ? 1 - pivot.y : pivot.y), size.x, size.y};
}

void SpriteRenderer::Paint(Painter& painter) {
    if (!m_sprite) return;
    const SpriteQuad quad(*m_sprite);
    const Rect area = Area();
    std::array<Painter::Corner, 4> corners;
    for (size_t i = 0; i < 4; ++i) {
        const float x = m_flipX ? 1 - quad.at[i].x : quad.at[i].x, y = m_flipY ? 1 - quad.at[i].y : quad.at[i].y;
        corners[i] = {{area.x + area.width * x, area.y + area.height * y}, quad.uv[i], m_color};
    }
    painter.Quads({m_sprite->texture.get(), m_blend, m_grey}, corners);
}
