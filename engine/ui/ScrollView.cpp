/*
 * Moves a content rectangle behind a viewport by drag, wheel, scrollbar and its own momentum.
 * Drags and wheel turns go to the nearest view, from this one outwards, that can scroll that way.
 * OnLateFrame lets content that nobody holds roll on or spring back, measures the speed of a drag,
 * and reports to the bars and to Moved when anything has shifted. WayBack tells the movers how far
 * the content has left its ends.
 */
#include "engine/ui/ScrollView.h"
#include "engine/object/Clock.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Mask.h"

COMPONENT(ScrollView)

namespace {
/// How far content moves when it is pulled `pull` beyond its end: always less than that, and never more than `room`.
float RubberBand(float pull, float room) {
    // A pull of 100 with room 400 gives a force of 55 and moves 400 * 55 / 455, about 48.
    const float force = std::abs(pull) * 0.55f;
    return std::copysign(room * force / (room + force), pull);
}

/// A critically damped spring: moves `distance` and `speed` on by so many seconds.
void Spring(float& distance, float& speed, float stiffness, float seconds) {
    // This is the exact solution for the time passed, not a step-by-step estimate, so a long frame
    // can't make it swing out of control. A smaller stiffness pulls back faster; the lower bound
    // prevents a division by zero.
    const float force = 2 / std::max(stiffness, 0.0001f), pull = speed + force * distance,
                left = std::exp(-force * seconds);
    distance = (distance + pull * seconds) * left;
    speed = (speed - force * pull * seconds) * left;
}

/// The shift that brings a span back to cover another.
float Cover(float from, float to, float viewFrom, float viewTo) {
    // A span from 20 to 500 leaves a gap at the start of a view from 0 to 300 and gets -20. One
    // from -400 to 250 ends too early and gets 50.
    if (from > viewFrom) return viewFrom - from;
    return to < viewTo ? viewTo - to : 0;
}

float& Along(Vec2& v, int axis) { return axis == 0 ? v.x : v.y; }
}

void ScrollView::OnCreate() {
    // Without content of its own choosing, the view takes its first child, or that child's first
    // child when the first is a mask.
    if (!m_content && Node().ChildCount() > 0) {
        const Scenode* inside = &Node().Child(0);
        if (inside->Get<Mask>() && inside->ChildCount() > 0) inside = &inside->Child(0);
        m_content = UIRect::Of(*inside);
    }
    const auto follow = [this](Ref<Scrollbar>& bar, int axis) {
        if (!bar) return;
        bar->Changed.AddFor(Ref<const Tracked>(this), [this, axis](float value) {
            Vec2 position = Position();
            // A value that the view already stands at, such as one that ShowBars has set, is
            // ignored, because SetPosition would stop a scroll that is still running.
            if (std::abs(Along(position, axis) - value) < 1e-5f) return;
            Along(position, axis) = value;
            SetPosition(position);
        });
    };
    follow(m_horizontalBar, 0);
    follow(m_verticalBar, 1);
}

void ScrollView::SetContent(Ref<UIRect> content) {
    m_content = std::move(content);
    Request();
}

UIRect& ScrollView::Viewport() const { return m_viewport ? *m_viewport : Area(); }

void ScrollView::SetDirections(bool horizontal, bool vertical) {
    m_horizontal = horizontal;
    m_vertical = vertical;
}

Rect ScrollView::ContentArea() const {
    const UIRect& viewport = Viewport();
    Box box = Box::Of(m_content->Area());
    // Carries the content's box from parent to parent into the viewport's space. It needs content
    // to be set, and throws when the climb ends without meeting the viewport.
    for (const Scenode* node = &m_content->Node(); node != &viewport.Node();) {
        box = node->ToParent() * box;
        const Ref<Scenode> parent = node->Parent();
        if (!parent)
            throw std::runtime_error(Str(m_content->Node().Name(), " does not stand in the view that scrolls it"));
        node = parent.Get();
    }
    Rect area{box.min.x, box.min.y, box.max.x - box.min.x, box.max.y - box.min.y};
    const Vec2 view = viewport.Size(), pivot = m_content->Pivot();
    // Content smaller than the view counts as if it filled it, with the spare room shared out by
    // the pivot. With a view of 300, content of 200 and pivot 0.5, the area starts 50 earlier and
    // is 300 wide, so there is nothing to scroll.
    if (const float spare = view.x - area.width; spare > 0) area.x -= spare * pivot.x, area.width = view.x;
    if (const float spare = view.y - area.height; spare > 0) area.y -= spare * pivot.y, area.height = view.y;
    return area;
}

Vec2 ScrollView::WayBack(Vec2 moved) const {
    // Open ends never call content back; otherwise the answer is the shift still needed after a
    // move by `moved`, and 0 along an axis that is switched off.
    if (m_ends == Ends::Open) return {};
    const Rect content = ContentArea(), view = Viewport().Area();
    return {m_horizontal ? Cover(content.x + moved.x, content.Right() + moved.x, view.x, view.Right()) : 0,
            m_vertical ? Cover(content.y + moved.y, content.Top() + moved.y, view.y, view.Top()) : 0};
}

