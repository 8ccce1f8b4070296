/*
 * Does the arithmetic behind vectors, turns, boxes and matrices, and converts them to and from
 * Value lists. Rotating a vector, inverting a turn and reading its angles all normalise the
 * quaternion first, so a Quat may have another length than 1. Matrices are stored by column: the
 * number at a row and column is m[column * 4 + row]. Vectors and quaternions too short to have a
 * direction give a fixed result instead of a division by almost zero.
 */
#include "engine/object/Math.h"
#include "engine/object/Value.h"
#include <algorithm>

Vec3 Vec3::Normalized() const {
    const float length = Length();
    // {3, 0, 4} has length 5 and becomes {0.6, 0, 0.8}. A NaN length fails the test as well and
    // gives zeros.
    return length > 1e-12f ? *this * (1 / length) : Vec3();
}

Color Color::Mix(Color from, Color to, float part) {
    return {std::lerp(from.r, to.r, part), std::lerp(from.g, to.g, part), std::lerp(from.b, to.b, part),
            std::lerp(from.a, to.a, part)};
}

std::optional<Color> Color::Parse(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return std::nullopt;
    uint32_t bits = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
    // Parsing must reach the end: "#12G456" stops at the G and is refused.
    if (error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    // Adds full opacity, so that both forms are split by the same shifts: "#F0C36A" becomes
    // F0C36AFF, and its red is 240 / 255, about 0.94.
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    const auto part = [&](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

Quat Quat::Normalized() const {
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    // Written as a negation so that a NaN length also ends here, as no turn.
    if (!(length > 1e-12f)) return {};
    return {x / length, y / length, z / length, w / length};
}

Quat Quat::Inverse() const {
    const Quat q = Normalized();
    // Flipping the axis inverts a quaternion only at length 1.
    return {-q.x, -q.y, -q.z, q.w};
}

// The product turns by the right operand first, then by the left. It isn't normalised: the lengths
// multiply.
Quat Quat::operator*(Quat o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x,
            w * o.z + x * o.y - y * o.x + z * o.w, w * o.w - x * o.x - y * o.y - z * o.z};
}

Vec3 Quat::operator*(Vec3 v) const {
    const Quat q = Normalized();
    const Vec3 axis{q.x, q.y, q.z};
    // Gives the same as q * v * inverse(q) with two cross products. For 90 degrees about z and v =
    // {1, 0, 0}, t is {0, 1.414, 0}; the sum is {1, 1, 0} + {-1, 0, 0} = {0, 1, 0}.
    const Vec3 t = Vec3::Cross(axis, v) * 2;
    return v + t * q.w + Vec3::Cross(axis, t);
}

Quat Quat::Euler(Vec3 degrees) {
    // A quaternion holds half the angle, so this both halves and converts to radians: 90 degrees
    // give Pi / 4.
    const Vec3 half = degrees * (Pi / 360);
    const Quat aboutX{std::sin(half.x), 0, 0, std::cos(half.x)}, aboutY{0, std::sin(half.y), 0, std::cos(half.y)},
        aboutZ{0, 0, std::sin(half.z), std::cos(half.z)};
    return aboutY * aboutX * aboutZ;
}

Vec3 Quat::ToEuler() const {
    const Quat q = Normalized();
    // The sine of the angle about x, for the order of turns in Euler; the two must change
    // together. Rounding can push it just past 1, where asin would give NaN.
    const float sine = std::clamp(2 * (q.w * q.x - q.y * q.z), -1.0f, 1.0f);
    Vec3 angles;
    if (std::abs(sine) > 0.99999f) { // looking straight up or down: y and z turn alike
        // The whole remaining turn goes to y: Euler({90, 30, 10}) comes back as {90, 20, 0}, which
        // is the same turn.
        angles = {std::copysign(90.0f, sine), Degrees(2 * std::atan2(q.y, q.w)), 0};
    } else {
        angles = {Degrees(std::asin(sine)),
                  Degrees(std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y))),
                  Degrees(std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z)))};
    }
    // -90 becomes 270. What is within 0.0001 of zero becomes 0, so that a rounding error below
    // zero doesn't show up as nearly 360.
    const auto positive = [](float angle) {
        return angle < -1e-4f ? angle + 360 : std::abs(angle) < 1e-4f ? 0 : angle;
    };
    return {positive(angles.x), positive(angles.y), positive(angles.z)};
}

