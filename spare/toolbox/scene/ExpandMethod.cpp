/*
 * Turns directions and points on the ground, measures the angle between directions, and wraps
 * scaling and cross-fades.
 */
#include "spare/toolbox/scene/ExpandMethod.h"
#include "engine/animation/Animator.h"

// A turn of 90 takes (1, 0, 0) to (0, 0, 1).
Vec3 ExpandMethod::Vector3RotateInXZ(Vec3 dir, float angle) {
    const float sine = std::sin(Radians(angle)), cosine = std::cos(Radians(angle));
    return {dir.x * cosine - dir.z * sine, dir.y, dir.x * sine + dir.z * cosine};
}

// Negates the angle, so it turns against `Vector3RotateInXZ`: 90 about the origin takes (1, 0, 0)
// to (0, 0, -1). The height stays that of `pos`.
Vec3 ExpandMethod::PostionRotateInXZ(Vec3 pos, Vec3 center, float angle) {
    const Vec3 turned = Vector3RotateInXZ(pos - center, -angle);
    return {center.x + turned.x, pos.y, center.z + turned.z};
}

float ExpandMethod::GetRotationAngle(Vec3 dir, Vec3 aimDir) {
    // Rounding may leave the product a little beyond what has an angle.
    const float angle = Degrees(std::acos(std::clamp(Vec3::Dot(dir, aimDir), -1.0f, 1.0f)));
    // Without this, equal directions would give 360 instead of 0.
    if (angle == 0 || angle == 180) return angle;
    // The cross product's sign picks the side: from (0, 0, 1) to (1, 0, 0) is 90, the way back
    // 270.
    return dir.x * aimDir.z - dir.z * aimDir.x >= 0 ? 360 - angle : angle;
}

void ExpandMethod::SetScale(Scenode& transform, Vec3 scale, bool recursion) {
    if (recursion)
        transform.EachBelow([&](Scenode& node) { node.SetLocalScale(scale); });
    else
        transform.SetLocalScale(scale);
}

void ExpandMethod::CustomCrossFade(Animator& animator, std::string_view animName, float time) {
    // Repeated calls with the same name therefore don't start the fade anew.
    if (animator.Current() != animName && animator.Next() != animName) animator.CrossFade(animName, time);
}

float ExpandMethod::GetCrossFadeProgress(const Animator& animator) {
    return animator.Next().empty() ? 1 : std::fmod(animator.Progress(), 1.0f);
}
