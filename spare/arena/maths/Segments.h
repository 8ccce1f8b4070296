#pragma once
#include "spare/arena/maths/VInt.h"
#include <span>

// Segments by where they begin and how far they go, and polygons by their corners.
namespace IntMath {
/// All points where a·x + b·y + c is 0.
struct Line {
    int64_t a, b, c;
};
Line SegvecToLinegen(VInt2 segSrc, VInt2 segVec);

/// For a point of the segment's line.
bool IsPointOnSegment(VInt2 segSrc, VInt2 segVec, int64_t x, int64_t y);
/// Whether they cross. `interPoint` is where their lines do, zero for parallel ones.
bool IntersectSegment(VInt2 seg1Src, VInt2 seg1Vec, VInt2 seg2Src, VInt2 seg2Vec, VInt2& interPoint);

bool PointInPolygon(VInt2 pnt, std::span<const VInt2> plg);
/// Where the segment first meets an edge, and how what is left of it slides along that edge.
bool SegIntersectPlg(VInt2 segSrc, VInt2 segVec, std::span<const VInt2> plg, VInt2& nearPoint, VInt2& projectVec);
}
