#pragma once
#include "engine/object/Describe.h"

/// How a change gets from its start to its end. "Back" swings beyond, "Expo" starts or ends abruptly, "Bounce" drops.
enum class InterpType {
    Default, // even, as `Linear`
    Linear,
    InBack,
    OutBack,
    InOutBack,
    OutInBack,
    InQuad,
    OutQuad,
    InoutQuad,
    InCubic,
    OutCubic,
    InoutCubic,
    OutInCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    OutInQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    OutInQuint,
    InSine,
    OutSine,
    InOutSine,
    OutInSine,
    InExpo,
    OutExpo,
    InOutExpo,
    OutInExpo,
    OutBounce,
    InBounce,
    InOutBounce,
    OutInBounce
};
DESCRIBE_ENUM(InterpType, Default, Linear, InBack, OutBack, InOutBack, OutInBack, InQuad, OutQuad, InoutQuad, InCubic,
              OutCubic, InoutCubic, OutInCubic, InQuart, OutQuart, InOutQuart, OutInQuart, InQuint, OutQuint,
              InOutQuint, OutInQuint, InSine, OutSine, InOutSine, OutInSine, InExpo, OutExpo, InOutExpo, OutInExpo,
              OutBounce, InBounce, InOutBounce, OutInBounce)

/// The value when `part` of the time, from 0 to 1, has gone. For a curve that does not exist it is 0.
float Interpolate(InterpType curve, float from, float to, float part);
