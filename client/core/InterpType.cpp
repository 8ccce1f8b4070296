#include "client/core/InterpType.h"
#include <array>
#include <cmath>
#include <numbers>

namespace {
using Curve = double (*)(double part);

double Even(double p) { return p; }
template<int Power> double In(double p) { return std::pow(p, Power); }
double InSine(double p) { return 1 - std::cos(p * std::numbers::pi / 2); }
constexpr double Swing = 1.70158, WideSwing = Swing * 1.525;
double InBack(double p) { return p * p * ((Swing + 1) * p - Swing); }
double InWideBack(double p) { return p * p * ((WideSwing + 1) * p - WideSwing); }
double OutBounce(double p) {
    constexpr double step = 1 / 2.75;
    double floor = 0;
    if (p >= 2.5 * step)
        p -= 2.625 * step, floor = 0.984375;
    else if (p >= 2 * step)
        p -= 2.25 * step, floor = 0.9375;
    else if (p >= step)
        p -= 1.5 * step, floor = 0.75;
    return 7.5625 * p * p + floor;
}
/// A curve run through from its end.
template<Curve Other> double Reverse(double p) { return 1 - Other(1 - p); }

// These leave out a thousandth, so that they start or end on time; the two halves of `InOutExpo` share it.
double InExpo(double p) { return p == 0 ? 0 : std::exp2(10 * (p - 1)) - 0.001; }
double OutExpo(double p) { return p == 1 ? 1 : 1.001 * (1 - std::exp2(-10 * p)); }
double EndOfInOutExpo(double p) { return p == 1 ? 1 : 1.0005 * (2 - std::exp2(-10 * p)) - 1; }

/// A curve for the whole way, or one for each half.
struct Way {
    Curve first, second = nullptr;
};
constexpr std::array Ways = {
    Way{Even},
    Way{Even},
    Way{InBack},
    Way{Reverse<InBack>},
    Way{InWideBack, Reverse<InWideBack>},
    Way{Reverse<InBack>, InBack},
    Way{In<2>},
    Way{Reverse<In<2>>},
    Way{In<2>, Reverse<In<2>>},
    Way{In<3>},
    Way{Reverse<In<3>>},
    Way{In<3>, Reverse<In<3>>},
    Way{Reverse<In<3>>, In<3>},
    Way{In<4>},
    Way{Reverse<In<4>>},
    Way{In<4>, Reverse<In<4>>},
    Way{Reverse<In<4>>, In<4>},
    Way{In<5>},
    Way{Reverse<In<5>>},
    Way{In<5>, Reverse<In<5>>},
    Way{Reverse<In<5>>, In<5>},
    Way{InSine},
    Way{Reverse<InSine>},
    Way{InSine, Reverse<InSine>},
    Way{Reverse<InSine>, InSine},
    Way{InExpo},
    Way{OutExpo},
    Way{InExpo, EndOfInOutExpo},
    Way{OutExpo, InExpo},
    Way{OutBounce},
    Way{Reverse<OutBounce>},
    Way{Reverse<OutBounce>, OutBounce},
    Way{OutBounce, Reverse<OutBounce>},
};
static_assert(Ways.size() == DescribeEnum(InterpType()).size());
}

float Interpolate(InterpType curve, float from, float to, float part) {
    const auto index = static_cast<size_t>(curve);
    if (index >= Ways.size()) return 0;
    const auto [first, second] = Ways[index];
    const double way = !second ? first(part) : part < 0.5f ? first(2.0 * part) / 2 : 0.5 + second(2.0 * part - 1) / 2;
    return std::lerp(from, to, static_cast<float>(way));
}
