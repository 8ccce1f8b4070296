#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Camera.h"

namespace {
/// Sizes the sprite of its object so that it is as high as what the main camera sees, or as wide when that is more, and
/// puts it there.
class MapSet : public Component {
    void OnStart() override {
        const Ref<Camera> camera = Camera::Main();
        const float height = 2 * camera->OrthographicSize(), width = height * camera->Aspect();
        const Vec2 size = Node().Get<SpriteRenderer>()->Area().Size() * Node().WorldScale().XY();
        if (size.x == 0 || size.y == 0) return;
        const Vec3 eye = camera->Node().Position();
        Node().SetLocalScale(Node().LocalScale() * (height >= width ? height / size.y : width / size.x));
        Node().SetPosition({eye.x, eye.y, Node().Position().z});
    }
};
COMPONENT(MapSet)

/// Marks a map that needs nothing done.
class MapCreate : public Component {};
COMPONENT(MapCreate)
}
