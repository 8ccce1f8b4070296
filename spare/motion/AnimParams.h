#pragma once
#include "client/motion/AnimSystem.h"
#include <any>
#include <map>

/// What a tween changes.
enum class AnimType {
    LocalPosition,
    Position,
    LocalScale,
    LocalRotate,
    Rotate,
    LocalRotation,
    Rotation,
    Color,
    Alpha,
    WIXEL_Color,
    WIXEL_Alpha,
    WIXEL_AnchoredPosition,
    WIXEL_SizeDetal,
    Custom_Vector4,
    Custom_Vector3,
    Custom_Vector2,
    Custom_Float,
    Blink
};

/// What `ValueTo` can be told. Each value has the type that the same setting has in `Tween`, `BezierPath`
/// or the starter; times are floats. What is left out is as there.
enum class AnimParamType {
    GameObj,
    FromV3,
    FromV2,
    FromFloat,
    FromColor,
    ToV3,
    ToV2,
    ToFloat,
    ToColor,
    DelayTime,
    AnimType,
    Time,
    InteType,
    IsIgnoreTimeScale,
    PathType,
    V3Control,
    floatControl,
    IsIncludeChild,
    IsLocal, // in place of what the kind says
    RepeatType,
    RepeatCount,
    CustomMethodV3,
    CustomMethodV2,
    CustomMethodFloat,
    Space,
    CallBack
};
using AnimParamHash = std::map<AnimParamType, std::any>;

/// Starts any tween of `AnimSystem`, for code that knows its kind only when the game runs.
Ref<AnimData> ValueTo(const AnimParamHash& params);
