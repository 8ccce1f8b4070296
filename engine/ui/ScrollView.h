#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/ui/ControlEvent.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Slider.h"

/// A window onto something larger, which the player drags along. What is out of sight costs nothing, as everywhere. A
/// scroll view inside another one leaves to that one all moves in a direction in which it has nothing to scroll itself.
class ScrollView : public Layout, public PointerTarget {
public:
    /// What happens at the ends.
    enum class Ends : uint8_t { Elastic, Hard, Open };

    /// Where the view now is, as parts of its way; told once a frame, after any move of the content.
    ControlEvent<Vec2> Moved;

    /// What moves. When a template doesn't say it, it is the first child, or the first one inside that if it is a mask.
    Ref<UIRect> Content() const { return m_content; }
    void SetContent(Ref<UIRect> content);
    /// What the content is seen through: the view itself unless another is set.
    UIRect& Viewport() const;
    bool IsHorizontal() const { return m_horizontal; }
    bool IsVertical() const { return m_vertical; }
    void SetDirections(bool horizontal, bool vertical);
    void SetEnds(Ends ends) { m_ends = ends; }
    void SetInertia(bool inertia) { m_inertia = inertia; }

    /// 0 is left, and 0 is the bottom. Where everything is in view it is 0 across and 1 upright.
    Vec2 Position() const;
    /// Goes there at once, and rests. A finger that drags the content goes on from there.
    void SetPosition(Vec2 position);
    void StopMoving() { m_speed = {}; }
    bool IsDragged() const { return m_isDragged; }
    /// The content as the viewport sees it, at least as large as that.
    Rect ContentArea() const;
    /// From now on the player's moves (drags, the wheel, the run after a drag, the way back from beyond the ends) don't
    /// move the content, but call `mover` with the anchored position that it should have.
    void SetMover(Handler<Vec2> mover) { m_mover = std::move(mover); }

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;

protected:
    SETTINGS(ScrollView, Moved, m_content, m_viewport, m_horizontalBar, m_verticalBar, m_horizontal, m_vertical, m_ends,
             m_inertia, m_elasticity, m_slowing, m_wheelStep)
    void OnCreate() override;
    void OnDisable() override;
    void OnLateFrame() override;
    /// The view or what is in it has another size: for lists that show only what is in view.
    void Arrange() override;

private:
    void MoveContent(Vec2 anchoredPosition);
    /// How far the content would have to go to fill the view, when it stood elsewhere by `moved`.
    Vec2 WayBack(Vec2 moved = {}) const;
    std::optional<Vec2> PointOf(const PointerEvent& event) const;
    /// The nearest scroll view around this one.
    Ref<ScrollView> Around() const;
    /// This one, or the first around it that has something to scroll that way.
    ScrollView& TakerOf(Vec2 way);
    bool CanScroll(Vec2 way) const;
    void BeginDrag(const PointerEvent& event);
    void Turn(Vec2 wheel);
    void Drag(const PointerEvent& event);
    void Roll(float seconds);
    void ShowBars();

    Ref<UIRect> m_content, m_viewport;
    Handler<Vec2> m_mover;
    Ref<Scrollbar> m_horizontalBar, m_verticalBar;
    bool m_horizontal = false, m_vertical = true, m_inertia = true, m_isDragged = false;
    Ends m_ends = Ends::Elastic;
    float m_elasticity = 0.1f; // seconds that the content takes to come back when it was pulled too far
    float m_slowing = 0.135f;  // of its speed, what is left after a second
    float m_wheelStep = 90;
    int m_finger = 0;
    Vec2 m_speed, m_grip, m_gripPosition, m_lastPosition;
    Rect m_lastContent, m_lastView;
};
DESCRIBE_ENUM(ScrollView::Ends, Elastic, Hard, Open)
