#pragma once
#include <array>
#include <cmath>
#include <limits>
#include <optional>
#include <string_view>

class Value;

// Space: left-handed, y up, z into the screen. Angles are degrees and turn counter-clockwise on the screen about z.

/// The interface and all art measure in units of a canvas of 1920 × 1080; so many of them are one unit of the world.
constexpr float CanvasPerWorld = 108;

struct Vec2 {
    float x = 0, y = 0;
    bool operator==(const Vec2&) const = default;
    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    float Length() const { return std::hypot(x, y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
    bool operator==(const Vec3&) const = default;
    constexpr Vec2 XY() const { return {x, y}; }
    constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vec3 operator-() const { return {-x, -y, -z}; }
    constexpr Vec3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    /// Length 1, or all zeros for a vector that has no direction.
    Vec3 Normalized() const;
    static constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
    static constexpr Vec3 Cross(Vec3 a, Vec3 b) {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
};

/// Red, green, blue, opacity. Values above 1 are allowed and saturate when drawn.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    static Color Mix(Color from, Color to, float part);
    /// From "#RRGGBB" or "#RRGGBBAA"; none for anything else.
    static std::optional<Color> Parse(std::string_view text);
};

/// A turn. It is kept as written; whatever turns by it uses it normalised, and all zeros mean no turn.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    bool operator==(const Quat&) const = default;
    Quat Normalized() const;
    Quat Inverse() const;
    Quat operator*(Quat o) const;
    Vec3 operator*(Vec3 v) const;

    /// Degrees about z first, then x, then y.
    static Quat Euler(Vec3 degrees);
    Vec3 ToEuler() const;
    static Quat LookRotation(Vec3 forward, Vec3 up);
};

/// A rectangle by its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
    constexpr bool Overlaps(Rect o) const { return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top(); }
};

/// The room that something fills. Empty until something is added.
struct Box {
    static constexpr float Far = std::numeric_limits<float>::max();
    Vec3 min{Far, Far, Far}, max{-Far, -Far, -Far};
    bool operator==(const Box&) const = default;
    static constexpr Box Of(Rect r) { return {{r.x, r.y, 0}, {r.Right(), r.Top(), 0}}; }
    /// For components that can't say where they will draw.
    static constexpr Box Everywhere() { return {{-Far, -Far, -Far}, {Far, Far, Far}}; }
    constexpr bool IsEmpty() const { return min.x > max.x; }
    constexpr bool IsEverywhere() const { return min.x == -Far; }
    void Add(const Box& other);
};

/// A placement in space: where the axes point (with their scale) and where the origin lies.
struct Affine {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;
    static Affine Place(Vec3 position, Quat rotation, Vec3 scale);
    Vec3 Vector(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
    Vec3 operator*(Vec3 point) const { return Vector(point) + origin; }
    Affine operator*(const Affine& inner) const {
        return {Vector(inner.x), Vector(inner.y), Vector(inner.z), *this * inner.origin};
    }
    Box operator*(const Box& box) const;
};

/// What cameras project with; column after column.
struct Matrix {
    std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    Matrix() = default;
    explicit Matrix(const std::array<float, 16>& m) : m(m) {}
    explicit Matrix(const Affine& a);
    Matrix operator*(const Matrix& o) const;
    struct Point {
        float x, y, z, w;
    };
    Point operator*(Vec3 point) const;
    /// None of its numbers are finite when it has no inverse.
    Matrix Inverse() const;
};

constexpr float Pi = 3.14159265358979323846f;
constexpr float Radians(float degrees) { return degrees * (Pi / 180); }
constexpr float Degrees(float radians) { return radians * (180 / Pi); }

// In data, vectors are lists, colours "#RRGGBB", "#RRGGBBAA" or lists of parts from 0 to 1.
void ReadValue(const Value& from, Vec2& to);
void ReadValue(const Value& from, Vec3& to);
void ReadValue(const Value& from, Quat& to);
void ReadValue(const Value& from, Color& to);
Value MakeValue(const Vec2& from);
Value MakeValue(const Vec3& from);
Value MakeValue(const Quat& from);
Value MakeValue(const Color& from);
