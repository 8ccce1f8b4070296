/*
 * Builds one shape for each of two colliders at the start, then moves both to their nodes in every
 * frame and logs whether they meet. Settings changed later do not reach the shapes.
 */
#include "engine/object/Log.h"
#include "spare/arena/maths/Collider.h"

namespace {
/// Says in each frame whether two colliders meet: "true" for their rooms, "true22" for their surfaces.
class TestFixedPointAndPhysics : public Component {
    SETTINGS(TestFixedPointAndPhysics, collider1, collider2)

    void OnStart() override {
        vCollider1 = VCollisionShape::createFromCollider(collider1->Node());
        vCollider2 = VCollisionShape::createFromCollider(collider2->Node());
    }
    void OnFrame() override {
        // These shapes have no owner, so Intersects cannot place them by itself; both have to be
        // updated before the tests.
        Update(*vCollider1, collider1->Node());
        Update(*vCollider2, collider2->Node());
        if (vCollider1->Intersects(vCollider2.get())) Log::Info("true");
        if (vCollider1->EdgeIntersects(vCollider2.get())) Log::Info("true22");
    }
    static void Update(VCollisionShape& shape, const Scenode& node) {
        shape.UpdateShape(VInt3(node.Position()), VInt3(node.Forward()));
    }

    Ref<Collider> collider1, collider2;
    std::shared_ptr<VCollisionShape> vCollider1, vCollider2;
};
COMPONENT(TestFixedPointAndPhysics)
}
