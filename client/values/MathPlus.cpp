/*
 * Turns numbers into bytes and back, cuts or rounds their decimals, and moves values towards
 * goals. The rounding ends in KeepDecimal, which cuts by a trip through the four bytes of
 * BytePlus. The movements rest on RangePlus, where a ChangeRange that returns 0 means the next
 * step would reach or pass the goal. The turning back and InsideSphere draw from the one generator
 * in Ram, so each draw changes what the other gets.
 */
#include "client/values/MathPlus.h"
#include "engine/object/Clock.h"
#include "engine/object/Scenode.h"

namespace {
constexpr int MostDecimals = 7;

float PowerOfTen(int count) { return static_cast<float>(IntPlus::Power(10, count)); }
constexpr float Lowest = -0x1p31f, Beyond = 0x1p31f; // what an int holds
}

std::vector<Vec3> RangePlus::GetRange(std::span<const Vec3> now, std::span<const Vec3> max, float time) {
    // Checked first, since the loop reads `now` by the index of `max`. Surplus values are ignored.
    if (now.size() < max.size()) throw std::runtime_error("each goal needs a value that moves towards it");
    std::vector<Vec3> steps;
    for (size_t i = 0; i < max.size(); ++i) steps.push_back(GetRange(now[i], max[i], time));
    return steps;
}

int IntPlus::Power(int n, int count) {
    // Unsigned, because overflow of an int is undefined while this wraps. A count of 0 or less
    // gives 1.
    uint32_t power = 1;
    while (count-- > 0) power *= static_cast<uint32_t>(n);
    return static_cast<int>(power);
}

BytePlus::Bytes BytePlus::GetByte(int n) {
    const auto byte = [n](int shift) { return static_cast<uint8_t>(static_cast<uint32_t>(n) >> shift); };
    return {byte(24), byte(16), byte(8), byte(0)};
}

BytePlus::Bytes BytePlus::GetByte(float f, int count) {
    const float whole = f * PowerOfTen(count);
    // Casting a float that an int can't hold is undefined, so the limits come first. NaN fails
    // both comparisons and becomes the smallest int. In range, 1.5 with 2 decimals travels as 150.
    if (whole >= Beyond) return GetByte(std::numeric_limits<int>::max());
    return GetByte(whole >= Lowest ? static_cast<int>(whole) : std::numeric_limits<int>::min());
}

int BytePlus::GetInt(std::span<const uint8_t> bytes) {
    if (bytes.size() < 4) throw std::runtime_error(Str("a number has 4 bytes, not ", bytes.size()));
    return static_cast<int>(uint32_t{bytes[0]} << 24 | bytes[1] << 16 | bytes[2] << 8 | bytes[3]);
}

float BytePlus::GetFloat(std::span<const uint8_t> bytes, int count) {
    return static_cast<float>(GetInt(bytes)) / PowerOfTen(count);
}

float FloatPlus::KeepDecimal(float f, int count) {
    // A number too large to be cut this way has hardly a decimal left.
    if (count > MostDecimals || !(std::abs(f * PowerOfTen(count)) < Beyond)) return f;
    return BytePlus::GetFloat(BytePlus::GetByte(f, count), count);
}

float FloatPlus::KeepDecimalExtend(float f, int count) {
    if (count > MostDecimals) return f;
    // One decimal more than asked for, to decide the rounding: 1.236 with 2 decimals is raised to
    // 1236, its last digit 6 makes it 1246, and 1.246 is cut to 1.24.
    const float power = PowerOfTen(count + 1);
    float raised = power * f;
    if (!(std::abs(raised) < 10 * Beyond)) return f;
    if (std::fmod(raised, 10.0f) >= 5) raised += 10;
    return KeepDecimal(raised / power, count);
}

void FloatPlus::ClosedLoopInterval(float min, float max, float c, float& now, int& flag) {
    if (RangePlus::ChangeRange(now, flag == 1 ? max : min, c) == 0) flag = flag == 1 ? 0 : 1;
}

void FloatPlus::ClosedLoopInterval(float min, float max, float c, float& now, int& flag, float& rangFlag) {
    // The flag must change before the step is chosen, so that this same call already moves towards
    // `min`.
    const bool early = flag == 1 && static_cast<float>(Ram()() % 100) * 0.01f <= rangFlag;
    if (early) flag = 0;
    if (flag != 1) {
        c = -c;
        rangFlag = 0;
    }
    ClosedLoopInterval(min, max, c, now, flag);
}

std::minstd_rand& FloatPlus::Ram() {
    static std::minstd_rand chance{std::random_device()()};
    return chance;
}

Vec3 Vector3Plus::InsideSphere() {
    std::uniform_real_distribution<float> any(-1, 1);
    std::minstd_rand& chance = FloatPlus::Ram();
    // Draws from the cube around the sphere until a point lies inside, which keeps the points
    // evenly spread. About half the draws fit.
    for (;;)
        if (const Vec3 point{any(chance), any(chance), any(chance)}; point.Length() <= 1) return point;
}

Routine Vector3Plus::Move(Vec3 max, Ref<Scenode> nowobj, float tC, float tMax, float tNow) {
    Vec3 now = nowobj->LocalPosition();
    const Vec3 step = RangePlus::GetRange(now, max, tC);
    // The time is checked after the step: a `tMax` of 1 with a `tNow` of 0.5 makes three steps.
    // `tNow` must be above 0 for the loop to end.
    for (float timer = 0;; timer += tNow) {
        RangePlus::ChangeRange(now, max, step);
        nowobj->SetLocalPosition(now);
        co_await NextFrame();
        if (timer >= tMax) break;
    }
}

Quat QuaternionPlus::AddTwo(Quat a, Quat b) {
    // The remainder keeps the sign: 0.75 and 0.5 give 0.25, their negatives -0.25.
    return {std::fmod(a.x + b.x, 1.0f), std::fmod(a.y + b.y, 1.0f), std::fmod(a.z + b.z, 1.0f),
            std::fmod(a.w + b.w, 1.0f)};
}

FloatRangData TimePlus::GetRange(float fTime) {
    // For 500 ms and a frame of 0.02 s the part is 0.02 / 0.5 = 0.04.
    const float now = Clock::Delta(), max = fTime / 1000;
    return {max, now, now / max};
}
