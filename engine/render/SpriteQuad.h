#pragma once
#include "engine/render/Sprite.h"

/// The rectangle that a sprite's pixels fill: its corners in order around it, from the lower left one.
struct SpriteQuad {
    explicit SpriteQuad(const Sprite& sprite);
    std::array<Vec2, 4> at; // in the full picture, from 0, 0 at its lower left corner to 1, 1
    std::array<Vec2, 4> uv; // in the texture
};