Quat Quat::LookRotation(Vec3 forward, Vec3 up) {
    const Vec3 z = forward.Normalized();
    if (z == Vec3()) return {};
    Vec3 x = Vec3::Cross(up, z).Normalized();
    // With up along forward the cross product vanishes and another axis must serve. If both are
    // {0, 1, 0}, x becomes {0, 0, 1}.
    if (x == Vec3()) x = std::abs(z.x) < 0.9f ? Vec3::Cross({1, 0, 0}, z).Normalized() : Vec3{0, 0, 1};
    const Vec3 y = Vec3::Cross(z, x);
    // Each branch takes the root for a component that is large enough to divide by; s is four
    // times that component. For no turn the trace is 3, s is 4 and w is 1.
    const float trace = x.x + y.y + z.z;
    Quat q;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        q = {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    } else if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        q = {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    } else if (y.y > z.z) {
        const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        q = {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    } else {
        const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
        q = {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
    }
    return q.Normalized();
}

// An empty box has min above max at the far ends, so adding to it yields the other box, and adding
// it changes nothing.
void Box::Add(const Box& o) {
    min = {std::min(min.x, o.min.x), std::min(min.y, o.min.y), std::min(min.z, o.min.z)};
    max = {std::max(max.x, o.max.x), std::max(max.y, o.max.y), std::max(max.z, o.max.z)};
}

Affine Affine::Place(Vec3 position, Quat rotation, Vec3 scale) {
    if (rotation == Quat()) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    return {rotation * Vec3{scale.x, 0, 0}, rotation * Vec3{0, scale.y, 0}, rotation * Vec3{0, 0, scale.z}, position};
}

Box Affine::operator*(const Box& box) const {
    // The size of these two would overflow to infinity, so they pass unchanged.
    if (box.IsEmpty() || box.IsEverywhere()) return box;
    const Vec3 half = (box.max - box.min) * 0.5f, middle = *this * ((box.max + box.min) * 0.5f);
    // How far the farthest corner lies from the middle along one axis. A cube with half size 1,
    // turned 45 degrees about z, reaches 0.707 + 0.707 = 1.414 along x.
    const auto reach = [&](float a, float b, float c) {
        return std::abs(a) * half.x + std::abs(b) * half.y + std::abs(c) * half.z;
    };
    const Vec3 extent{reach(x.x, y.x, z.x), reach(x.y, y.y, z.y), reach(x.z, y.z, z.z)};
    return {middle - extent, middle + extent};
}

Matrix::Matrix(const Affine& a)
    : m{a.x.x, a.x.y, a.x.z, 0, a.y.x, a.y.y, a.y.z, 0, a.z.x, a.z.y, a.z.z, 0, a.origin.x, a.origin.y, a.origin.z, 1} {
}

Matrix Matrix::operator*(const Matrix& o) const {
    Matrix out;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int k = 0; k < 4; ++k) sum += m[k * 4 + row] * o.m[column * 4 + k];
            out.m[column * 4 + row] = sum;
        }
    return out;
}

// The point counts as {x, y, z, 1}, so the last column is added whole. The result isn't divided by
// w.
Matrix::Point Matrix::operator*(Vec3 p) const {
    const auto row = [&](int r) { return m[r] * p.x + m[4 + r] * p.y + m[8 + r] * p.z + m[12 + r]; };
    return {row(0), row(1), row(2), row(3)};
}

Matrix Matrix::Inverse() const {
    // Gauss and Jordan: simple, and called a few times a frame.
    double a[4][8] = {};
    // The left half holds this matrix, the right half the identity. The row steps that turn the
    // left into the identity turn the right into the inverse.
    for (int r = 0; r < 4; ++r) {
        for (int c = 0; c < 4; ++c) a[r][c] = m[c * 4 + r];
        a[r][4 + r] = 1;
    }
    for (int c = 0; c < 4; ++c) {
        int pivot = c;
        // The largest number in the column becomes the divisor. This avoids a zero on the diagonal
        // where a lower row can serve, and keeps rounding errors small.
        for (int r = c + 1; r < 4; ++r)
            if (std::abs(a[r][c]) > std::abs(a[pivot][c])) pivot = r;
        std::swap(a[c], a[pivot]);
        const double scale = 1 / a[c][c];
        for (double& value : a[c]) value *= scale;
        for (int r = 0; r < 4; ++r) {
            if (r == c) continue;
            const double factor = a[r][c];
            for (int k = 0; k < 8; ++k) a[r][k] -= factor * a[c][k];
        }
    }
    Matrix out;
    for (int r = 0; r < 4; ++r)
        for (int c = 0; c < 4; ++c) out.m[c * 4 + r] = static_cast<float>(a[r][4 + c]);
    return out;
}

namespace {
template<size_t N> std::array<float, N> Numbers(const Value& from) { return ReadAs<std::array<float, N>>(from); }
}

void ReadValue(const Value& from, Vec2& to) {
    const auto n = Numbers<2>(from);
    to = {n[0], n[1]};
}
void ReadValue(const Value& from, Vec3& to) {
    // A list of two is a point in the plane: [3, 4] reads as {3, 4, 0}.
    if (from.IsList() && from.Items().size() == 2) {
        const auto n = Numbers<2>(from);
        to = {n[0], n[1], 0};
    } else {
        const auto n = Numbers<3>(from);
        to = {n[0], n[1], n[2]};
    }
}
void ReadValue(const Value& from, Quat& to) {
    const auto n = Numbers<4>(from);
    to = {n[0], n[1], n[2], n[3]};
}
void ReadValue(const Value& from, Color& to) {
    if (const std::string* text = from.As<std::string>()) {
        const std::optional<Color> color = Color::Parse(*text);
        if (!color) from.Fail("a colour like \"#F0C36A\"");
        to = *color;
    } else {
        const auto n = Numbers<4>(from);
        to = {n[0], n[1], n[2], n[3]};
    }
}

Value MakeValue(const Vec2& v) { return Value::List{v.x, v.y}; }
Value MakeValue(const Vec3& v) { return Value::List{v.x, v.y, v.z}; }
Value MakeValue(const Quat& q) { return Value::List{q.x, q.y, q.z, q.w}; }
// Written as parts, not as "#RRGGBBAA", so values above 1 and fine steps aren't lost.
Value MakeValue(const Color& c) { return Value::List{c.r, c.g, c.b, c.a}; }
