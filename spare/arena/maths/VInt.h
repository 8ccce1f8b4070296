#pragma once
#include "engine/object/Math.h"
#include "spare/arena/maths/VFactor.h"
#include <algorithm>

// Lengths and places in thousandths of a world unit, for what has to come out alike on every device. Floating-point
// numbers come in and go out, nothing in between uses them unless its name or its argument says so.

/// To the nearest, halves to even; 0 for NaN.
int32_t RoundToInt(double value);

struct VInt {
    int i = 0;
    constexpr VInt() = default;
    constexpr VInt(int thousandths) : i(thousandths) {}
    explicit VInt(float units) : i(RoundToInt(units * 1000.f)) {}
    float scalar() const { return static_cast<float>(i) * 0.001f; }
    explicit operator float() const { return scalar(); }
    explicit constexpr operator int64_t() const { return i; }

    static constexpr VInt Min(VInt a, VInt b) { return a.i < b.i ? a : b; }
    static constexpr VInt Max(VInt a, VInt b) { return a.i > b.i ? a : b; }
    constexpr VInt operator+(VInt b) const { return static_cast<int>(int64_t{i} + b.i); }
    constexpr VInt operator-(VInt b) const { return static_cast<int>(int64_t{i} - b.i); }
    constexpr bool operator==(const VInt&) const = default;
    int GetHashCode() const { return i; }
    std::string ToString() const;
};

namespace IntMath {
// Vectors, component by component.
template<class Vector> constexpr Vector Divide(const Vector& a, int64_t m, int64_t b) {
    return Vector::Each([&](int i) { return Divide(Times(a[i], m), b); });
}
template<class Vector, std::signed_integral Number>
requires std::is_class_v<Vector>
constexpr Vector Divide(const Vector& a, Number b) {
    return Vector::Each([&](int i) { return Divide(a[i], b); });
}
}

/// What vectors do alike, whatever their number of components. A 32-bit result that is too large wraps around.
template<class V, int Size> struct VIntVector {
    /// Component by component.
    template<class Make> static constexpr V Each(Make make) {
        V made;
        for (int i = 0; i < Size; ++i) made[i] = static_cast<int>(make(i));
        return made;
    }

    static constexpr int64_t DotLong(const V& a, const V& b) {
        int64_t sum = 0;
        for (int i = 0; i < Size; ++i) sum = IntMath::Plus(sum, int64_t{a[i]} * b[i]);
        return sum;
    }
    static constexpr int Dot(const V& a, const V& b) { return static_cast<int>(DotLong(a, b)); }
    constexpr int64_t sqrMagnitudeLong() const { return DotLong(Self(), Self()); }
    int magnitude() const { return IntMath::Sqrt(sqrMagnitudeLong()); }
    /// Gives it another length, unless it has none.
    V& NormalizeTo(int newMagn) {
        const V longer = Self() * 100;
        const int64_t length = longer.magnitude();
        if (longer.sqrMagnitudeLong() != 0)
            Self() = Each([&](int i) { return IntMath::Divide(int64_t{longer[i]} * newMagn, length); });
        return Self();
    }

    friend constexpr V operator+(const V& a, const V& b) {
        return Each([&](int i) { return int64_t{a[i]} + b[i]; });
    }
    friend constexpr V operator-(const V& a, const V& b) {
        return Each([&](int i) { return int64_t{a[i]} - b[i]; });
    }
    friend constexpr V operator-(const V& a) { return a * -1; }
    friend constexpr V operator*(const V& a, int n) {
        return Each([&](int i) { return int64_t{a[i]} * n; });
    }
    friend constexpr V operator*(const V& a, VFactor f) { return IntMath::Divide(a, f.nom, f.den); }
    friend constexpr V operator/(const V& a, VFactor f) { return IntMath::Divide(a, f.den, f.nom); }

protected:
    constexpr V& Self() { return static_cast<V&>(*this); }
    constexpr const V& Self() const { return static_cast<const V&>(*this); }
};

struct VInt3;

struct VInt2 : VIntVector<VInt2, 2> {
    int x = 0, y = 0;
    constexpr VInt2() = default;
    constexpr VInt2(int x, int y) : x(x), y(y) {}
    explicit VInt2(Vec2 units) : VInt2(VInt(units.x).i, VInt(units.y).i) {}
    explicit operator Vec2() const { return {VInt(x).scalar(), VInt(y).scalar()}; }
    /// From and to the ground.
    static constexpr VInt2 FromInt3XZ(const VInt3& o);
    static constexpr VInt3 ToInt3XZ(VInt2 o);

    static const VInt2 zero;
    /// A matrix for each number of quarter turns, row by row.
    static constexpr int Rotations[] = {1, 0, 0, 1, 0, 1, -1, 0, -1, 0, 0, -1, 0, -1, 1, 0};

    constexpr int& operator[](int i) { return i == 0 ? x : y; }
    constexpr int operator[](int i) const { return i == 0 ? x : y; }
    constexpr bool operator==(const VInt2& b) const { return x == b.x && y == b.y; }

    constexpr int sqrMagnitude() const { return Dot(*this, *this); }
    void Normalize() { NormalizeTo(1000); }
    VInt2 normalized() const { return VInt2(*this).NormalizeTo(1000); }
    static constexpr int64_t DetLong(VInt2 a, VInt2 b) { return int64_t{a.x} * b.y - int64_t{a.y} * b.x; }
    /// By `r` quarter turns, clockwise.
    static constexpr VInt2 Rotate(VInt2 v, int r) {
        const int* matrix = Rotations + 4 * (r & 3);
        return {Dot(v, {matrix[0], matrix[1]}), Dot(v, {matrix[2], matrix[3]})};
    }
    static VInt2 ClampMagnitude(VInt2 v, int maxLength);
    static constexpr VInt2 Min(VInt2 a, VInt2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
    static constexpr VInt2 Max(VInt2 a, VInt2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }
    void Min(VInt2 r) { *this = Min(*this, r); }
    void Max(VInt2 r) { *this = Max(*this, r); }

    int GetHashCode() const { return static_cast<int>(x * 49157u + y * 98317u); }
    std::string ToString() const;
};
inline constexpr VInt2 VInt2::zero;
