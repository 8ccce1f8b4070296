#include "engine/ui/Slider.h"
#include "engine/scene/Camera.h"
#include "engine/ui/Image.h"

COMPONENT(Slider)
COMPONENT(Scrollbar)

namespace {
bool IsUpright(BarWay way) { return way == BarWay::Up || way == BarWay::Down; }
bool IsBackwards(BarWay way) { return way == BarWay::Left || way == BarWay::Down; }

/// Lets a child take the room from one part of the bar to another.
void Stretch(Scenode& child, BarWay way, float from, float to) {
    UIRect* rect = UIRect::Of(child);
    if (!rect) return;
    if (IsBackwards(way)) {
        std::swap(from, to);
        from = 1 - from;
        to = 1 - to;
    }
    Vec2 min = rect->AnchorMin(), max = rect->AnchorMax();
    (IsUpright(way) ? min.y : min.x) = from;
    (IsUpright(way) ? max.y : max.x) = to;
    rect->SetAnchors(min, max);
}

/// Which part of the bar's way a pointer is at.
float PartAt(const Component& bar, BarWay way, const PointerEvent& event) {
    const UIRect* rect = UIRect::Of(bar.Node());
    const std::optional<Vec2> point =
        event.camera ? event.camera->ScreenToPlane(event.position, bar.Node()) : std::nullopt;
    if (!rect || !point) return 0;
    const Rect area = rect->Area();
    const float part = IsUpright(way) ? (point->y - area.y) / area.height : (point->x - area.x) / area.width;
    return IsBackwards(way) ? 1 - part : part;
}
}

void Slider::OnCreate() {
    Control::OnCreate();
    m_value = Fit(m_value);
    Show();
}

float Slider::Fit(float value) const {
    if (!(value > m_min)) return m_min; // also for NaN
    if (m_whole) value = std::round(value);
    return std::min(value, m_max);
}

void Slider::SetValue(float value) {
    value = Fit(value);
    if (m_value == value) return;
    m_value = value;
    Show();
    Changed(Node(), value);
}

void Slider::Show() {
    if (m_fill) {
        const Ref<Image> image = m_fill->Get<Image>();
        if (image && image->Kind() == Image::Type::Filled)
            image->SetFillAmount(Part());
        else
            Stretch(*m_fill, m_way, 0, Part());
    }
    if (m_knob) Stretch(*m_knob, m_way, Part(), Part());
}

bool Slider::Wants(PointerAct act) const {
    return m_knob && IsInteractable() &&
           (act == PointerAct::BeginDrag || act == PointerAct::Drag || Control::Wants(act));
}

void Slider::OnPointer(const PointerEvent& event) {
    Control::OnPointer(event);
    if (event.act == PointerAct::Down || event.act == PointerAct::Drag)
        SetValue(m_min + PartAt(*this, m_way, event) * (m_max - m_min));
}

void Scrollbar::OnCreate() {
    Control::OnCreate();
    Show();
}

void Scrollbar::SetValue(float value) {
    value = value > 0 ? std::min(value, 1.0f) : 0;
    if (m_value == value) return;
    m_value = value;
    Show();
    Changed(Node(), value);
}

void Scrollbar::SetViewPart(float part) {
    part = part > 0 ? std::min(part, 1.0f) : 0;
    if (m_viewPart == part) return;
    m_viewPart = part;
    Show();
}

void Scrollbar::Show() {
    if (!m_thumb) return;
    m_thumb->SetActive(m_viewPart < 1);
    const float thumb = ThumbPart(), start = m_value * (1 - thumb);
    Stretch(*m_thumb, m_way, start, start + thumb);
}

bool Scrollbar::Wants(PointerAct act) const {
    return IsInteractable() && m_viewPart < 1 &&
           (act == PointerAct::BeginDrag || act == PointerAct::Drag || Control::Wants(act));
}

void Scrollbar::OnPointer(const PointerEvent& event) {
    Control::OnPointer(event);
    const float at = PartAt(*this, m_way, event), thumb = ThumbPart(), start = m_value * (1 - thumb);
    if (event.act == PointerAct::Down) // a press beside the thumb brings its middle there
        m_grip = at >= start && at <= start + thumb ? at - start : thumb / 2;
    if (event.act == PointerAct::Down || event.act == PointerAct::Drag) SetValue((at - m_grip) / (1 - thumb));
}
