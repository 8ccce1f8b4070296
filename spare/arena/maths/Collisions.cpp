/*
 * Decides whether two shapes meet, in whole numbers and mostly by squared distances. Intersects
 * brings both shapes up to date and picks the test by type: a sphere goes to the other shape's
 * Touches, two boxes go to IntersectsOBB. Other pairs, such as a sector with a box, count as not
 * meeting. The Touches methods rely on that refresh for their own fields.
 */
#include "spare/arena/maths/VCollisionShape.h"

namespace {
constexpr int64_t Square(int64_t a) { return a * a; }

// Strict, so boxes that just touch are not apart, and an axis of length 0, with 0 on both sides,
// separates nothing.
bool IsApart(const VInt3& reach, const VInt3& way) { return reach.x < way.x || reach.y < way.y || reach.z < way.z; }
}

bool VCollisionShape::Intersects(VCollisionShape* shape) {
    if (!shape) return false;
    ConditionalUpdateShape();
    shape->ConditionalUpdateShape();
    if (shape->m_type == CollisionShapeType::Sphere) return Touches(static_cast<VCollisionSphere&>(*shape));
    if (m_type == CollisionShapeType::Sphere) return shape->Touches(static_cast<VCollisionSphere&>(*this));
    return isBox() && shape->isBox() &&
           static_cast<VCollisionBox&>(*this).IntersectsOBB(static_cast<VCollisionBox&>(*shape));
}

bool VCollisionShape::EdgeIntersects(VCollisionShape* shape) {
    if (!Intersects(shape) || isBox() || shape->isBox()) return false;
    if (m_type != shape->m_type) return true;
    // Spheres of 500 and 300 give 200; with centres 100 apart the smaller lies inside, and 10000
    // >= 40000 fails.
    const int64_t difference = int64_t{AvgCollisionRadius()} - shape->AvgCollisionRadius();
    return (m_worldPos - shape->m_worldPos).sqrMagnitudeLong() >= Square(difference); // neither lies inside the other
}

VInt3 VCollisionBox::Along(const VInt3& v) const {
    return VInt3::Each([&](int i) { return VInt3::Dot(m_axis[i], v); });
}

VInt3 VCollisionBox::ClosestPoint(const VInt3& targetPoint) const {
    const VInt3 way = Along(targetPoint - m_worldPos);
    VInt3 closest = m_worldPos;
    for (int i = 0; i < 3; ++i) {
        // The projection still carries the Precision of the axis, so the limit is scaled alike.
        // The axis itself brings that factor once more, hence the square as divisor.
        const int64_t limit = int64_t{m_worldExtends[i]} * VInt3::Precision;
        closest = closest + IntMath::Divide(m_axis[i], IntMath::Clamp(way[i], -limit, limit),
                                            VInt3::Precision * VInt3::Precision);
    }
    return closest;
}

/// They are apart when there is an axis along which they are: one of either box, or one across two of them.
bool VCollisionBox::IntersectsOBB(VCollisionBox& b) {
    ConditionalUpdateShape();
    b.ConditionalUpdateShape();
    const VInt3 way = b.m_worldPos - m_worldPos;
    if (Square(int64_t{m_worldRadius} + b.m_worldRadius) < way.sqrMagnitudeLong()) return false;

    const VInt3 t = IntMath::Divide(Along(way), VInt3::Precision), &e = m_worldExtends, &f = b.m_worldExtends;
    std::array<VInt3, 3> r, size; // this box's axes as the other one sees them
    for (int i = 0; i < 3; ++i) {
        r[i] = IntMath::Divide(b.Along(m_axis[i]), VInt3::Precision);
        size[i] = r[i].abs();
    }
    const VInt3 reach(VInt3::Dot(f, size[0]), VInt3::Dot(f, size[1]), VInt3::Dot(f, size[2]));
    // Tries this box's three axes at once. Aligned boxes with half edges 500 and centres 1000
    // apart have equal sides here, so they still meet.
    if (IsApart(e * VInt3::Precision + reach, t.abs() * VInt3::Precision)) return false;
    if (IsApart(size[0] * e.x + size[1] * e.y + size[2] * e.z + f * VInt3::Precision,
                (r[0] * t.x + r[1] * t.y + r[2] * t.z).abs()))
        return false;
    for (int i = 0; i < 3; ++i) {
        const int i1 = (i + 1) % 3, i2 = (i + 2) % 3;
        // Component j stands for axis i of this box crossed with axis j of the other. Half edges
        // along the two crossed axes add nothing, so the other two of each box are summed.
        const VInt3 across = VInt3::Each([&](int j) {
            const int j1 = (j + 1) % 3, j2 = (j + 2) % 3;
            return int64_t{f[j1]} * size[i][j2] + int64_t{f[j2]} * size[i][j1];
        });
        if (IsApart(size[i2] * e[i1] + size[i1] * e[i2] + across, (r[i1] * t[i2] - r[i2] * t[i1]).abs())) return false;
    }
    return true;
}

