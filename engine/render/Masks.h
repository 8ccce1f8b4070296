#pragma once
#include "engine/render/DrawList.h"
#include <optional>

class Component;

/// A straight edge on the target. What has a positive distance lies on the side that shows.
struct Edge {
    float a, b, c;
    bool cuts = true; // otherwise it only drops what lies wholly outside
    float Distance(const Vertex& v) const { return a * v.x + b * v.y + c * v.w; }

    /// Through two corners, with a third one on the side that shows; none when two of them fall together.
    static std::optional<Edge> Through(const Vertex& from, const Vertex& to, const Vertex& inside);
    /// What a convex outline has inside all edges.
    static void Cut(std::vector<Vertex>& outline, std::span<const Edge> edges);
};

/// A picture, or a part of one, whose opacity decides what shows inside its outline.
class MaskPiece {
public:
    /// Three corners, or the four of a parallelogram, in order around it. None when it has no surface.
    static std::optional<MaskPiece> Of(std::span<const Vertex> corners, const Texture* texture);
    const Texture* Picture() const { return m_texture; }
    std::span<const Edge> Edges() const { return m_edges; }
    /// The place in the picture that lies over a corner.
    Vec2 PlaceOf(const Vertex& corner) const;

private:
    const Texture* m_texture;
    std::vector<Edge> m_edges;
    std::array<Vec3, 3> m_sides; // turn x, y, w on the target into parts of the sides, times the third row's answer
    Vec2 m_uv, m_uvAlong, m_uvAcross;
};

/// What the masks around an object leave visible. Of shapes that lie in each other, the two innermost count; others cut
/// along their rectangles.
class Masks {
public:
    enum class Showing { Nothing, Part, All };
    Showing Judge(std::span<const Vertex> corners) const;

    /// Shows only what lies inside of these four corners, or nothing when they span no surface.
    void CutTo(std::span<const Vertex> corners);
    /// Shows only what the pieces of a shape leave.
    void ShapeBy(std::vector<MaskPiece> shape);
    std::span<const Edge> Edges() const { return m_edges; }
    /// Empty where only edges count.
    std::span<const MaskPiece> Shape() const { return m_shape; }
    std::span<const MaskPiece> OuterShape() const { return m_outerShape; }

    /// The mask that came last, where it stands in the world, and what those around it leave.
    struct Innermost {
        Component* mask = nullptr;
        Affine place;
        const Masks* around = nullptr;
    } innermost;

private:
    std::vector<MaskPiece> m_shape, m_outerShape;
    std::vector<Edge> m_edges{{1, 0, 1, false}, {-1, 0, 1, false}, {0, 1, 1, false}, {0, -1, 1, false}};
};
