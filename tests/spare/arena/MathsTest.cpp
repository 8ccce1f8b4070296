/*
 * Checks integer maths in which a length of 1 is written as 1000. Fractions keep a nom and a
 * denominator, and angles are such fractions in radians. The expected values fix how each way of
 * calculating rounds, and what comes out on overflow, on division by zero and for vectors without
 * length.
 */
#include "spare/arena/maths/Segments.h"
#include "spare/arena/maths/VInt3.h"
#include <climits>
#include <gtest/gtest.h>

using namespace IntMath;

namespace {
constexpr int Far = INT_MAX;

TEST(IntMathTest, DividesToTheNearest) {
    EXPECT_EQ(Divide(7, 2), 4);
    EXPECT_EQ(Divide(-7, 2), -4);
    EXPECT_EQ(Divide(-5, 10), -1);
    EXPECT_EQ(Divide(4, 3), 1);
    EXPECT_EQ(Divide(7, 0), 0);
    EXPECT_EQ(Divide(INT64_MIN, -1), INT64_MIN);
    // Half the divisor is added before dividing: INT_MAX + 500 wraps to -2147483149 in 32 bits and
    // gives -2147483, while a 64-bit divisor makes the sum fit.
    EXPECT_EQ(Divide(Far, 1000), -2147483) << "what is too large wraps";
    EXPECT_EQ(Divide(Far, INT64_C(1000)), 2147484);
    EXPECT_EQ(Lerp(10, 20, 1, 4), 13);
    EXPECT_EQ(Lerp<int64_t>(Far, -Far, 1, 2), 0);
}

TEST(IntMathTest, RootsAreRoundedDown) {
    for (const auto& [square, root] :
         {std::pair<int64_t, int>{0, 0}, {-5, 0}, {15, 3}, {16, 4}, {INT64_C(1) << 32, 65536}})
        EXPECT_EQ(Sqrt(square), root) << square;
    EXPECT_EQ(SqrtLong(INT64_MAX), 3037000499);
    EXPECT_EQ(Sqrt64(UINT64_MAX), UINT32_MAX);
    EXPECT_EQ(CeilPowerOfTwo(1025), 2048);
    EXPECT_EQ(CeilPowerOfTwo(0), 0);
    EXPECT_TRUE(IsPowerOfTwo(0) && IsPowerOfTwo(64) && !IsPowerOfTwo(65));
}

TEST(IntMathTest, LooksAnglesUp) {
    // The angles are in ten-thousandths of a radian, so 15708 is a quarter turn. They are looked
    // up, not calculated exactly: y -1000 and x 2000 give -4668, where the true angle is about
    // -4636.
    for (const auto& [y, x, angle] : {std::array{0, 1000, 0},
                                      {1000, 0, 15708},
                                      {0, -1000, 31416},
                                      {1000, -1000, 23562},
                                      {-1000, -1000, -23562},
                                      {-1000, 2000, -4668},
                                      {0, 0, 0}})
        EXPECT_EQ(IntMath::atan2(y, x).nom, angle) << y << ", " << x;
    EXPECT_EQ(IntMath::acos(1).nom, 0);
    EXPECT_EQ(IntMath::acos(-1).nom, 31416);
    // An argument beyond 1 counts as 1. The fraction with the denominator 0 below counts as 0,
    // whose acos is a quarter turn.
    EXPECT_EQ(IntMath::acos(INT64_C(1) << 40).nom, 0);
    EXPECT_EQ(IntMath::acos({1, 0}).nom, 15708);
    EXPECT_EQ(IntMath::sin({31416, 60000}).nom, 4996) << "the entry before 30 degrees";
    EXPECT_EQ(IntMath::sin({-31416, 20000}).nom, -10000);
    EXPECT_EQ(IntMath::cos(VFactor::twoPi * 3).nom, 10000);
}

TEST(VFactorTest, ComparesAndCalculatesExactly) {
    const VFactor third(1, 3), half(-2, -4);
    EXPECT_EQ(half, VFactor(1, 2));
    EXPECT_EQ(half.GetHashCode(), VFactor(1, 2).GetHashCode());
    EXPECT_TRUE(third < half && half > third && third <= 1 && VFactor(3, -1) < -2);
    EXPECT_EQ(third + half, VFactor(5, 6));
    EXPECT_EQ(third - 1, VFactor(-2, 3));
    EXPECT_EQ(third / 2 * 4, VFactor(2, 3));
    EXPECT_EQ(5 * half, 3);
    EXPECT_TRUE(half.IsPositive() && (-half).IsNegative() && (half - half).IsZero());
    // integer() cuts -3.5 off towards zero, roundInt() takes halves away from zero.
    EXPECT_EQ(VFactor(-7, 2).integer(), -3);
    EXPECT_EQ(VFactor(-7, 2).roundInt(), -4);

    VFactor large(-(INT64_C(1) << 40), -(INT64_C(1) << 41));
    large.strip();
    // Both parts lose 17 bits, nom going from 2^40 to 2^23, so the value stays 1/2. The minus
    // signs remain.
    EXPECT_EQ(large.nom, -(1 << 23));
    EXPECT_EQ(large, VFactor(1, 2));
}

TEST(VIntTest, ConvertsToTheNearestThousandth) {
    // From a float, halves go to the even thousandth: 0.5 becomes 0, 1.5 becomes 2 and -2.5
    // becomes -2. NaN becomes 0.
    for (const auto& [units, thousandths] :
         {std::pair{0.0005f, 0}, {0.0015f, 2}, {-0.0025f, -2}, {1.5f, 1500}, {NAN, 0}})
        EXPECT_EQ(VInt(units).i, thousandths) << units;
    // An int is taken as thousandths already, not as units.
    EXPECT_EQ(VInt(1500).ToString(), "1.5");
    EXPECT_EQ(VInt(Far) + 1, VInt(INT_MIN));
}

TEST(VInt3Test, KnowsLengthsAndDirections) {
    VInt3 v(3000, 4000, 0);
    EXPECT_EQ(v.magnitude(), 5000);
    // Normalize gives back the old length and leaves the vector 1000 long.
    EXPECT_EQ(v.Normalize(), 5000);
    EXPECT_EQ(v, VInt3(600, 800, 0));
    EXPECT_EQ(v.NormalizeTo(50), VInt3(30, 40, 0));
    EXPECT_EQ(VInt3().Normalize(), 0);

    // The turn drops the height: y goes from 500 to 0.
    EXPECT_EQ(VInt3(1000, 500, 0).RotateY(90), VInt3(0, 0, -1000));
    EXPECT_EQ(VInt3::Cross(VInt3::up, VInt3::forward), VInt3::right);
    EXPECT_EQ(VInt3::AngleInt(VInt3::up, -VInt3::up), VFactor::pi);
    EXPECT_FLOAT_EQ(VInt3::Angle(VInt3::up, VInt3::right), Pi / 2);
    EXPECT_FLOAT_EQ(VInt3::Angle(VInt3::up, VInt3::zero), Pi);
    EXPECT_EQ(VInt3(Far, 0, 0) * 2, VInt3(-2, 0, 0)) << "what is too large wraps";
    EXPECT_EQ(VInt3(INT_MIN, INT_MIN, INT_MIN).sqrMagnitudeLong(), INT64_MIN + (INT64_C(1) << 62));
}

TEST(VInt3Test, MovesAndMixes) {
    const VInt3 from(0, 0, 1000), to(3000, 4000, 1000);
    // 1000 of the 5000 between them is a fifth of the way: 3000 / 5 and 4000 / 5.
    EXPECT_EQ(VInt3::MoveTowards(from, to, 1000), VInt3(600, 800, 1000));
    EXPECT_EQ(VInt3::MoveTowards(from, to, 5000), to);
    EXPECT_EQ(VInt3::Lerp(from, to, 0.25f), VInt3(750, 1000, 1000));
    EXPECT_EQ(VInt3::Lerp(from, to, VFactor(1, 3)), VInt3(1000, 1333, 1000));
    EXPECT_EQ(VInt3::Lerp(from, to, 1, 3), VInt3(1000, 1333, 1000));
    EXPECT_EQ(VInt3(1, 3, 5) * 0.5f, VInt3(0, 2, 2)) << "halves to even";
    EXPECT_EQ(VInt3(1, 3, 5) / VFactor(2), VInt3(1, 2, 3)) << "halves away from zero";

    const VInt3 trans(1, 2, 3);
    // The second argument is where local forward points, so z 1000 goes to x while y stays the
    // height, and then trans is added.
    EXPECT_EQ(Transform({0, 500, 1000}, VInt3::right, trans), VInt3(1001, 502, 3));
    // Only the first part of the scale counts: 2000 doubles height and depth alike.
    EXPECT_EQ(Transform({0, 500, 1000}, VInt3::right, trans, {2000, 1, 1}), VInt3(2001, 1002, 3));
}

TEST(VInt2Test, TurnsAndShortens) {
    EXPECT_EQ(VInt2::ClampMagnitude({3000, 4000}, 1000), VInt2(600, 800));
    EXPECT_EQ(VInt2::ClampMagnitude({3000, 4000}, 5000), VInt2(3000, 4000));
    EXPECT_EQ(VInt2(0, -7).normalized(), VInt2(0, -1000));
    const VInt2 v(1, 2);
    // Turns are counted in clockwise quarters, so 4 comes back to the start and -1 is the same as
    // 3.
    EXPECT_EQ(VInt2::Rotate(v, 1), VInt2(2, -1));
    EXPECT_EQ(VInt2::Rotate(v, 4), v);
    EXPECT_EQ(VInt2::Rotate(v, -1), VInt2::Rotate(v, 3));
}

constexpr VInt2 Square[] = {{0, 0}, {1000, 0}, {1000, 1000}, {0, 1000}};

TEST(SegmentsTest, Cross) {
    VInt2 point;
    // Each segment is a start and a vector, not two ends: the second one runs from (0, 1000) to
    // (1000, 0).
    EXPECT_TRUE(IntersectSegment({0, 0}, {1000, 1000}, {0, 1000}, {1000, -1000}, point));
    EXPECT_EQ(point, VInt2(500, 500));
    EXPECT_FALSE(IntersectSegment({0, 0}, {100, 100}, {0, 1000}, {1000, -1000}, point));
    EXPECT_EQ(point, VInt2(500, 500)) << "only their lines meet";
    // Parallel lines, here even overlapping ones, have no single meeting point: the answer is
    // false and point becomes zero.
    EXPECT_FALSE(IntersectSegment({0, 0}, {1000, 0}, {500, 0}, {1000, 0}, point));
    EXPECT_EQ(point, VInt2::zero);
    const Line line = SegvecToLinegen({0, 10}, {30, 40});
    EXPECT_EQ(line.a * 30 + line.b * 50 + line.c, 0);
}

TEST(SegmentsTest, PolygonsHaveAnInsideAndStopWhatComes) {
    EXPECT_TRUE(PointInPolygon({1, 999}, Square));
    EXPECT_FALSE(PointInPolygon({1001, 500}, Square));
    EXPECT_FALSE(PointInPolygon({500, 0}, std::span(Square).first(2)));

    VInt2 near, slide;
    EXPECT_TRUE(SegIntersectPlg({-500, 0}, {2000, 1000}, Square, near, slide));
    // A quarter of the way reaches the left side at (0, 250). Of the motion that remains, (1500,
    // 750), slide keeps the part along that side, (0, 750).
    EXPECT_EQ(near, VInt2(0, 250));
    EXPECT_EQ(slide, VInt2(0, 750));
    EXPECT_FALSE(SegIntersectPlg({-500, 0}, {100, 100}, Square, near, slide));
}
}
