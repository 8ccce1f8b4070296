#pragma once
#include "engine/object/Math.h"
#include <cstdint>
#include <span>
#include <string>
#include <vector>

/// How a value is interpolated from the key before to this one.
enum class KeyWay : uint8_t { Linear, Ease, In, Out, Step };

/// A value at a time. In data it is a list: the time, the value's parts, and the way's name unless it is linear.
template<class T> struct Key {
    float time;
    T value;
    KeyWay way = KeyWay::Linear;
};

/// The keys of one value over time, the earliest first.
template<class T> using KeyLine = std::vector<Key<T>>;

/// The part of a change that is done when `part` of its time has passed. Both run from 0 to 1.
float Travelled(KeyWay way, float part);

inline float Between(float from, float to, float part) { return from + (to - from) * part; }
inline Vec2 Between(Vec2 from, Vec2 to, float part) { return from + (to - from) * part; }
inline Color Between(Color from, Color to, float part) { return Color::Mix(from, to, part); }
inline int Between(int from, int, float) { return from; } // indices of pictures can't be mixed

/// The value at a time; before the first key and after the last it stands still. The line must not be empty.
template<class T> T ValueAt(const KeyLine<T>& line, float time) {
    size_t next = 0;
    while (next < line.size() && line[next].time <= time) ++next;
    if (next == 0) return line.front().value;
    if (next == line.size()) return line.back().value;
    const Key<T>&from = line[next - 1], &to = line[next];
    return Between(from.value, to.value, Travelled(to.way, (time - from.time) / (to.time - from.time)));
}

/// The parts of a key's value, of which there must be `count`; reads its time and way.
std::span<const Value> ReadKey(const Value& from, size_t count, float& time, KeyWay& way);
void ReadValue(const Value& from, Key<float>& to);
void ReadValue(const Value& from, Key<Vec2>& to);
void ReadValue(const Value& from, Key<Color>& to);
