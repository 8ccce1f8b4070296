#include "engine/object/Component.h"
#include "engine/scene/Camera.h"

namespace {
/// Sizes the painted ground below its object so that it fills screens of every shape.
class BattleMap : public Component {
    SETTINGS(BattleMap, m_size)
    void OnFrame() override {
        const Ref<Camera> camera = Camera::Main();
        if (!camera) return;
        const float height = 2 * camera->OrthographicSize(), width = height * camera->Aspect();
        const float scale = std::max({1.f, width / m_size.x, height / m_size.y});
        if (Node().LocalScale().x != scale) Node().SetLocalScale({scale, scale, 1});
    }

    Vec2 m_size{18.6f, 10.45f}; // of what is painted, less what a shaken camera needs
};
COMPONENT(BattleMap)
}
