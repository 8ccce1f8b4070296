/*
 * Computes a skeleton's pose and draws it. Rest sizes and fills the pose, so it must come before
 * Apply, which overwrites what a clip moves, and MixFrom, which blends from an older pose. To draw
 * or measure, bone values relative to parents become placements in the figure, and each visible
 * slot's picture is put on its bone. Drawing and measuring share that walk, so they agree on what
 * is visible.
 */
#include "engine/animation/SkeletonPose.h"
#include "engine/render/Painter.h"

void SkeletonPose::Rest(const Skeleton& skeleton) {
    bones.resize(skeleton.bones.size());
    for (size_t i = 0; i < bones.size(); ++i) bones[i] = {skeleton.bones[i].at, skeleton.bones[i].turn, {1, 1}};
    slots.resize(skeleton.slots.size());
    for (size_t i = 0; i < slots.size(); ++i) slots[i] = {skeleton.slots[i].picture, {}};
}

void SkeletonPose::Apply(const Skeleton& skeleton, const SkeletonClip& clip, float time) {
    for (const SkeletonClip::BoneLines& lines : clip.bones) {
        Bone& bone = bones[lines.bone];
        const Skeleton::Bone& rest = skeleton.bones[lines.bone];
        // Moves and turns are offsets from rest, while scale is taken as it is: a bone resting at
        // 30 degrees with a line value of 10 stands at 40.
        if (!lines.move.empty()) bone.at = rest.at + ValueAt(lines.move, time);
        if (!lines.turn.empty()) bone.turn = rest.turn + ValueAt(lines.turn, time);
        if (!lines.scale.empty()) bone.scale = ValueAt(lines.scale, time);
    }
    for (const SkeletonClip::SlotLines& lines : clip.slots) {
        if (!lines.picture.empty()) slots[lines.slot].picture = ValueAt(lines.picture, time);
        if (!lines.tint.empty()) slots[lines.slot].tint = ValueAt(lines.tint, time);
    }
}

void SkeletonPose::MixFrom(const SkeletonPose& from, float part) {
    for (size_t i = 0; i < bones.size(); ++i) {
        const Bone& old = from.bones[i];
        Bone& bone = bones[i];
        bone.at = Between(old.at, bone.at, part);
        // Turns back in the direction in which the clip turned, so that connected bones turn together; only whole turns
        // are left out.
        const float turn = old.turn - bone.turn;
        // From 350 to 10 degrees the difference 340 becomes -20, so at part 0.25 the bone stands
        // at 10 - 15 = -5. A difference of 200 stays as it is.
        bone.turn += (std::abs(turn) > 270 ? std::remainder(turn, 360.f) : turn) * (1 - part);
        // A part that becomes mirrored flips at once; shrinking to a line and back would flicker.
        if (old.scale.x * bone.scale.x > 0) bone.scale.x = Between(old.scale.x, bone.scale.x, part);
        if (old.scale.y * bone.scale.y > 0) bone.scale.y = Between(old.scale.y, bone.scale.y, part);
    }
    for (size_t i = 0; i < slots.size(); ++i) slots[i].tint = Between(from.slots[i].tint, slots[i].tint, part);
}

namespace {
/// A placement on the plane: where the axes point, and where the origin lies.
struct Plane {
    Vec2 x{1, 0}, y{0, 1}, origin;
    Vec2 operator*(Vec2 point) const { return x * point.x + y * point.y + origin; }
};

/// Where the bones stand in the figure. Valid until the next call: figures are drawn one after the other.
std::span<const Plane> PlaceBones(const Skeleton& skeleton, const SkeletonPose& pose) {
    static std::vector<Plane> places;
    places.resize(pose.bones.size());
    for (size_t i = 0; i < places.size(); ++i) {
        const SkeletonPose::Bone& bone = pose.bones[i];
        const int parent = skeleton.bones[i].parent;
        // Parents stand before their children, so this one is already placed in this call.
        const Plane above = parent < 0 ? Plane() : places[parent];
        const float sine = std::sin(Radians(bone.turn)), cosine = std::cos(Radians(bone.turn));
        // The axes carry the scale, so children inherit it. Under a parent turned by 90 degrees, x
        // is (0, 1) and a child at (10, 0) lands at (0, 10).
        places[i] = {(above.x * cosine + above.y * sine) * bone.scale.x,
                     (above.y * cosine - above.x * sine) * bone.scale.y, above * bone.at};
    }
    return places;
}

/// Calls for every picture that shows, in drawing order, with the place of its bone.
template<class Call>
void EachPicture(const Skeleton& skeleton, const SkeletonPose& pose, const Skeleton::Skin& skin, Call&& call) {
    const std::span<const Plane> places = PlaceBones(skeleton, pose);
    for (size_t i = 0; i < pose.slots.size(); ++i) {
        const SkeletonPose::Slot& slot = pose.slots[i];
        if (slot.picture < 0 || slot.tint.a <= 0) continue;
        // The skin needs an entry for each slot that shows a picture, and one there for that
        // picture's number.
        const Skeleton::Picture& picture = skin.slots[i][slot.picture];
        if (picture.sprite) call(picture, places[skeleton.slots[i].bone], slot.tint);
    }
}
}

void PaintSkeleton(Painter& painter, const Skeleton& skeleton, const SkeletonPose& pose, const SkeletonLook& look) {
    const auto paint = [&](float opacity) {
        static std::vector<Painter::Corner> corners;
        corners.clear();
        Painter::Style style{nullptr, Blend::Normal, look.grey};
        const auto flush = [&] {
            if (!corners.empty()) painter.Quads(style, corners);
            corners.clear();
        };
        // The alpha of look.tint is left out here: it goes to AsOne, which says what opacity to
        // paint with.
        const Color whole{look.tint.r, look.tint.g, look.tint.b, opacity};
        EachPicture(skeleton, pose, look.skin, [&](const Skeleton::Picture& picture, const Plane& place, Color tint) {
            // Corners gathered so far belong to the old texture and go out before it changes. Slot
            // order is kept, so textures A, A, B, A take three calls.
            if (style.texture != picture.sprite->texture.get()) flush();
            style.texture = picture.sprite->texture.get();
            for (size_t i = 0; i < 4; ++i)
                corners.push_back({look.at + place * picture.corners[i] * look.scale, picture.uv[i], tint * whole});
        });
        flush();
    };
    if (look.tint.a > 0) painter.AsOne(look.tint.a, paint);
}

Box MeasureSkeleton(const Skeleton& skeleton, const SkeletonPose& pose, const Skeleton::Skin& skin) {
    Box box;
    EachPicture(skeleton, pose, skin, [&](const Skeleton::Picture& picture, const Plane& place, Color) {
        // Slots that show nothing add no room, so the box depends on the pose and the skin.
        for (const Vec2 corner : picture.corners) box.Add({place * corner, place * corner});
    });
    return box;
}
