#pragma once
#include "spare/arena/maths/IntMath.h"
#include <compare>
#include <string>

/// An exact fraction. It is not reduced, so `strip` it before its numbers grow too large. Angles are fractions of
/// radians.
struct VFactor {
    int64_t nom = 0, den = 1;
    constexpr VFactor() = default;
    constexpr VFactor(int64_t nom, int64_t den = 1) : nom(nom), den(den) {}

    static const VFactor zero, one, pi, twoPi;

    constexpr int roundInt() const { return static_cast<int>(IntMath::Divide(nom, den)); }
    /// Rounded towards zero.
    int integer() const;
    float single() const { return static_cast<float>(static_cast<double>(nom) / static_cast<double>(den)); }
    constexpr bool IsZero() const { return nom == 0; }
    constexpr bool IsPositive() const { return nom != 0 && (nom > 0) == (den > 0); }
    constexpr bool IsNegative() const { return nom != 0 && (nom > 0) != (den > 0); }
    constexpr VFactor Inverse() const { return {den, nom}; }
    /// Halves both numbers until one of them is small, which costs precision.
    void strip();

    constexpr VFactor operator-() const { return {IntMath::Times(nom, -1), den}; }
    constexpr VFactor operator+(VFactor b) const {
        return {IntMath::Plus(IntMath::Times(nom, b.den), IntMath::Times(b.nom, den)), IntMath::Times(den, b.den)};
    }
    constexpr VFactor operator-(VFactor b) const { return *this + -b; }
    constexpr VFactor operator*(int64_t n) const { return {IntMath::Times(nom, n), den}; }
    constexpr VFactor operator/(int64_t n) const { return {nom, IntMath::Times(den, n)}; }
    friend constexpr int operator*(int i, VFactor f) {
        return static_cast<int>(IntMath::Divide(IntMath::Times(i, f.nom), f.den));
    }

    constexpr std::weak_ordering operator<=>(VFactor b) const {
        const int64_t left = IntMath::Times(nom, b.den), right = IntMath::Times(b.nom, den);
        return (den > 0) == (b.den > 0) ? left <=> right : right <=> left;
    }
    constexpr bool operator==(VFactor b) const { return IntMath::Times(nom, b.den) == IntMath::Times(b.nom, den); }
    /// Equal fractions have one, however they are written.
    constexpr int GetHashCode() const { return 10000 * *this; }
    std::string ToString() const;
};
inline constexpr VFactor VFactor::zero{0}, VFactor::one{1}, VFactor::pi{31416, 10000}, VFactor::twoPi{62832, 10000};

namespace IntMath {
// Looked up in tables. Angles are in radians, and all results have the denominator 10000.
VFactor atan2(int y, int x);
VFactor acos(VFactor cosine);
VFactor sin(VFactor angle);
VFactor cos(VFactor angle);
}
