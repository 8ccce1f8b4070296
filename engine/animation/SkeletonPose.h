#pragma once
#include "engine/animation/Skeleton.h"

class Painter;

/// Where the bones of a skeleton stand and what its slots show at one moment.
struct SkeletonPose {
    struct Bone {
        Vec2 at;
        float turn;
        Vec2 scale{1, 1};
    };
    struct Slot {
        int picture;
        Color tint;
    };
    std::vector<Bone> bones; // relative to their parents
    std::vector<Slot> slots;

    void Rest(const Skeleton& skeleton);
    /// Moves all that the clip names to where it is at that time.
    void Apply(const Skeleton& skeleton, const SkeletonClip& clip, float time);
    /// Mixes with another pose of the same skeleton: 0 takes only the other pose, 1 changes nothing. Pictures are not
    /// mixed.
    void MixFrom(const SkeletonPose& from, float part);
};

/// How a posed skeleton is drawn.
struct SkeletonLook {
    const Skeleton::Skin& skin;
    Vec2 at, scale{1, 1}; // in the painting object's space
    Color tint;
    bool grey = false;
};
void PaintSkeleton(Painter& painter, const Skeleton& skeleton, const SkeletonPose& pose, const SkeletonLook& look);

/// The room that a posed skeleton fills.
Box MeasureSkeleton(const Skeleton& skeleton, const SkeletonPose& pose, const Skeleton::Skin& skin);
