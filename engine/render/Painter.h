#pragma once
#include "engine/object/Describe.h"
#include "engine/object/Math.h"
#include <array>
#include <cstdint>
#include <functional>
#include <span>

class Texture;

/// How colours meet what is below them.
enum class Blend : uint8_t { Normal, Add, Multiply, Screen };
DESCRIBE_ENUM(Blend, Normal, Add, Multiply, Screen)

/// Takes what components paint. Points are in the painting object's own space; the painter puts them into the world,
/// drops what is masked or fully transparent, and hands the rest on in as few batches as the order allows.
class Painter {
public:
    struct Corner {
        Vec3 at;
        Vec2 uv; // 0, 0 is the texture's upper left corner
        Color color;
    };
    struct Style {
        const Texture* texture = nullptr; // none paints plain colour
        Blend blend = Blend::Normal;
        bool grey = false;
    };

    /// Four corners for each quad, in order around it.
    virtual void Quads(const Style& style, std::span<const Corner> corners) = 0;
    /// A rectangle of plain colour.
    void Fill(Rect area, Color color) {
        const std::array<Corner, 4> corners{{{{area.x, area.y}, {}, color},
                                             {{area.x, area.Top()}, {}, color},
                                             {{area.Right(), area.Top()}, {}, color},
                                             {{area.Right(), area.y}, {}, color}}};
        Quads({}, corners);
    }
    virtual void Triangles(const Style& style, std::span<const Corner> corners, std::span<const uint16_t> indices) = 0;
    /// Lets `paint` put several pictures on the target as if they were one, so that none shines through another when
    /// all fade. It paints with the opacity that it is given.
    virtual void AsOne(float opacity, const std::function<void(float opacity)>& paint) = 0;
    /// The painting object's own space in the world.
    virtual const Affine& Place() const = 0;
    /// Where a point of that space lands on the target, in pixels from the lower left corner. Pictures that are aligned
    /// to whole pixels look sharp.
    virtual Vec2 ToPixel(Vec3 point) const = 0;

protected:
    ~Painter() = default;
};
