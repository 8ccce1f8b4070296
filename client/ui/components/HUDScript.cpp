#include "client/motion/AnimSystem.h"
#include "client/ui/components/HUDParentScript.h"

namespace {
/// Removes a battle number after its time: one with the tag "Repeatedly" is destroyed together with its parent, any
/// other is hidden until it is shown again.
class HUDScript : public Component {
    SETTINGS(HUDScript, m_time)
    void OnEnable() override { m_timer = 0; }
    void OnFrame() override {
        if (m_timer < m_time) {
            m_timer += Clock::Delta();
            return;
        }
        if (Node().Tag() != "Repeatedly") return Node().SetActive(false);
        const Ref<Scenode> parent = Node().Parent();
        const Ref<HUDParentScript> around = parent ? parent->Get<HUDParentScript>() : nullptr;
        if (around) around->DestroyGameObj();
    }

    float m_time = 1.1f, m_timer = 0;
};
COMPONENT(HUDScript)
COMPONENT(HUDParentScript)

/// Lets a battle number pop up, rise and fade, anew each time that it is shown.
class RisingNumber : public Component {
    SETTINGS(RisingNumber, m_pop, m_rise, m_seconds)
    void OnCreate() override {
        m_scale = Node().LocalScale();
        m_place = Node().LocalPosition();
    }
    void OnEnable() override {
        Scenode& node = Node();
        AnimSystem::StopAnim(node);
        AnimSystem::Scale({.target = node, .from = m_scale * m_pop, .to = m_scale, .time = m_seconds / 5});
        AnimSystem::Move({.target = node, .from = m_place, .to = m_place + m_rise, .time = m_seconds});
        AnimSystem::WixelAlpha(
            {.target = node, .from = 1, .to = 0, .time = m_seconds / 3, .delay = m_seconds * 2 / 3, .isChild = true});
    }

    float m_pop = 1.4f, m_seconds = 0.8f;
    Vec3 m_rise{0, 0.55f};
    Vec3 m_scale, m_place;
};
COMPONENT(RisingNumber)
}
