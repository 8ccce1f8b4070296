/*
 * Works out what masks leave of an outline, on corners as they stand before the division by w.
 * Edge::Through turns two corners into a line with a showing side, and Judge, Cut and CutTo all
 * rest on the signed distance from such lines. Judge tells whether an outline is hidden, whole or
 * in need of cutting. MaskPiece keeps an inverted projection, from which PlaceOf finds the spot in
 * the mask's picture that lies over a corner.
 */
#include "engine/render/Masks.h"
#include <algorithm>

namespace {
Vec3 Flat(const Vertex& v) { return {v.x, v.y, v.w}; }

Vertex Between(const Vertex& a, const Vertex& b, float part) {
    const auto mix = [part](float from, float to) { return from + (to - from) * part; };
    // Places in masks are found after all cuts.
    Vertex v{mix(a.x, b.x), mix(a.y, b.y), mix(a.z, b.z), mix(a.w, b.w), mix(a.u, b.u), mix(a.v, b.v), {}, a.color};
    if (a.color == b.color) return v;
    v.color = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const float byte =
            mix(static_cast<float>(a.color >> shift & 0xFF), static_cast<float>(b.color >> shift & 0xFF));
        // Adding 0.5 rounds to the nearest: 10 and 13 mixed at half give 11.5, stored as 12.
        v.color |= static_cast<uint32_t>(byte + 0.5f) << shift;
    }
    return v;
}
}

// The cross product of two corners is the line on which both have distance 0. From 0, 0, 1 to 1,
// 0, 1 it is 0, 1, 0, so a corner at y = 1 has distance 1.
std::optional<Edge> Edge::Through(const Vertex& from, const Vertex& to, const Vertex& inside) {
    Vec3 line = Vec3::Cross(Flat(from), Flat(to));
    const float length = std::hypot(line.x, line.y);
    // Negated so that NaN ends here too.
    if (!(length > 1e-9f)) return std::nullopt;
    line = line * (1 / length);
    const float side = Vec3::Dot(line, Flat(inside));
    if (side == 0) return std::nullopt;
    if (side < 0) line = -line;
    return Edge{line.x, line.y, line.z};
}

void Edge::Cut(std::vector<Vertex>& outline, std::span<const Edge> edges) {
    // Shared by all calls, so they must come one after another.
    static std::vector<Vertex> kept; // keeps its memory
    for (const Edge& edge : edges) {
        if (!edge.cuts) continue;
        kept.clear();
        for (size_t i = 0; i < outline.size(); ++i) {
            const Vertex &corner = outline[i], &next = outline[(i + 1) % outline.size()];
            const float here = edge.Distance(corner), there = edge.Distance(next);
            if (here >= 0) kept.push_back(corner);
            // The signs differ, so the divisor can't be 0. Distances 1 and -3 put the new corner
            // at 1/4 of the way.
            if ((here < 0) != (there < 0)) kept.push_back(Between(corner, next, here / (here - there)));
        }
        std::swap(outline, kept);
    }
}

std::optional<MaskPiece> MaskPiece::Of(std::span<const Vertex> corners, const Texture* texture) {
    const Vertex &first = corners.front(), &second = corners[1], &last = corners.back();
    MaskPiece piece;
    piece.m_texture = texture;
    for (size_t i = 0; i < corners.size(); ++i) {
        const auto edge =
            Edge::Through(corners[i], corners[(i + 1) % corners.size()], corners[(i + 2) % corners.size()]);
        if (!edge) return std::nullopt;
        piece.m_edges.push_back(*edge);
    }
    // The last corner is a neighbour of the first, with three corners as with four, so these are
    // the two sides that start there.
    const Vec3 along = Flat(second) - Flat(first), across = Flat(last) - Flat(first), at = Flat(first);
    const float surface = Vec3::Dot(along, Vec3::Cross(across, at));
    if (surface == 0) return std::nullopt;
    // The rows of the inverse of a matrix whose columns are along, across and at; surface is its
    // determinant.
    piece.m_sides = {Vec3::Cross(across, at) * (1 / surface), Vec3::Cross(at, along) * (1 / surface),
                     Vec3::Cross(along, across) * (1 / surface)};
    piece.m_uv = {first.u, first.v};
    piece.m_uvAlong = Vec2{second.u, second.v} - piece.m_uv;
    piece.m_uvAcross = Vec2{last.u, last.v} - piece.m_uv;
    return piece;
}

Vec2 MaskPiece::PlaceOf(const Vertex& corner) const {
    const Vec3 at = Flat(corner);
    const float depth = Vec3::Dot(m_sides[2], at), share = depth == 0 ? 0 : 1 / depth;
    return m_uv + m_uvAlong * (Vec3::Dot(m_sides[0], at) * share) + m_uvAcross * (Vec3::Dot(m_sides[1], at) * share);
}

Masks::Showing Masks::Judge(std::span<const Vertex> corners) const {
    Showing showing = Showing::All;
    for (const Edge& edge : m_edges) {
        size_t inside = 0;
        for (const Vertex& corner : corners) inside += edge.Distance(corner) >= 0;
        // One edge with everything outside is enough, whatever the others say.
        if (inside == 0) return Showing::Nothing;
        if (inside < corners.size() && edge.cuts) showing = Showing::Part;
    }
    return showing;
}

void Masks::CutTo(std::span<const Vertex> corners) {
    for (size_t i = 0; i < 4; ++i) {
        const auto edge = Edge::Through(corners[i], corners[(i + 1) % 4], corners[(i + 2) % 4]);
        if (!edge) { // no surface: an edge that has nothing inside
            // Its distance is -w, negative for whatever has a positive w, and edges added later
            // can't undo that.
            m_edges = {{0, 0, -1}};
            return;
        }
        // Of two parallel edges only the inner one counts.
        const auto same = std::ranges::find_if(m_edges, [&](const Edge& old) {
            return std::abs(old.a - edge->a) < 1e-6f && std::abs(old.b - edge->b) < 1e-6f;
        });
        // An edge facing right has the distance x + c at w = 1, so the smaller c lies further in:
        // of 0.5 and -0.2 the second stays and shows x from 0.2 on. A cutting edge can replace the
        // target's border in this way.
        if (same == m_edges.end())
            m_edges.push_back(*edge);
        else if (edge->c < same->c)
            *same = *edge;
    }
}

// After shapes A, B and C, C is the inner one, B the outer one, and A is gone.
void Masks::ShapeBy(std::vector<MaskPiece> shape) { m_outerShape = std::exchange(m_shape, std::move(shape)); }