Vec2 ScrollView::Position() const {
    if (!m_content) return {0, 1};
    const Rect content = ContentArea(), view = Viewport().Area();
    const Vec2 hidden = content.Size() - view.Size();
    // x is 0 at the left end and y is 1 at the top. With content 1000 high in a view of 400, 600
    // are hidden; content that starts 600 below the view's lower edge gives 1. Pulled beyond an
    // end, the values leave the range from 0 to 1. When nothing is hidden the result is the upper
    // left corner.
    return {hidden.x > 0.01f ? (view.x - content.x) / hidden.x : 0,
            hidden.y > 0.01f ? (view.y - content.y) / hidden.y : 1};
}

void ScrollView::SetPosition(Vec2 position) {
    if (!m_content) return;
    const Rect content = ContentArea(), view = Viewport().Area();
    const Vec2 hidden = content.Size() - view.Size();
    const Vec2 corner = Vec2{view.x, view.y} - hidden * position;
    const Vec2 way = corner - Vec2{content.x, content.y};
    m_content->SetAnchoredPosition(m_content->AnchoredPosition() + way);
    // A drag in progress counts from the grip position, so it must shift as well, or the next Drag
    // would take the content back.
    m_gripPosition += way;
    m_lastPosition += way; // a jump is no speed
    StopMoving();
}

void ScrollView::MoveContent(Vec2 anchoredPosition) {
    // Drag, wheel and rolling go through the mover when there is a live one; SetPosition sets the
    // content directly.
    if (m_mover && m_mover.IsLive())
        m_mover(anchoredPosition);
    else
        m_content->SetAnchoredPosition(anchoredPosition);
}

bool ScrollView::Wants(PointerAct act) const {
    return act == PointerAct::BeginDrag || act == PointerAct::Drag || act == PointerAct::EndDrag ||
           act == PointerAct::Wheel || act == PointerAct::Grip;
}

std::optional<Vec2> ScrollView::PointOf(const PointerEvent& event) const {
    // Measured on the viewport, which stays still, and not on the content, which moves with the
    // finger.
    return event.camera ? event.camera->ScreenToPlane(event.position, Viewport().Node()) : std::nullopt;
}

Ref<ScrollView> ScrollView::Around() const {
    for (Ref<Scenode> node = Node().Parent(); node; node = node->Parent())
        if (const Ref<ScrollView> view = node->Get<ScrollView>(); view && view->IsAwake()) return view;
    return nullptr;
}

bool ScrollView::CanScroll(Vec2 way) const {
    // The longer axis decides, and a tie counts as up and down.
    const bool isSideways = std::abs(way.x) > std::abs(way.y);
    if (!m_content || !(isSideways ? m_horizontal : m_vertical)) return false;
    const Vec2 hidden = ContentArea().Size() - Viewport().Size();
    return m_ends == Ends::Open || (isSideways ? hidden.x : hidden.y) > 0.01f;
}

ScrollView& ScrollView::TakerOf(Vec2 way) {
    for (Ref<ScrollView> view = this; view; view = view->Around())
        if (view->CanScroll(way)) return *view;
    // When no view around can scroll that way either, this one takes the event itself.
    return *this;
}

void ScrollView::OnPointer(const PointerEvent& event) {
    if (!m_content) return;
    switch (event.act) {
    case PointerAct::BeginDrag: TakerOf(event.position - event.pressPosition).BeginDrag(event); break;
    case PointerAct::Wheel: TakerOf(event.wheel).Turn(event.wheel); break;
    default:
        // Events still arrive at the view that was touched though an outer one may have taken the
        // drag, so the whole chain is asked. The drag flag and the finger pick out the one that
        // holds it. Grip comes before that test, as it stops running views that nobody drags.
        for (Ref<ScrollView> view = this; view; view = view->Around()) {
            if (event.act == PointerAct::Grip) view->StopMoving();
            if (!view->m_isDragged || event.pointer != view->m_finger) continue;
            if (event.act == PointerAct::Drag) view->Drag(event);
            if (event.act == PointerAct::EndDrag) view->m_isDragged = false;
        }
    }
}

void ScrollView::BeginDrag(const PointerEvent& event) {
    const std::optional<Vec2> point = PointOf(event);
    if (!point || m_isDragged) return;
    m_isDragged = true;
    m_finger = event.pointer; // others don't count until it is lifted
    // Drag measures from these two fixed values instead of adding up steps, so a finger that
    // returns to its start brings the content back with it.
    m_grip = *point;
    m_gripPosition = m_content->AnchoredPosition();
}

