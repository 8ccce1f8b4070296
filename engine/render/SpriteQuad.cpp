#include "engine/render/SpriteQuad.h"

SpriteQuad::SpriteQuad(const Sprite& sprite) {
    const Rect &shown = sprite.shown, &pixels = sprite.pixels;
    const Vec2 size = sprite.size, texture = sprite.texture ? sprite.texture->Size() : Vec2{1, 1};
    const float left = shown.x / size.x, right = shown.Right() / size.x, low = shown.y / size.y,
                high = shown.Top() / size.y;
    at = {Vec2{left, low}, Vec2{left, high}, Vec2{right, high}, Vec2{right, low}};
    const float u = pixels.x / texture.x, uEnd = pixels.Right() / texture.x, v = pixels.y / texture.y,
                vEnd = pixels.Top() / texture.y;
    uv = {Vec2{u, vEnd}, Vec2{u, v}, Vec2{uEnd, v}, Vec2{uEnd, vEnd}};
}
