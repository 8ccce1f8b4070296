#include "game/guide/GuideController.h"
#include "client/ui/UILayerManager.h"
#include "client/ui/UIManager.h"
#include "engine/object/Clock.h"
#include <algorithm>
#include <cmath>
#include <numbers>

COMPONENT(GuideController)

namespace {
constexpr float Rim = 26, CornerRadius = 14;
constexpr int Steps = 8; // of a rounded corner

constexpr std::array<Vec2, 4> Sides{{{1, 1}, {-1, 1}, {-1, -1}, {1, -1}}}; // of the four corners, counterclockwise

/// The outline of a rectangle with round corners. Where it touches the rectangle, it does so exactly: what is painted
/// beside it must leave no seam.
std::vector<Vec2> Outline(Vec2 center, Vec2 half, float radius) {
    std::vector<Vec2> points;
    for (const Vec2 side : Sides)
        for (int i = 0; i <= Steps; ++i) {
            const int step = side.x == side.y ? i : Steps - i;
            const float angle = static_cast<float>(step) / Steps * std::numbers::pi_v<float> / 2;
            const Vec2 inwards{step == 0 ? 0 : 1 - std::cos(angle), step == Steps ? 0 : 1 - std::sin(angle)};
            points.push_back(center + side * half - side * inwards * radius);
        }
    return points;
}

const Camera& CameraOf(const Scenode& node) {
    for (const UICameraData& camera : UIManager::Layers().Cameras())
        if (node.IsBelow(*camera.m_root)) return *camera.m_camera;
    throw std::runtime_error(Str("no camera of the interface shows ", node.Name()));
}
}

void GuideController::Guide(Ref<UIRect> target, Hole shape, float scale, float time) {
    m_target = std::move(target);
    m_shape = shape;
    m_scale = scale;
    m_time = time;
    m_passed = 0;
    Touch();
}

void GuideController::OnFrame() {
    if (m_passed >= m_time) return;
    m_passed += Clock::Delta();
    Touch();
}

Rect GuideController::PlaceOf(const UIRect& rect) const {
    const Camera &theirs = CameraOf(rect.Node()), &own = CameraOf(Node());
    Box bounds;
    for (const Vec3& corner : rect.WorldCorners()) {
        const Vec3 here{Node().ToLocal(own.ScreenToWorld(theirs.WorldToScreen(corner))).XY(), 0};
        bounds.Add({here, here});
    }
    return {bounds.min.x, bounds.min.y, bounds.max.x - bounds.min.x, bounds.max.y - bounds.min.y};
}

Vec2 GuideController::OnScreen(Vec2 point) const {
    return CameraOf(Node()).WorldToScreen(Node().ToWorld() * Vec3{point, 0}).XY();
}

void GuideController::Paint(Painter& painter) {
    const Rect area = Area(), target = Target();
    const Color dark = PaintColor(), clear{dark.r, dark.g, dark.b, 0};
    if (!m_target) return painter.Fill(area, dark);

    const float part = m_passed < m_time ? m_passed / m_time : 1;
    Vec2 half = target.Size() * 0.5f * std::lerp(m_scale, 1.0f, part);
    float radius = std::min({CornerRadius, half.x, half.y});
    if (m_shape == Hole::Circle) half = {radius = half.Length(), radius};
    const Vec2 center = target.Center(), outside = half + Vec2{Rim, Rim};
    const std::vector<Vec2> inner = Outline(center, half, radius), outer = Outline(center, outside, radius + Rim);

    std::vector<Painter::Corner> corners;
    const auto add = [&](Vec2 a, Vec2 b, Vec2 c, Vec2 d, Color ab, Color cd) {
        corners.insert(corners.end(), {{{a, 0}, {}, ab}, {{b, 0}, {}, ab}, {{c, 0}, {}, cd}, {{d, 0}, {}, cd}});
    };
    for (size_t i = 0; i < inner.size(); ++i) {
        const size_t next = (i + 1) % inner.size();
        add(inner[i], inner[next], outer[next], outer[i], clear, dark);
        if (next % (Steps + 1) == 0) continue; // a straight side
        add(center + Sides[i / (Steps + 1)] * outside, outer[i], outer[next], outer[next], dark, dark);
    }
    const float left = std::clamp(center.x - outside.x, area.x, area.Right()),
                right = std::clamp(center.x + outside.x, area.x, area.Right()),
                bottom = std::clamp(center.y - outside.y, area.y, area.Top()),
                top = std::clamp(center.y + outside.y, area.y, area.Top());
    const auto fill = [&](float x, float y, float toX, float toY) {
        add({x, y}, {x, toY}, {toX, toY}, {toX, y}, dark, dark);
    };
    fill(area.x, area.y, area.Right(), bottom);
    fill(area.x, top, area.Right(), area.Top());
    fill(area.x, bottom, left, top);
    fill(right, bottom, area.Right(), top);
    painter.Quads({}, corners);
}
