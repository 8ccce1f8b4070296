#include "client/ui/components/Covers.h"
#include "engine/render/ListPainter.h"

COMPONENT(HollowOutMask)
COMPONENT(HoleImage)
COMPONENT(Empty4Raycast)

void HollowOutMask::SetTarget(Ref<UIRect> target) {
    m_target = std::move(target);
    Touch();
}

Rect HollowOutMask::Hole() const {
    if (!m_target) return {};
    Box bounds;
    for (const Vec3& corner : m_target->WorldCorners()) {
        const Vec3 own = Node().ToLocal(corner);
        bounds.Add({own, own});
    }
    const Rect area = Area();
    const float left = std::clamp(bounds.min.x, area.x, area.Right()),
                bottom = std::clamp(bounds.min.y, area.y, area.Top());
    return {left, bottom, std::clamp(bounds.max.x, area.x, area.Right()) - left,
            std::clamp(bounds.max.y, area.y, area.Top()) - bottom};
}

void HollowOutMask::Paint(Painter& painter) {
    const Rect area = Area(), hole = Hole(); // found anew whenever anything has moved
    const Color color = PaintColor();
    std::vector<Painter::Corner> corners;
    const auto add = [&](float left, float bottom, float right, float top) {
        for (const Vec2 at : {Vec2{left, bottom}, {left, top}, {right, top}, {right, bottom}})
            corners.push_back({at, {}, color});
    };
    if (hole.width <= 0 || hole.height <= 0) {
        add(area.x, area.y, area.Right(), area.Top());
    } else {
        add(area.x, area.y, area.Right(), hole.y);
        add(area.x, hole.Top(), area.Right(), area.Top());
        add(area.x, hole.y, hole.x, hole.Top());
        add(hole.Right(), hole.y, area.Right(), hole.Top());
    }
    painter.Quads({nullptr, Blend::Normal, m_grey}, corners);
}

void HoleImage::Paint(Painter& painter) {
    if (auto* scene = dynamic_cast<ListPainter*>(&painter)) scene->ShowOutside();
    Image::Paint(painter);
}
