#include "engine/ui/UIRect.h"

COMPONENT(UIRect)

UIRect& UIRect::Get(const Scenode& node) {
    if (UIRect* rect = Of(node)) return *rect;
    throw std::runtime_error(node.Name() + " has no rectangle");
}

void UIRect::SetAnchors(Vec2 min, Vec2 max) {
    if (m_anchorMin == min && m_anchorMax == max) return;
    m_anchorMin = min;
    m_anchorMax = max;
    Resize();
}

void UIRect::SetPivot(Vec2 pivot) {
    if (m_pivot == pivot) return;
    m_pivot = pivot;
    Resize();
}

void UIRect::SetSizeDelta(Vec2 delta) {
    if (m_sizeDelta == delta) return;
    m_sizeDelta = delta;
    Resize();
}

void UIRect::SetAnchoredPosition3D(Vec3 position) {
    if (m_anchoredPosition == position) return;
    m_anchoredPosition = position;
    Node().TouchPlace();
}

void UIRect::SetOffsets(Vec2 min, Vec2 max) {
    SetSizeDelta(max - min);
    SetAnchoredPosition(min + (max - min) * m_pivot);
}

Rect UIRect::ParentArea() const {
    const Ref<Scenode> parent = Node().Parent();
    const UIRect* above = parent ? Of(*parent) : nullptr;
    if (!above) return {};
    const Rect area = above->Area();
    return {area.x + above->m_childShift.x, area.y + above->m_childShift.y, area.width, area.height};
}

Vec2 UIRect::Size() const {
    if (!m_sizeKnown) {
        m_sizeKnown = true;
        m_size = m_sizeDelta;
        if (m_anchorMin != m_anchorMax) m_size += ParentArea().Size() * (m_anchorMax - m_anchorMin);
    }
    return m_size;
}

void UIRect::SetSize(Vec2 size) { SetSizeDelta(size - ParentArea().Size() * (m_anchorMax - m_anchorMin)); }

void UIRect::ShiftChildren(Vec2 shift) {
    if (m_childShift == shift) return;
    m_childShift = shift;
    for (const auto& child : Node().Children()) child->TouchPlace();
}

Rect UIRect::Area() const {
    const Vec2 size = Size();
    return {-m_pivot.x * size.x, -m_pivot.y * size.y, size.x, size.y};
}

Vec2 UIRect::AnchorPoint() const {
    const Rect parent = ParentArea();
    return Vec2{parent.x, parent.y} + parent.Size() * (m_anchorMin + (m_anchorMax - m_anchorMin) * m_pivot);
}

Vec3 UIRect::LocalPosition() const { return Vec3(AnchorPoint()) + m_anchoredPosition; }
void UIRect::SetLocalPosition(Vec3 position) { SetAnchoredPosition3D(position - Vec3(AnchorPoint())); }

void UIRect::Dock(Edge edge, float inset, float depth) {
    const bool across = edge == Edge::Left || edge == Edge::Right, far = edge == Edge::Right || edge == Edge::Top;
    const auto along = [across](Vec2& v) -> float& { return across ? v.x : v.y; };
    Vec2 min = m_anchorMin, max = m_anchorMax, size = m_sizeDelta, position = AnchoredPosition(), pivot = m_pivot;
    along(min) = along(max) = far ? 1 : 0;
    along(size) = depth;
    along(position) = far ? -inset - depth * (1 - along(pivot)) : inset + depth * along(pivot);
    SetAnchors(min, max);
    SetSizeDelta(size);
    SetAnchoredPosition(position);
}

void UIRect::Fill(float inset) {
    SetAnchors({0, 0}, {1, 1});
    SetSizeDelta({-2 * inset, -2 * inset});
    SetAnchoredPosition({0, 0});
}

std::array<Vec3, 4> UIRect::WorldCorners() const {
    const Affine place = Node().ToWorld();
    const Rect area = Area();
    return {place * Vec3{area.x, area.y}, place * Vec3{area.x, area.Top()}, place * Vec3{area.Right(), area.Top()},
            place * Vec3{area.Right(), area.y}};
}

void UIRect::Resize() {
    Node().TouchPlace();
    if (!m_sizeKnown) return; // nobody has asked since the last change, so nobody needs to hear of this one
    m_sizeKnown = false;
    Node().Touch();
    for (const auto& component : Node().Components()) component->OnResize();
    if (const Ref<Scenode> parent = Node().Parent()) parent->TellOfChildren();
    // Children stand by this rectangle, and may grow with it.
    for (const auto& child : Node().Children()) {
        UIRect* below = Of(*child);
        if (below && below->m_anchorMin != below->m_anchorMax)
            below->Resize();
        else
            child->TouchPlace();
    }
}
