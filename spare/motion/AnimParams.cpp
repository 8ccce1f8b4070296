/*
 * Turns a map of loosely typed settings into a typed `Tween` and hands it to the starter in
 * `AnimSystem` that fits the kind. `ValueTo` picks the kind, `TweenOf` fills in the settings that
 * kinds share, and `Take` reads single values. Keys that the chosen kind doesn't read are ignored,
 * whatever they hold.
 */
#include "spare/motion/AnimParams.h"

namespace {
using Key = AnimParamType;

/// Throws for a value of another type.
template<class T, class Target> void Take(const AnimParamHash& params, Key key, Target& target) {
    // The stored type must match exactly: a `Time` of 0.5 is a double and throws
    // `std::bad_any_cast`, 0.5f is taken. A missing key leaves the target as it was, which is how
    // the defaults of `Tween` survive.
    if (const auto found = params.find(key); found != params.end()) target = std::any_cast<const T&>(found->second);
}
// A missing key gives a value-initialised `T`, so a map without `AnimType` counts as
// `LocalPosition`, the enumerator with value 0.
template<class T> T Take(const AnimParamHash& params, Key key) {
    T value{};
    Take<T>(params, key, value);
    return value;
}

template<class T> Tween<T> TweenOf(const AnimParamHash& params, Key from, Key to, bool isLocal = true) {
    Tween<T> tween;
    Take<Ref<Scenode>>(params, Key::GameObj, tween.target);
    Take<T>(params, from, tween.from);
    Take<T>(params, to, tween.to);
    Take<float>(params, Key::Time, tween.time.seconds);
    Take<bool>(params, Key::IsIgnoreTimeScale, tween.time.unscaled);
    Take<float>(params, Key::DelayTime, tween.delay);
    Take<InterpType>(params, Key::InteType, tween.curve);
    Take<bool>(params, Key::IsIncludeChild, tween.isChild);
    // The kind's own choice comes first, so that `IsLocal` can overrule it: `Position` with
    // `IsLocal` true moves in local space.
    tween.isLocal = isLocal;
    Take<bool>(params, Key::IsLocal, tween.isLocal);
    Take<RepeatType>(params, Key::RepeatType, tween.repeat);
    Take<int>(params, Key::RepeatCount, tween.count);
    Take<CallBack<>>(params, Key::CallBack, tween.done);
    return tween;
}

Ref<AnimData> MoveAlong(const AnimParamHash& params, Tween<Vec3> tween) {
    const auto type = Take<PathType>(params, Key::PathType);
    // A straight line needs no control values, so those in the map aren't even read.
    if (type == PathType::Line) return AnimSystem::Move(std::move(tween));
    BezierPath path{Take<std::vector<Vec3>>(params, Key::V3Control),
                    Take<std::vector<float>>(params, Key::floatControl), type};
    return AnimSystem::BezierMove(std::move(tween), std::move(path));
}
}

Ref<AnimData> ValueTo(const AnimParamHash& params) {
    // These are lambdas so that only the chosen case reads its keys. With `Alpha`, `FromFloat` 1,
    // `ToFloat` 0 and `Time` 0.5f, only `number` runs, and `AlphaTo` gets a tween from 1 to 0 over
    // half a second.
    const auto vec3 = [&](bool isLocal = true) { return TweenOf<Vec3>(params, Key::FromV3, Key::ToV3, isLocal); };
    const auto vec2 = [&] { return TweenOf<Vec2>(params, Key::FromV2, Key::ToV2); };
    const auto number = [&] { return TweenOf<float>(params, Key::FromFloat, Key::ToFloat); };
    const auto color = [&] { return TweenOf<Color>(params, Key::FromColor, Key::ToColor); };
    switch (Take<AnimType>(params, Key::AnimType)) {
    case AnimType::LocalPosition: return MoveAlong(params, vec3());
    case AnimType::Position: return MoveAlong(params, vec3(false));
    case AnimType::LocalScale: return AnimSystem::Scale(vec3());
    case AnimType::LocalRotate:
    case AnimType::LocalRotation: return AnimSystem::Rotate(vec3());
    case AnimType::Rotate:
    case AnimType::Rotation: return AnimSystem::Rotate(vec3(false));
    case AnimType::Color: return AnimSystem::ColorTo(color());
    case AnimType::Alpha: return AnimSystem::AlphaTo(number());
    case AnimType::WIXEL_Color: return AnimSystem::WixelColor(color());
    case AnimType::WIXEL_Alpha: return AnimSystem::WixelAlpha(number());
    case AnimType::WIXEL_AnchoredPosition: return AnimSystem::WixelMove(vec3());
    case AnimType::WIXEL_SizeDetal: return AnimSystem::WixelSizeDelta(vec2());
    case AnimType::Custom_Vector3:
        return AnimSystem::CustomMethodToVector3(Take<CallBack<Vec3>>(params, Key::CustomMethodV3), vec3());
    case AnimType::Custom_Vector2:
        return AnimSystem::CustomMethodToVector2(Take<CallBack<Vec2>>(params, Key::CustomMethodV2), vec2());
    case AnimType::Custom_Float:
        return AnimSystem::CustomMethodToFloat(Take<CallBack<float>>(params, Key::CustomMethodFloat), number());
    // `Space` travels in the tween's `to`; `ToFloat` has no effect here.
    case AnimType::Blink: return AnimSystem::Blink(TweenOf<float>(params, Key::FromFloat, Key::Space));
    case AnimType::Custom_Vector4: break;
    }
    // Reached by `Custom_Vector4` and by numbers outside the enumeration.
    throw std::runtime_error("ValueTo: a tween of this kind can't be told by parameters");
}
