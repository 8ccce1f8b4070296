#include "client/ui/common/JoyStick.h"
#include "engine/object/Guard.h"
#include "engine/ui/Canvas.h"

COMPONENT(WIXELJoyStick)
COMPONENT(WIXELJoyStickBase)
COMPONENT(WIXELJoyStick_Ro)
COMPONENT(WIXELJoyStick_BgMove)
COMPONENT(WIXELJoyStick_hide)

bool JoyStick::Wants(PointerAct act) const {
    return act == PointerAct::BeginDrag || act == PointerAct::Drag || act == PointerAct::EndDrag ||
           (m_kind.comesToFinger && (act == PointerAct::Down || act == PointerAct::Up));
}

void JoyStick::OnStart() {
    if (m_kind.comesToFinger && m_rocker) m_rocker->SetActive(false);
}

Vec2 JoyStick::UnitsPerPixel() const {
    const Vec2 screen = Camera::ScreenSize(), units = Canvas::Reference;
    switch (m_kind.scale) {
    case JoyStickKind::Scale::Width: return Vec2{1, 1} * (units.x / screen.x);
    case JoyStickKind::Scale::Sides: return {units.x / screen.x, units.y / screen.y};
    default: return {1, 1};
    }
}

float JoyStick::Radius() const {
    const UIRect& rim = m_bg ? *m_bg : UIRect::Get(Node());
    return std::max((rim.SizeDelta().x - m_content->SizeDelta().x) / 2, 0.0f);
}

Vec3 JoyStick::Direction() const {
    const float radius = m_content ? Radius() : 0;
    if (radius <= 0) return {};
    const Vec2 handle = m_content->AnchoredPosition();
    return {handle.x / radius, 0, handle.y / radius};
}

void JoyStick::OnFrame() {
    if (const Vec3 direction = Direction(); m_canMove && direction != Vec3())
        Guard("joystick", [&] { onJoyStick(direction); });
}

void JoyStick::OnPointer(const PointerEvent& event) {
    if (!m_content) return;
    switch (event.act) {
    case PointerAct::Down:
        if (m_rocker && !m_rocker->IsActiveSelf()) {
            m_rocker->SetActive(true);
            m_rocker->SetLocalPosition((event.position - Camera::ScreenSize() * 0.5f) * UnitsPerPixel());
        }
        break;
    case PointerAct::Up: // touched, but not dragged
        if (m_rocker && !m_finger) m_rocker->SetActive(false);
        break;
    case PointerAct::BeginDrag:
        if (m_finger) break; // other fingers are ignored until it is lifted
        m_finger = event.pointer;
        m_canMove = true;
        if (m_center) m_center->SetActive(true);
        break;
    case PointerAct::Drag:
        if (event.pointer == m_finger) Drag(event);
        break;
    default:
        if (event.pointer == m_finger) Release();
    }
}

void JoyStick::Drag(const PointerEvent& event) {
    const float radius = Radius();
    Vec2 handle = m_content->AnchoredPosition() + event.delta * UnitsPerPixel();
    const float length = handle.Length();
    const Vec2 way = length > 0 ? handle * (1 / length) : Vec2();
    if (length > radius) {
        handle = way * radius;
        if (m_kind.followsFinger)
            Node().SetLocalPosition((event.position - Camera::ScreenSize() * 0.5f) * UnitsPerPixel() - handle);
    }
    m_content->SetAnchoredPosition3D(handle);
    // The pointer's picture looks to the upper left when it isn't turned.
    if (m_rotate) m_rotate->Node().SetLocalEuler({0, 0, Degrees(std::atan2(way.y, way.x)) - 90 + 50});
}

void JoyStick::Release() {
    m_finger.reset();
    m_canMove = false;
    m_content->SetAnchoredPosition3D({});
    if (m_kind.followsFinger) Node().SetLocalPosition(m_originalPos);
    if (m_center) m_center->SetActive(false);
    if (m_kind.comesToFinger && m_rocker) m_rocker->SetActive(false);
    if (m_kind.tellsRelease) onJoyStick({});
}

void JoyStick::ReHomePos() {
    m_canMove = false;
    m_content->SetAnchoredPosition3D({});
    onJoyStick({});
}
