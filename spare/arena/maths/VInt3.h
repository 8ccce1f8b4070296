/*
 * Defines a vector of three ints that hold thousandths of a unit, so that most of its arithmetic
 * stays in whole numbers. Component-wise work goes through Each, which calls a function for the
 * indices 0 to 2 and builds a vector of the results. Products of two such values carry the factor
 * 1000 twice, and it depends on the method whether one is divided out again. Conversions from and
 * to world units pass through VInt.
 */
#pragma once
#include "engine/object/Describe.h"
#include "spare/arena/maths/VInt.h"

struct VInt3 : VIntVector<VInt3, 3> {
    static constexpr int Precision = 1000;
    static constexpr float FloatPrecision = 1000, PrecisionFactor = 0.001f;

    int x = 0, y = 0, z = 0;
    constexpr VInt3() = default;
    constexpr VInt3(int x, int y, int z) : x(x), y(y), z(z) {}
    explicit VInt3(Vec3 units) : VInt3(VInt(units.x).i, VInt(units.y).i, VInt(units.z).i) {}
    explicit operator Vec3() const { return vec3(); }
    Vec3 vec3() const { return {VInt(x).scalar(), VInt(y).scalar(), VInt(z).scalar()}; }
    constexpr VInt2 xz() const { return {x, z}; }

    static const VInt3 zero, one, half, forward, up, right;

    // There is no range check: any index other than 0 and 1 means z.
    constexpr int& operator[](int i) { return i == 0 ? x : i == 1 ? y : z; }
    constexpr int operator[](int i) const { return i == 0 ? x : i == 1 ? y : z; }
    constexpr bool operator==(const VInt3& b) const { return x == b.x && y == b.y && z == b.z; }
    constexpr bool IsEqualXZ(const VInt3& b) const { return xz() == b.xz(); }

    // Lengths, in thousandths unless they say "world".
    int costMagnitude() const { return magnitude(); }
    int magnitude2D() const { return xz().magnitude(); }
    constexpr int64_t sqrMagnitudeLong2D() const { return xz().sqrMagnitudeLong(); }
    constexpr int64_t XZSqrMagnitude(const VInt3& b) const { return (*this - b).sqrMagnitudeLong2D(); }
    // The result fits an int only up to a length of 46340 thousandths, about 46 units, since 46341
    // squared is already 2147488281. Use sqrMagnitudeLong or sqrMagnitude for longer vectors.
    constexpr int unsafeSqrMagnitude() const { return Dot(*this, *this); }
    double sqrMagnitude() const;
    float safeMagnitude() const { return static_cast<float>(std::sqrt(sqrMagnitude())); }
    float worldMagnitude() const { return safeMagnitude() * PrecisionFactor; }
    // Squares world units, not thousandths: a vector of length 2000 gives 4.
    float safeSqrMagnitude() const { return Vec3::Dot(vec3(), vec3()); } // of the world, too

    constexpr VInt3 abs() const {
        // Negates in 64 bits, because the lowest int has no positive counterpart in 32.
        return Each([this](int i) { return std::max<int64_t>((*this)[i], -int64_t{(*this)[i]}); });
    }
    // Changes this vector as well as returning it. The shift rounds down, so -3 becomes -2, where
    // a division would give -1.
    constexpr VInt3 DivBy2() { return *this = {x >> 1, y >> 1, z >> 1}; }
    // A quarter turn about the vertical that keeps y: (0, 0, 1000) becomes (1000, 0, 0).
    constexpr VInt3 Normal2D() const { return {z, y, -x}; }
    /// Gives it the length of one unit, unless it has none, and tells which it had.
    int64_t Normalize();
    /// Its shadow on the ground, turned about the vertical.
    VInt3 Turned(VFactor radians) const;
    /// The same, one unit long.
    VInt3 RotateY(VFactor radians) const { return Turned(radians).NormalizeTo(Precision); }
    // 31416 / 1800000 is pi / 180 with pi taken as 3.1416, so 90 degrees become 1.5708 radians.
    VInt3 RotateY(int degree) const { return RotateY(VFactor(int64_t{degree} * 31416, 1800000)); }

