#pragma once
#include "engine/object/Math.h"
#include <span>
#include <vector>

// Values that move towards a goal in equal steps, each part on its own. A part stops where the next step would reach or
// pass the goal, so it need not arrive.

namespace RangePlus {
/// The parts that move; a turn counts as the numbers x, y and z, and its w stays.
template<class T> constexpr std::array<float T::*, 0> Parts{};
template<> inline constexpr std::array Parts<Vec2> = {&Vec2::x, &Vec2::y};
template<> inline constexpr std::array Parts<Vec3> = {&Vec3::x, &Vec3::y, &Vec3::z};
template<> inline constexpr std::array Parts<Quat> = {&Quat::x, &Quat::y, &Quat::z};
template<> inline constexpr std::array Parts<Color> = {&Color::r, &Color::g, &Color::b, &Color::a};

/// The step that covers `time` of the whole way, such as 0.1 for ten steps.
template<class T> T GetRange(const T& now, const T& max, float time) {
    T step{};
    if constexpr (std::is_same_v<T, Quat>) step.w = 0;
    for (float T::*part : Parts<T>) step.*part = (max.*part - now.*part) * time;
    return step;
}
inline float GetRange(float now, float max, float time) { return (max - now) * time; }
std::vector<Vec3> GetRange(std::span<const Vec3> now, std::span<const Vec3> max, float time);

/// Makes one step and returns how many parts moved.
inline int ChangeRange(float& now, float max, float step) {
    if (!(std::abs(max - now) > std::abs(step))) return 0;
    now += step;
    return 1;
}
template<class T> int ChangeRange(T& now, const T& max, const T& step) {
    int moved = 0;
    for (float T::*part : Parts<T>) moved += ChangeRange(now.*part, max.*part, step.*part);
    return moved;
}
}

/// A value on its way.
template<class T> struct RangeData {
    T max{}, now{}, c{}; // the goal, the present value, the step

    static RangeData GetRangeByData(const T& max, const T& now, float time) {
        return {max, now, RangePlus::GetRange(now, max, time)};
    }
    int ChangeRange() { return RangePlus::ChangeRange(now, max, c); }
};
using FloatRangData = RangeData<float>;
using Vector2RangeData = RangeData<Vec2>;
using Vector3RangeData = RangeData<Vec3>;
using QuaternionRangData = RangeData<Quat>;
