/*
 * Turns a share of time into a value between two ends along a chosen curve. The basic curves are
 * written once, as they start; `Reverse` derives those that end that way, and `Ways` pairs them
 * for curves with two halves. `Interpolate` looks up the pair by the number of the enum value, so
 * the table must keep the order of the enum.
 */
#include "client/motion/InterpType.h"
#include <array>
#include <cmath>
#include <numbers>

namespace {
using Curve = double (*)(double part);

// Each curve as it starts; run through from its end it is the curve that ends so.
double Even(double p) { return p; }
template<int N> double Power(double p) { return std::pow(p, N); }
double Sine(double p) { return 1 - std::cos(p * std::numbers::pi / 2); }
constexpr double Swing = 1.70158, WideSwing = Swing * 1.525;
// Negative until p reaches Swing / (Swing + 1), about 0.63, which is the swing the wrong way; at 1
// it gives exactly 1.
double Back(double p) { return p * p * ((Swing + 1) * p - Swing); }
double WideBack(double p) { return p * p * ((WideSwing + 1) * p - WideSwing); }
// Turns a curve by half a circle about its middle: `Power<2>` at 0.25 becomes 1 - 0.75 * 0.75 =
// 0.4375.
template<Curve Other> double Reverse(double p) { return 1 - Other(1 - p); }

// These leave out a thousandth, so that they start or end on time; the two halves of `InOutExpo` share it.
double ExpoStart(double p) { return p == 0 ? 0 : std::exp2(10 * (p - 1)) - 0.001; }
double ExpoEnd(double p) { return p == 1 ? 1 : 1.001 * (1 - std::exp2(-10 * p)); }
double ExpoMiddle(double p) { return p == 1 ? 1 : 1.0005 * (2 - std::exp2(-10 * p)) - 1; }

/// Falls to the end and jumps up again, three times.
double Bounce(double p) {
    struct Jump {
        double start, middle, height;
    };
    constexpr double unit = 1 / 2.75;
    // Listed from the last jump to the first, since the first `start` that p has reached wins. For
    // p = 0.8 that is the one from 0.727, which gives about 0.94.
    for (const auto& [start, middle, height] :
         {Jump{2.5 * unit, 2.625 * unit, 0.984375}, {2 * unit, 2.25 * unit, 0.9375}, {unit, 1.5 * unit, 0.75}})
        if (p >= start) return 7.5625 * (p - middle) * (p - middle) + height;
    return 7.5625 * p * p;
}

/// How a curve goes the whole way, or each half of it.
struct Way {
    // Without `second`, `first` covers the whole way; otherwise each covers half of the time and
    // half of the distance.
    InterpType type;
    Curve first, second = nullptr;
};
using enum InterpType;
constexpr std::array Ways = {
    Way{Default, Even},
    Way{Linear, Even},
    Way{InBack, Back},
    Way{OutBack, Reverse<Back>},
    Way{InOutBack, WideBack, Reverse<WideBack>},
    Way{OutInBack, Reverse<Back>, Back},
    Way{InQuad, Power<2>},
    Way{OutQuad, Reverse<Power<2>>},
    Way{InoutQuad, Power<2>, Reverse<Power<2>>},
    Way{InCubic, Power<3>},
    Way{OutCubic, Reverse<Power<3>>},
    Way{InoutCubic, Power<3>, Reverse<Power<3>>},
    Way{OutInCubic, Reverse<Power<3>>, Power<3>},
    Way{InQuart, Power<4>},
    Way{OutQuart, Reverse<Power<4>>},
    Way{InOutQuart, Power<4>, Reverse<Power<4>>},
    Way{OutInQuart, Reverse<Power<4>>, Power<4>},
    Way{InQuint, Power<5>},
    Way{OutQuint, Reverse<Power<5>>},
    Way{InOutQuint, Power<5>, Reverse<Power<5>>},
    Way{OutInQuint, Reverse<Power<5>>, Power<5>},
    Way{InSine, Sine},
    Way{OutSine, Reverse<Sine>},
    Way{InOutSine, Sine, Reverse<Sine>},
    Way{OutInSine, Reverse<Sine>, Sine},
    Way{InExpo, ExpoStart},
    Way{OutExpo, ExpoEnd},
    Way{InOutExpo, ExpoStart, ExpoMiddle},
    Way{OutInExpo, ExpoEnd, ExpoStart},
    Way{OutBounce, Bounce},
    Way{InBounce, Reverse<Bounce>},
    Way{InOutBounce, Reverse<Bounce>, Bounce},
    Way{OutInBounce, Bounce, Reverse<Bounce>},
};
// Stops the build when an enum value is added, left out or moved without the same change in the
// table.
static_assert([] {
    for (size_t i = 0; i < Ways.size(); ++i)
        if (Ways[i].type != static_cast<InterpType>(i)) return false;
    return Ways.size() == DescribeEnum(InterpType()).size();
}());
}

float Interpolate(InterpType curve, float from, float to, float part) {
    const auto index = static_cast<size_t>(curve);
    if (index >= Ways.size()) return 0;
    const auto& [type, first, second] = Ways[index];
    // Each half is stretched to 0 to 1 for its curve, then shrunk to half the height. `InoutQuad`
    // at 0.25 gives 0.25 / 2 = 0.125, and at 0.75 it gives 0.5 + 0.75 / 2 = 0.875.
    const double way = !second ? first(part) : part < 0.5f ? first(2.0 * part) / 2 : 0.5 + second(2.0 * part - 1) / 2;
    // `std::lerp` also goes past its ends, which the "Back" curves need.
    return std::lerp(from, to, static_cast<float>(way));
}