    static constexpr int64_t DotXZLong(const VInt3& a, const VInt3& b) { return VInt2::DotLong(a.xz(), b.xz()); }
    static constexpr VInt3 Cross(const VInt3& a, const VInt3& b) {
        return Each([&](int i) {
            // The next two indices in cyclic order give each component its right sign without
            // separate cases. One factor of 1000 is divided out, so two unit axes at right angles
            // give a third one of 1000.
            const int j = (i + 1) % 3, k = (i + 2) % 3;
            return IntMath::Divide(static_cast<int>(VInt2::DetLong({a[j], a[k]}, {b[j], b[k]})), Precision);
        });
    }
    static float Angle(const VInt3& a, const VInt3& b);
    static VFactor AngleInt(const VInt3& a, const VInt3& b);
    static VInt3 MoveTowards(const VInt3& from, const VInt3& to, int dt);
    // Rounds both products separately before adding them. None of the Lerp overloads clamps its
    // factor, so values outside 0 to 1 run past the ends.
    static VInt3 Lerp(const VInt3& a, const VInt3& b, float f) { return a * (1 - f) + b * f; }
    static constexpr VInt3 Lerp(const VInt3& a, const VInt3& b, VFactor f) { return (b - a) * f + a; }
    static constexpr VInt3 Lerp(const VInt3& a, const VInt3& b, int factorNom, int factorDen) {
        // Multiplies first so that small differences survive: a difference of 10 at 1 / 3 gives 10
        // / 3, not zero.
        return IntMath::Divide((b - a) * factorNom, factorDen) + a;
    }

    constexpr VInt3 operator*(const VInt3& b) const {
        // The factor 1000 is not divided out here: 2000 times 3000 gives 6000000.
        return Each([&](int i) { return int64_t{(*this)[i]} * b[i]; });
    }
    template<std::floating_point Number> VInt3 operator*(Number f) const {
        // The vector is converted to the type of the factor, so a double keeps digits that a float
        // would lose above 16777216.
        return Each([&](int i) { return RoundToInt(static_cast<Number>((*this)[i]) * f); });
    }
    VInt3 operator*(Vec3 f) const;
    VInt3 operator/(float f) const;

    // Multiplies as unsigned, where wrapping around is well defined. Equal vectors give equal
    // codes, but different ones may share one.
    int GetHashCode() const { return static_cast<int>(x * 73856093u ^ y * 19349663u ^ z * 83492791u); }
    std::string ToString() const;
};
DESCRIBE(VInt3, x, y, z)
inline constexpr VInt3 VInt3::zero, VInt3::one{1000, 1000, 1000}, VInt3::half{500, 500, 500},
    VInt3::forward{0, 0, 1000}, VInt3::up{0, 1000, 0}, VInt3::right{1000, 0, 0};

// These two need the complete VInt3, so their bodies follow it here.
constexpr VInt2 VInt2::FromInt3XZ(const VInt3& o) { return o.xz(); }
constexpr VInt3 VInt2::ToInt3XZ(VInt2 o) { return {o.x, 0, o.y}; }

namespace IntMath {
/// The point in a frame of three axes, each one unit long, moved by `trans`.
VInt3 Transform(const VInt3& point, const VInt3& axisX, const VInt3& axisY, const VInt3& axisZ, const VInt3& trans);
/// The same with a point made larger, all of it by `scale.x`.
VInt3 Transform(const VInt3& point, const VInt3& axisX, const VInt3& axisY, const VInt3& axisZ, const VInt3& trans,
                const VInt3& scale);
// In an upright frame that looks along `forward`.
VInt3 Transform(const VInt3& point, const VInt3& forward, const VInt3& trans);
VInt3 Transform(const VInt3& point, const VInt3& forward, const VInt3& trans, const VInt3& scale);
}
