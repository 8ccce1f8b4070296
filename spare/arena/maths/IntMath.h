#pragma once
#include <bit>
#include <concepts>
#include <cstdint>
#include <type_traits>

/// Whole-number arithmetic that comes out alike on every device. What is too large for its type wraps around.
namespace IntMath {
/// Rounded to the nearest, halves away from zero; by 0 it gives 0.
template<std::signed_integral A, std::signed_integral B> constexpr std::common_type_t<A, B> Divide(A a, B b) {
    using Number = std::common_type_t<A, B>;
    using Bits = std::make_unsigned_t<Number>;
    if (b == 0) return 0;
    if (b == -1) return static_cast<Number>(-static_cast<Bits>(a)); // the one quotient that may be too large
    const Bits half = static_cast<Bits>(b / 2);
    const Bits dividend = static_cast<Bits>(a);
    return static_cast<Number>((a ^ b) < 0 ? dividend - half : dividend + half) / b;
}

constexpr int64_t Times(int64_t a, int64_t b) { return static_cast<int64_t>(static_cast<uint64_t>(a) * b); }
constexpr int64_t Plus(int64_t a, int64_t b) { return static_cast<int64_t>(static_cast<uint64_t>(a) + b); }

/// Rounded down; 0 for numbers below 1.
int64_t SqrtLong(int64_t a);
uint32_t Sqrt64(uint64_t a);
inline uint32_t Sqrt32(uint32_t a) { return Sqrt64(a); }
inline int Sqrt(int64_t a) { return static_cast<int>(SqrtLong(a)); }

constexpr int64_t Clamp(int64_t a, int64_t min, int64_t max) { return a < min ? min : a > max ? max : a; }
constexpr int64_t Max(int64_t a, int64_t b) { return a > b ? a : b; }

/// `nom` of `den` parts of the way.
template<std::signed_integral T> constexpr T Lerp(T src, T dest, T nom, T den) {
    return Divide(static_cast<T>(Plus(Times(src, den), Times(Plus(dest, Times(src, -1)), nom))), den);
}

/// 0 counts as one.
constexpr bool IsPowerOfTwo(int x) { return std::popcount(static_cast<uint32_t>(x)) < 2; }
/// The smallest that is not below `x`; 0 when `x` is not above 0.
constexpr int CeilPowerOfTwo(int x) { return x > 0 ? static_cast<int>(std::bit_ceil(static_cast<uint32_t>(x))) : 0; }
}
