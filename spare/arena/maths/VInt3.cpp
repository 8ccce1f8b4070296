/*
 * Works out the parts of the vector maths that need roots, angles or floating point, where 1000
 * stands for one unit. Squares are summed in 64 bits or doubles, since those of coordinates soon
 * outgrow an int, and results return to int components through IntMath::Divide or RoundToInt. The
 * Transform overloads that get only a forward axis derive the side axis with Cross and pass
 * everything on to the ones with three axes.
 */
#include "spare/arena/maths/VInt3.h"
#include "engine/object/Str.h"

// NaN and magnitudes from 9e18 up give 0, because llrint has no defined result outside 64 bits.
// Smaller values keep their low 32 bits, so 4294967301 becomes 5.
int32_t RoundToInt(double value) {
    constexpr double Largest = 9e18;
    return std::abs(value) < Largest ? static_cast<int32_t>(std::llrint(value)) : 0;
}

std::string VInt::ToString() const { return Str(i / 1000.); }
std::string VInt2::ToString() const { return Str('(', x, ", ", y, ')'); }
std::string VInt3::ToString() const { return Str("( ", x, ", ", y, ", ", z, ')'); }

VInt2 VInt2::ClampMagnitude(VInt2 v, int maxLength) {
    // Multiplying before dividing keeps the direction: (3000, 4000) held to 1000 has the length
    // 5000 and becomes (600, 800).
    return v.sqrMagnitudeLong() <= int64_t{maxLength} * maxLength ? v : IntMath::Divide(v * maxLength, v.magnitude());
}

double VInt3::sqrMagnitude() const {
    const double right = x, high = y, far = z;
    return right * right + high * high + far * far;
}

int64_t VInt3::Normalize() {
    constexpr int Finer = 128;
    int64_t square = 0;
    for (int i = 0; i < 3; ++i) {
        // The factor 128 keeps fractions of the root. (3, 4, 0) is summed as (384, 512, 0) with
        // the root 640, ends as (600, 800, 0) and returns 640 / 128 = 5.
        const int64_t part = int64_t{(*this)[i]} * Finer;
        square = IntMath::Plus(square, IntMath::Times(part, part));
    }
    if (square == 0) return 0;
    const int length = IntMath::Sqrt(square);
    *this = IntMath::Divide(*this, Finer * Precision, length);
    return length / Finer;
}

VInt3 VInt3::Turned(VFactor radians) const {
    const VFactor s = IntMath::sin(radians), c = IntMath::cos(radians);
    // Sine and cosine must come with one common denominator, as c.den divides both sums. A quarter
    // turn takes (0, 0, 1000) to (1000, 0, 0).
    const int64_t right = x * c.nom + z * s.nom, far = z * c.nom - x * s.nom;
    return {static_cast<int>(IntMath::Divide(right, c.den)), 0, static_cast<int>(IntMath::Divide(far, c.den))};
}

float VInt3::Angle(const VInt3& a, const VInt3& b) {
    const double lengths = static_cast<double>(a.magnitude()) * b.magnitude();
    // Rounded lengths can push the quotient slightly past 1, where acos would give NaN. A vector
    // without length counts as opposite.
    return lengths == 0 ? Pi : static_cast<float>(std::acos(std::clamp(Dot(a, b) / lengths, -1., 1.)));
}

VFactor VInt3::AngleInt(const VInt3& a, const VInt3& b) {
    return IntMath::acos({Dot(a, b), int64_t{a.magnitude()} * b.magnitude()});
}

VInt3 VInt3::MoveTowards(const VInt3& from, const VInt3& to, int dt) {
    VInt3 way = to - from;
    // A step that reaches the target lands exactly on it: 500 away with dt 1000 gives `to`, with
    // dt 200 it goes 200 along the way.
    return way.sqrMagnitudeLong() <= static_cast<int>(int64_t{dt} * dt) ? to : from + way.NormalizeTo(dt);
}

VInt3 VInt3::operator*(Vec3 f) const {
    return {RoundToInt(static_cast<float>(x) * f.x), RoundToInt(static_cast<float>(y) * f.y),
            RoundToInt(static_cast<float>(z) * f.z)};
}
VInt3 VInt3::operator/(float f) const {
    // Dividing by zero gives infinity or NaN, which RoundToInt turns into 0.
    return Each([&](int i) { return RoundToInt(static_cast<float>((*this)[i]) / f); });
}

VInt3 IntMath::Transform(const VInt3& point, const VInt3& axisX, const VInt3& axisY, const VInt3& axisZ,
                         const VInt3& trans) {
    return Divide(axisX * point.x + axisY * point.y + axisZ * point.z, VInt3::Precision) + trans;
}
VInt3 IntMath::Transform(const VInt3& point, const VInt3& axisX, const VInt3& axisY, const VInt3& axisZ,
                         const VInt3& trans, const VInt3& scale) {
    return VInt3::Each([&](int i) {
        // Takes component i of each axis, so the dot product is that component of the turned
        // point. Axes and scale both carry a factor of 1000, hence the division by its square:
        // 2000 * 1000 * 1500 / 1000000 = 3000.
        const int64_t sum = VInt3::DotLong(point, {axisX[i], axisY[i], axisZ[i]});
        return Divide(Times(sum, scale.x), VInt3::Precision * VInt3::Precision) + trans[i];
    });
}
VInt3 IntMath::Transform(const VInt3& point, const VInt3& forward, const VInt3& trans) {
    // For a forward of (0, 0, 1000) the cross product is (1000, 0, 0). The frame has right angles
    // and unit axes only if `forward` is level and one unit long.
    return Transform(point, VInt3::Cross(VInt3::up, forward), VInt3::up, forward, trans);
}
VInt3 IntMath::Transform(const VInt3& point, const VInt3& forward, const VInt3& trans, const VInt3& scale) {
    return Transform(point, VInt3::Cross(VInt3::up, forward), VInt3::up, forward, trans, scale);
}
