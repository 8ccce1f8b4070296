#pragma once
#include "engine/animation/KeyLine.h"

/// One movement of a skeleton. It names only what it moves.
struct SkeletonClip {
    struct BoneLines {
        int bone;
        KeyLine<Vec2> move, scale;
        KeyLine<float> turn;
    };
    struct SlotLines {
        int slot;
        KeyLine<int> picture;
        KeyLine<Color> tint;
    };
    struct Event {
        float time;
        std::string name;
    };

    static constexpr float End = std::numeric_limits<float>::max(); // later than any event

    std::string name;
    float length = 0;
    std::vector<BoneLines> bones;
    std::vector<SlotLines> slots;
    std::vector<Event> events; // the earliest first
};
