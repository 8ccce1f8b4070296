#include "spare/motion/SimpleBillboard.h"
#include "engine/object/Scenode.h"

COMPONENT(SimpleBillboard)

void SimpleBillboard::OnStart() { m_mainCamera = Scenode::FindActive("Main Camera"); }

void SimpleBillboard::OnFrame() {
    if (!m_mainCamera) return;
    const Vec3 place = Node().Position(), camera = m_mainCamera->Position(), forward = m_mainCamera->Forward();
    // Square to the screen, not to the line of sight; what is behind the camera can only look at it.
    const float distance = Vec3::Dot(place - camera, forward);
    Node().LookAt(distance > 0 ? place - forward * distance : camera);
}
