#include "spare/arena/actors/ActorRoot.h"
#include "spare/arena/maths/VCollisionShape.h"

void ActorRootSlot::Update(const ActorRoot& parent) {
    if (!childActorRoot) return;
    VInt3 way = translation;
    if (way.x != 0 || way.z != 0) {
        const VFactor angle = VInt3::AngleInt(parent.forward(), VInt3::forward);
        way = translation.RotateY(parent.forward().x < 0 ? VFactor::twoPi - angle : angle).NormalizeTo(distance.i);
        way.y += translation.y;
    }
    childActorRoot->SetLocation(parent.location() + way);
    childActorRoot->SetForward(parent.forward());
}

void ActorRoot::SetLocation(VInt3 location) {
    m_location = location;
    HasMoved();
}
void ActorRoot::SetForward(VInt3 forward) {
    m_forward = forward;
    HasMoved();
}
void ActorRoot::SetRotation(Quat rotation) {
    if (isRotatable) m_rotation = rotation;
}

void ActorRoot::HasMoved() {
    if (shape) shape->dirty = true;
    UpdateActorRootSlot();
}

Ref<ActorRootSlot> ActorRoot::CreateActorRootSlot(PoolObjHandle<ActorRoot> child, VInt3 parentPos, VInt3 trans) {
    return m_slotList.emplace_back(std::move(child), parentPos, trans);
}
bool ActorRoot::RemoveActorRootSlot(Ref<ActorRootSlot> slot) {
    return m_slotList.remove_if([&](const ActorRootSlot& other) { return &other == slot.Get(); }) > 0;
}
void ActorRoot::UpdateActorRootSlot() {
    for (ActorRootSlot& slot : m_slotList) slot.Update(*this);
}

void ActorRoot::RecordOriginalActorMesh() {
    OriginalActorMesh = ActorMesh;
    OriginalMeshAnim = ActorMeshAnimation;
}
