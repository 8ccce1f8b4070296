#pragma once
#include "client/values/RangeData.h"
#include "engine/object/Routine.h"
#include <random>

class Scenode;

namespace IntPlus {
/// `n` multiplied with itself so often; what doesn't fit wraps round.
int Power(int n, int count);
/// The sum, or the largest or smallest number when it doesn't fit.
template<class Number> Number Add(Number a, Number b) {
    Number sum;
    if (!__builtin_add_overflow(a, b, &sum)) return sum;
    return b < 0 ? std::numeric_limits<Number>::min() : std::numeric_limits<Number>::max();
}
}

/// Numbers as four bytes, the highest first. A float travels as a whole number, with so many decimals; one that is too
/// large becomes the largest.
namespace BytePlus {
using Bytes = std::array<uint8_t, 4>;
Bytes GetByte(int n);
Bytes GetByte(float f, int count);
int GetInt(std::span<const uint8_t> bytes);
float GetFloat(std::span<const uint8_t> bytes, int count);
}

namespace FloatPlus {
inline float ToU(float num) { return std::abs(num); }
inline float ToD(float num) { return -std::abs(num); }
inline float DifferenceU(float now, float max) { return std::abs(max - now); }

/// Cuts the decimals after the first `count`.
float KeepDecimal(float f, int count);
/// Rounds to so many decimals, half up, as hero values are shown. Below zero it cuts.
float KeepDecimalExtend(float f, int count);

/// One step of a value that goes from bound to bound; the flag is 1 on the way to `max`. The step keeps its sign.
void ClosedLoopInterval(float min, float max, float c, float& now, int& flag);
/// Turns the step by itself, and turns back early with the chance `rangFlag` each time.
void ClosedLoopInterval(float min, float max, float c, float& now, int& flag, float& rangFlag);
/// The shared source of random numbers, for code that needs none of its own.
std::minstd_rand& Ram();
}

namespace Vector3Plus {
inline float SumU(Vec3 v) { return std::abs(v.x) + std::abs(v.y) + std::abs(v.z); }
/// Any point that is not further than 1 from the middle.
Vec3 InsideSphere();
/// Moves an object in its parent, one step a frame, until `tMax` is filled by `tNow` a frame.
Routine Move(Vec3 max, Ref<Scenode> nowobj, float tC, float tMax, float tNow);
}

/// Turns as four plain numbers. What is not said to concern w leaves it 0.
namespace QuaternionPlus {
inline constexpr Quat zero{0, 0, 0, 0}, Y180{0, 1, 0, 0}, R180{0, -1, 0, 0};
constexpr Quat Add(Quat a, Quat b) { return {a.x + b.x, a.y + b.y, a.z + b.z, 0}; }
constexpr Quat Subtract(Quat a, Quat b) { return {a.x - b.x, a.y - b.y, a.z - b.z, 0}; }
constexpr Quat Multiply(Quat a, Quat b) { return {a.x * b.x, a.y * b.y, a.z * b.z, 0}; }
constexpr Quat Multiply(Quat a, float f) { return {a.x * f, a.y * f, a.z * f, 0}; }
constexpr Quat Divide(Quat a, Quat b) { return {a.x / b.x, a.y / b.y, a.z / b.z, 0}; }
constexpr Quat Divide(Quat a, float f) { return {a.x / f, a.y / f, a.z / f, 0}; }
/// Adds all four and keeps what is beyond the whole numbers.
Quat AddTwo(Quat a, Quat b);
}

namespace TimePlus {
/// How much of so many milliseconds the present frame covers: `c` is the part, `now` and `max` are seconds.
FloatRangData GetRange(float fTime);
}