bool VCollisionBox::Touches(VCollisionSphere& s) {
    const VInt3& middle = s.WorldPos();
    const int64_t radius = s.WorldRadius();
    return Square(m_worldRadius + radius) >= (m_worldPos - middle).sqrMagnitudeLong() &&
           Square(radius) >= (middle - ClosestPoint(middle)).sqrMagnitudeLong();
}

bool VCollisionSphere::Touches(VCollisionSphere& s) {
    return Square(int64_t{m_worldRadius} + s.m_worldRadius) >= (m_worldPos - s.m_worldPos).sqrMagnitudeLong();
}

bool VCollisionCylinderSector::Touches(VCollisionSphere& s) {
    const VInt3& middle = s.WorldPos();
    const int64_t radius = s.WorldRadius(), half = m_height >> 1;
    const int64_t bottom = m_worldPos.y - half, top = m_worldPos.y + half;
    if (bottom >= middle.y + radius || middle.y - radius >= top) return false;
    // The sphere's slice at the nearer end.
    const int64_t outside = std::max({middle.y - top, bottom - middle.y, int64_t{0}});
    // The height check keeps `outside` below the radius, so the difference is not negative: a
    // radius of 500 with the middle 300 above the top leaves a slice of 400.
    const int64_t slice = IntMath::Sqrt(Square(radius) - Square(outside));
    if (m_worldPos.XZSqrMagnitude(middle) >= Square(slice + m_radius)) return false;

    // A middle outside the opening may still be near enough to a straight side, so the sides are
    // tried before the angle.
    for (const VInt3& edge : {m_leftDir, m_rightDir})
        if (ClosestPoint(middle, m_worldPos, edge, m_radius).XZSqrMagnitude(middle) <= Square(radius)) return true;
    const bool isRightOfLeft = CalcSide(middle, m_worldPos, m_leftDir) <= 0,
               isLeftOfRight = CalcSide(middle, m_worldPos, m_rightDir) >= 0;
    // Up to 180 degrees the middle must be within both sides; beyond that either will do, so at
    // 270 just the quarter behind fails.
    return m_degree <= 180 ? isRightOfLeft && isLeftOfRight : isRightOfLeft || isLeftOfRight;
}

VInt3 VCollisionCylinderSector::ClosestPoint(const VInt3& point, const VInt3& lineStart, const VInt3& lineDir,
                                             int lineLen) {
    // `lineDir` must have the length Precision, since the clamp measures in that scale. A point
    // beyond an end yields that end.
    const int64_t along = VInt3::DotXZLong(lineDir, point - lineStart);
    return lineStart + IntMath::Divide(lineDir, IntMath::Clamp(along, 0, int64_t{lineLen} * VInt3::Precision),
                                       VInt3::Precision * VInt3::Precision);
}
int VCollisionCylinderSector::CalcSide(const VInt3& point, const VInt3& lineStart, const VInt3& lineDir) {
    return static_cast<int>(VInt2::DetLong(lineDir.xz(), (point - lineStart).xz()));
}
