#pragma once
#include "engine/object/Scenode.h"

/// The rectangle of an interface object. Its anchors lie on the parent's rectangle, as parts from 0 to 1; where they
/// lie apart, the object grows with the parent. The object's origin is its pivot.
class UIRect : public Placement {
public:
    enum class Edge { Left, Right, Top, Bottom };

    /// The object's rectangle, or null when it has none.
    static UIRect* Of(const Scenode& node) { return static_cast<UIRect*>(node.PlacedBy()); }
    /// The same, but throws.
    static UIRect& Get(const Scenode& node);

    Vec2 AnchorMin() const { return m_anchorMin; }
    Vec2 AnchorMax() const { return m_anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    Vec2 Pivot() const { return m_pivot; }
    void SetPivot(Vec2 pivot);
    /// How much larger the rectangle is than what its anchors span.
    Vec2 SizeDelta() const { return m_sizeDelta; }
    void SetSizeDelta(Vec2 delta);
    /// From the anchors' point to the pivot.
    Vec2 AnchoredPosition() const { return m_anchoredPosition.XY(); }
    void SetAnchoredPosition(Vec2 position) { SetAnchoredPosition3D({position, m_anchoredPosition.z}); }
    Vec3 AnchoredPosition3D() const { return m_anchoredPosition; }
    void SetAnchoredPosition3D(Vec3 position);
    /// From the lower anchors to the lower left corner, and from the upper anchors to the upper right one.
    Vec2 OffsetMin() const { return AnchoredPosition() - m_sizeDelta * m_pivot; }
    Vec2 OffsetMax() const { return AnchoredPosition() + m_sizeDelta * (Vec2{1, 1} - m_pivot); }
    void SetOffsets(Vec2 min, Vec2 max);

    Vec2 Size() const;
    /// Changes the size and leaves the anchors where they are.
    void SetSize(Vec2 size);
    /// Shows all rectangles on this one so far aside. Their own settings, and so their copies, know nothing of it.
    void ShiftChildren(Vec2 shift);
    /// Where the rectangle lies about the pivot.
    Rect Area() const;
    /// Lies along an edge of the parent, so far inside and so deep.
    void Dock(Edge edge, float inset, float depth);
    /// Fills the parent, this much inside of its edges.
    void Fill(float inset = 0);
    /// Lower left, upper left, upper right, lower right, in the world.
    std::array<Vec3, 4> WorldCorners() const;

    Vec3 LocalPosition() const override;
    void SetLocalPosition(Vec3 position) override;

private:
    SETTINGS(UIRect, m_anchorMin, m_anchorMax, m_pivot, m_sizeDelta, m_anchoredPosition)
    void OnParentChange() override { Resize(); }
    void OnSettings() override { Resize(); }
    Rect ParentArea() const;
    Vec2 AnchorPoint() const;
    void Resize();

    Vec2 m_anchorMin{0.5f, 0.5f}, m_anchorMax{0.5f, 0.5f}, m_pivot{0.5f, 0.5f}, m_sizeDelta{100, 100};
    Vec3 m_anchoredPosition;
    Vec2 m_childShift;
    mutable Vec2 m_size;
    mutable bool m_sizeKnown = false;
};
