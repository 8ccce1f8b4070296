#pragma once
#include "engine/object/Math.h"
#include <cstdint>
#include <string>
#include <vector>

/// How a value gets from the key before to this one.
enum class KeyWay : uint8_t { Linear, Ease, In, Out, Step };

template<class T> struct Key {
    float time;
    T value;
    KeyWay way = KeyWay::Linear;
};

/// The keys of one value over time, the earliest first.
template<class T> using KeyLine = std::vector<Key<T>>;

/// How far along the way is when so much of its time has passed; both run from 0 to 1.
float Travelled(KeyWay way, float part);

inline float Between(float from, float to, float part) { return from + (to - from) * part; }
inline Vec2 Between(Vec2 from, Vec2 to, float part) { return from + (to - from) * part; }
inline Color Between(Color from, Color to, float part) { return Color::Mix(from, to, part); }
inline int Between(int from, int, float) { return from; } // pictures don't blend

/// The value at a time; before the first key and after the last it stands still. The line must not be empty.
template<class T> T ValueAt(const KeyLine<T>& line, float time) {
    size_t next = 0;
    while (next < line.size() && line[next].time <= time) ++next;
    if (next == 0) return line.front().value;
    if (next == line.size()) return line.back().value;
    const Key<T>&from = line[next - 1], &to = line[next];
    return Between(from.value, to.value, Travelled(to.way, (time - from.time) / (to.time - from.time)));
}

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
