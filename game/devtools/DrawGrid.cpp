#include "client/assets/ScenodeManager.h"
#include "engine/input/Keys.h"
#include "engine/render/Painter.h"

namespace {
/// A line through points of the world, seen from the front.
class LineRenderer : public Component {
public:
    void Set(std::vector<Vec3> points, float width) {
        m_points = std::move(points);
        m_width = width;
        Touch();
    }
    Box Bounds() const override { return Box::Everywhere(); }
    void Paint(Painter& painter) override {
        for (size_t i = 1; i < m_points.size(); ++i) {
            const Vec3 from = Node().ToLocal(m_points[i - 1]), to = Node().ToLocal(m_points[i]);
            const Vec2 way = (to - from).XY();
            if (way == Vec2()) continue;
            const Vec3 aside = Vec2{-way.y, way.x} * (m_width / 2 / way.Length());
            const std::array<Painter::Corner, 4> corners{
                {{from - aside, {}, {}}, {from + aside, {}, {}}, {to + aside, {}, {}}, {to - aside, {}, {}}}};
            painter.Quads({}, corners);
        }
    }

private:
    std::vector<Vec3> m_points;
    float m_width = 1;
};

/// Draws a field on the ground before its object at the key A, and lets something burst at the space key.
class DrawGrid : public Component {
    void OnFrame() override {
        if (Keys::IsPressedNow("A")) ToDrawRectangle(Node(), Node().LocalPosition(), 4, 3);
        if (Keys::IsPressedNow("Space")) CreateEff();
    }
    static void CreateEff() {
        const Ref<Scenode> effect = ScenodeManager::CreateScenode("eff_xixuegui001_attack01_baodian");
        effect->SetName("eff_hurt");
        effect->SetLocalPosition({0, 2, 0});
        effect->DestroyAfter(5);
    }
    static void ToDrawRectangle(Scenode& t, Vec3 bottomMiddle, float length, float width) {
        const Vec3 right = t.Rotation() * Vec3{width / 2, 0, 0}, forward = t.Forward() * length;
        const Vec3 start = bottomMiddle - right, end = bottomMiddle + right;
        t.GetOrAdd<LineRenderer>().Set({start, start + forward, end + forward, end, start}, 0.1f);
    }
};
COMPONENT(DrawGrid)
}
