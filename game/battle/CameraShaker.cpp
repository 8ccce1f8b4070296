#include "game/battle/CameraShaker.h"
#include "engine/object/Clock.h"
#include "engine/scene/Camera.h"

COMPONENT(CameraShaker)

void CameraShaker::OnFrame() {
    m_time += Clock::Delta();
    const float rest = std::exp(-6 * m_time);
    MoveTo(range * Vec2{std::sin(75 * m_time), std::cos(61 * m_time)} * rest);
}

void CameraShaker::MoveTo(Vec2 shift) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    Scenode& eye = camera->Node();
    eye.SetLocalPosition(eye.LocalPosition() + Vec3(shift - m_shift));
    m_shift = shift;
}
