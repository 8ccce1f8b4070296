#pragma once
#include "engine/object/Math.h"
#include "engine/object/Str.h"
#include <vector>

class Animator;
class Scenode;

/// Small additions to vectors, objects and animations. Angles are degrees.
namespace ExpandMethod {
// Values as records keep them, parted by "|".
inline std::string ToSaveString(Vec2 v) { return Str(v.x, '|', v.y); }
inline std::string ToSaveString(Vec3 v) { return Str(v.x, '|', v.y, '|', v.z); }
inline std::string ToSaveString(Color c) { return Str(c.r, '|', c.g, '|', c.b, '|', c.a); }
template<class T> std::string ToSaveString(const std::vector<T>& items) {
    std::string text;
    for (const T& item : items) text += Str(&item == &items.front() ? "" : "|", item);
    return text;
}

// Turns on the ground, about the upright axis: one way, the other way, and about a point.
Vec3 Vector3RotateInXZ(Vec3 dir, float angle);
inline Vec3 Vector3RotateInXZ2(Vec3 dir, float angle) { return Vector3RotateInXZ(dir, -angle); }
Vec3 PostionRotateInXZ(Vec3 pos, Vec3 center, float angle);
/// How far to turn on the ground from one direction to another, from 0 to 360. Both have length 1.
float GetRotationAngle(Vec3 dir, Vec3 aimDir);

void SetScale(Scenode& transform, Vec3 scale, bool recursion);

/// Glides into another state, unless that one plays already or is about to.
void CustomCrossFade(Animator& animator, std::string_view animName, float time);
/// How much of the present state's round has played; 1 when it leads nowhere.
float GetCrossFadeProgress(const Animator& animator);
}
