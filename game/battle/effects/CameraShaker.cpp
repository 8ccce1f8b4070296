#include "game/battle/effects/CameraShaker.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

COMPONENT(CameraShaker)
COMPONENT(ScreenShake)

namespace {
struct State {
    std::map<std::string, Ref<CameraShaker>> dicData;
};
}

void CameraShaker::OnCreate() { CameraShakerManager::AddCameraShaker(m_tag.empty() ? Node().Name() : m_tag, *this); }

void CameraShakerManager::AddCameraShaker(const std::string& tag, CameraShaker& shaker) {
    Ref<CameraShaker>& known = Service<State>().dicData[tag];
    if (known) return Log::Error("有重复的CameraShake tag ：", tag, " ", shaker.Node().Name());
    known = shaker;
}
Ref<CameraShaker> CameraShakerManager::GetCameraShaker(const std::string& tag) {
    const Ref<CameraShaker> shaker = Service<State>().dicData[tag];
    if (!shaker) Log::Error("未找到GetCameraShake tag：", tag);
    return shaker;
}

void ScreenShake::OnFrame() {
    m_time += Clock::Delta();
    const float rest = std::exp(-6 * m_time);
    MoveTo(range * Vec2{std::sin(75 * m_time), std::cos(61 * m_time)} * rest);
}

void ScreenShake::MoveTo(Vec2 shift) {
    if (!m_shaken) return;
    m_shaken->SetLocalPosition(m_shaken->LocalPosition() + Vec3(shift - m_shift));
    m_shift = shift;
}
