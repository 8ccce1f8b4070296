#pragma once
#include "client/motion/AnimSystem.h"

/// Short ways to tween an interface element by any of its components. What `more` says beyond the other arguments
/// (delay, curve, repeats, `done`) is taken as it is.
///
///     UIAnimPlus::UIAnimAlpha(title_txt, 0, 1, 0.5f, {.done = …});
namespace UIAnimPlus {
void UIAnimAlpha(Ref<const Component> c, float now, float next, Seconds time, Tween<float> more = {});
void UIAnimMove(Ref<const Component> c, Vec3 next, Seconds time, Tween<Vec3> more = {});
/// To a size, or to so many times the present one.
void UIAnimSize(Ref<const Component> c, Vec2 size, Seconds time, Tween<Vec2> more = {});
void UIAnimSize(Ref<const Component> c, float multiple, Seconds time, Tween<Vec2> more = {});
void UIAnimScale(Ref<const Component> c, std::optional<Vec3> from, Vec3 to, Seconds time, Tween<Vec3> more = {});

/// Shakes between `from` to the right (or above) and `to` to the left (or below), so many times, and ends where it
/// began, without a callback. A pass takes a twentieth of the time sideways and a tenth upright.
void UIAnimPingPangX(Ref<const Component> c, Seconds time, int repeatCount, float from = 50, float to = 50,
                     Tween<Vec3> more = {});
void UIAnimPingPangY(Ref<const Component> c, Seconds time, int repeatCount, float from = 50, float to = 50,
                     Tween<Vec3> more = {});

/// Lets a picture pop up on the element, in place of the one before; without a name that one is hidden.
void UIAnimExpression(Ref<const Component> c, std::string_view sprName, Vec2 position, Vec2 scale);
}
