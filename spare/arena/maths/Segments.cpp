/*
 * Finds where segments cross and how they lie to polygons, working from cross and dot products in
 * 64 bits. IntersectSegment solves for the crossing of the two lines and then asks
 * IsPointOnSegment about both segments. SegIntersectPlg runs it over each edge and keeps the
 * nearest hit, whereas PointInPolygon counts crossings by itself.
 */
#include "spare/arena/maths/Segments.h"

namespace {
/// Differences and products of places, which need 64 bits.
struct Wide {
    int64_t x, y;
    Wide(int64_t x, int64_t y) : x(x), y(y) {}
    Wide(VInt2 v) : x(v.x), y(v.y) {}
    Wide operator-(Wide b) const { return {IntMath::Plus(x, -b.x), IntMath::Plus(y, -b.y)}; }
    int64_t Dot(Wide b) const { return IntMath::Plus(IntMath::Times(x, b.x), IntMath::Times(y, b.y)); }
    int64_t Det(Wide b) const { return Dot({b.y, -b.x}); }
};
}

IntMath::Line IntMath::SegvecToLinegen(VInt2 segSrc, VInt2 segVec) {
    return {segVec.y, -int64_t{segVec.x}, VInt2::DetLong(segVec, segSrc)};
}

bool IntMath::IsPointOnSegment(VInt2 segSrc, VInt2 segVec, int64_t x, int64_t y) {
    const Wide way = Wide(x, y) - segSrc;
    // Not behind the start and no farther than the end; this is enough because the point is taken
    // to be on the line.
    return way.Dot(segVec) >= 0 && way.Dot(way) <= segVec.sqrMagnitudeLong();
}

bool IntMath::IntersectSegment(VInt2 seg1Src, VInt2 seg1Vec, VInt2 seg2Src, VInt2 seg2Vec, VInt2& interPoint) {
    interPoint = {};
    const int64_t det = VInt2::DetLong(seg1Vec, seg2Vec);
    if (det == 0) return false;
    const Wide c(VInt2::DetLong(seg1Vec, seg1Src), VInt2::DetLong(seg2Vec, seg2Src));
    // From (0, 0) by (10, 0) and from (5, -5) by (0, 10), det is 100 and c is (0, -50), which
    // gives (5, 0). The 64-bit results are tested below, as a distant crossing may not fit
    // `interPoint`.
    const int64_t x = Divide(c.Det({seg1Vec.x, seg2Vec.x}), det), y = Divide(c.Det({seg1Vec.y, seg2Vec.y}), det);
    interPoint = {static_cast<int>(x), static_cast<int>(y)};
    return IsPointOnSegment(seg1Src, seg1Vec, x, y) && IsPointOnSegment(seg2Src, seg2Vec, x, y);
}

bool IntMath::PointInPolygon(VInt2 pnt, std::span<const VInt2> plg) {
    if (plg.size() < 3) return false;
    bool isInside = false;
    VInt2 before = plg.back();
    for (const VInt2 corner : plg) {
        const int64_t side = (Wide(before) - corner).Det(Wide(pnt) - corner);
        // Counts edges met by a ray towards greater x; an odd count means inside. The upper end is
        // left out, so a corner shared by two edges is not counted twice and level edges are
        // skipped.
        if (pnt.y >= std::min(corner.y, before.y) && pnt.y < std::max(corner.y, before.y))
            isInside ^= before.y > corner.y ? side > 0 : side < 0;
        before = corner;
    }
    return isInside;
}

bool IntMath::SegIntersectPlg(VInt2 segSrc, VInt2 segVec, std::span<const VInt2> plg, VInt2& nearPoint,
                              VInt2& projectVec) {
    nearPoint = projectVec = {};
    if (plg.size() < 2) return false;
    int64_t nearest = -1;
    VInt2 edge;
    for (size_t i = 0; i < plg.size(); ++i) {
        const VInt2 along = plg[(i + 1) % plg.size()] - plg[i];
        VInt2 point;
        if (!IntersectSegment(segSrc, segVec, plg[i], along, point)) continue;
        const int64_t distance = (point - segSrc).sqrMagnitudeLong();
        if (nearest >= 0 && distance >= nearest) continue;
        nearest = distance;
        nearPoint = point;
        edge = along;
    }
    if (nearest < 0) return false;
    // Projects the rest of the way onto the edge: (3, 4) left over on an edge (10, 0) gives (3,
    // 0). An edge without length cannot get here, since its determinant is 0.
    projectVec = Divide(edge, VInt2::DotLong(edge, segSrc + segVec - nearPoint), edge.sqrMagnitudeLong());
    return true;
}