void ScrollView::Turn(Vec2 wheel) {
    // A wheel with a single axis scrolls the view in whichever direction that can move.
    Vec2 turn{-wheel.x, -wheel.y};
    // In a view that only scrolls up and down, a wheel of (3, 0) becomes a turn of (-3, 0) and
    // then moves y by -3.
    if (m_vertical && !m_horizontal && turn.y == 0) turn.y = turn.x;
    if (m_horizontal && !m_vertical && turn.x == 0) turn.x = -turn.y;
    Vec2 step = turn * m_wheelStep * Vec2{m_horizontal ? 1.0f : 0, m_vertical ? 1.0f : 0};
    // The wheel stops at the end without a stretch: a step of 80 with 30 left gets -50 back and
    // moves 30.
    step += WayBack(step);
    MoveContent(m_content->AnchoredPosition() + step);
}

void ScrollView::Drag(const PointerEvent& event) {
    const std::optional<Vec2> point = PointOf(event);
    if (!point) return;
    const Vec2 way = (*point - m_grip) * Vec2{m_horizontal ? 1.0f : 0, m_vertical ? 1.0f : 0};
    Vec2 position = m_gripPosition + way;
    const Vec2 back = WayBack(position - m_content->AnchoredPosition());
    // First the content is set exactly to its end, then elastic ends give part of the pull back. A
    // finger 100 beyond the end of a view of 400 gets -100 here, and the content finally stands
    // about 48 beyond.
    position += back;
    if (m_ends == Ends::Elastic) {
        const Vec2 view = Viewport().Size();
        position = position - Vec2{RubberBand(back.x, view.x), RubberBand(back.y, view.y)};
    }
    MoveContent(position);
}

void ScrollView::Roll(float seconds) {
    const Vec2 now = m_content->AnchoredPosition();
    Vec2 back = WayBack();
    // At rest there is nothing to move, and the mover isn't called.
    if (back == Vec2() && m_speed == Vec2()) return;
    Vec2 position = now;
    for (int axis : {0, 1}) {
        float& speed = Along(m_speed, axis);
        // How far the content stands beyond its end, which is the opposite of the way back.
        float distance = -Along(back, axis);
        if (distance != 0 && m_ends == Ends::Elastic) {
            const float start = distance;
            Spring(distance, speed, m_elasticity, seconds);
            // The spring only ever comes nearer to the end, so it is set down there once the rest
            // is too small to see.
            if (std::abs(distance) < 0.05f && std::abs(speed) < 1) distance = speed = 0;
            Along(position, axis) += distance - start;
        } else if (m_inertia) {
            // The factor is the share of speed left after one second, which makes the slowing
            // independent of the frame rate: with 0.25, half a second leaves half.
            speed *= std::pow(m_slowing, seconds);
            if (std::abs(speed) < 1) speed = 0;
            Along(position, axis) += speed * seconds;
        } else {
            speed = 0;
        }
    }
    if (m_ends == Ends::Hard) position += WayBack(position - now);
    if (position != now) MoveContent(position);
}

void ScrollView::OnLateFrame() {
    if (!m_content) return;
    const float seconds = Clock::UnscaledDelta();
    if (!m_isDragged) {
        Roll(seconds);
    } else if (m_inertia && seconds > 0) {
        // The run after a drag begins with the speed of its last moments.
        const Vec2 speed = (m_content->AnchoredPosition() - m_lastPosition) * (1 / seconds);
        // Newer frames weigh more the longer they last: 0.02 seconds count for a fifth, and 0.1 or
        // more replace the old speed altogether. This evens out jerks of the finger.
        const float weight = std::min(1.0f, seconds * 10);
        m_speed = m_speed * (1 - weight) + speed * weight;
    }
    m_lastPosition = m_content->AnchoredPosition();

    const Rect content = ContentArea(), view = Viewport().Area();
    // Comparing areas also catches moves and changes of size that were made elsewhere, not just by
    // scrolling.
    if (content == m_lastContent && view == m_lastView) return;
    m_lastContent = content;
    m_lastView = view;
    // ShowBars reads the two areas stored above, so they must be up to date first.
    ShowBars();
    Moved(Node(), Position());
}

void ScrollView::ShowBars() {
    const Vec2 content = m_lastContent.Size(), view = m_lastView.Size(), position = Position();
    if (m_horizontalBar) {
        // The content's area is never smaller than the view, so a view of 300 over 1200 gives a
        // bar part of 0.25.
        m_horizontalBar->SetViewPart(view.x / content.x);
        m_horizontalBar->SetValue(position.x);
    }
    if (m_verticalBar) {
        m_verticalBar->SetViewPart(view.y / content.y);
        m_verticalBar->SetValue(position.y);
    }
}

void ScrollView::Arrange() {}

void ScrollView::OnDisable() {
    // A drag still marked when the view comes back would make BeginDrag refuse the next one.
    m_isDragged = false;
    StopMoving();
}
