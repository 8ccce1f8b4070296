#pragma once
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"

/// How a sprite fills a rectangle.
struct SpriteStyle {
    enum class Type : uint8_t {
        Auto,   // sliced when the sprite has margins
        Simple, // stretched as a whole
        Sliced, // corners keep their size
        Tiled,
        Filled // only a part of it
    };
    /// The side at which a filled picture begins.
    enum class From : uint8_t { Left, Right, Bottom, Top };
    /// What a filled picture turns about, like the hand of a clock. The hand begins on the side `From`; about the
    /// middle it begins upright to that side.
    enum class Around : uint8_t {
        Nothing, // it grows straight away from the side
        Corner,  // a quarter of a turn
        Side,    // half a turn about the middle of the side
        Middle   // a whole turn
    };

    Type type = Type::Auto;
    From from = From::Left;
    Around around = Around::Nothing;
    bool clockwise = true;
    float amount = 1; // that is filled
    Color color;
    Blend blend = Blend::Normal;
    bool grey = false;
};
DESCRIBE_ENUM(SpriteStyle::Type, Auto, Simple, Sliced, Tiled, Filled)
DESCRIBE_ENUM(SpriteStyle::From, Left, Right, Bottom, Top)
DESCRIBE_ENUM(SpriteStyle::Around, Nothing, Corner, Side, Middle)

void PaintSprite(Painter& painter, const Sprite& sprite, Rect area, const SpriteStyle& style = {});
