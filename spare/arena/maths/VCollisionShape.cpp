/*
 * Creates shapes for scene objects, ties them to actors and keeps their place in the world up to
 * date. Setters store local values, and ConditionalUpdateShape later takes a dirty shape to its
 * owner, where Turn derives what depends on the kind. Without an owner the shape stays dirty where
 * it is until somebody calls UpdateShape.
 */
#include "spare/arena/maths/VCollisionShape.h"
#include "spare/arena/maths/Collider.h"

std::shared_ptr<VCollisionShape> VCollisionShape::createFromCollider(const Scenode& node) {
    const Ref<Collider> collider = node.Get<Collider>();
    return collider ? collider->CreateShape() : nullptr;
}

std::shared_ptr<VCollisionShape> VCollisionShape::InitActorCollision(ActorRoot& actor, Ref<Scenode> gameObj) {
    if (actor.shape || !gameObj) return actor.shape;
    const Ref<SCollisionComponent> settings = gameObj->Get<SCollisionComponent>();
    // A component of type None yields null and leaves the actor without a shape; the collider is
    // not tried then.
    if (const auto shape = settings ? settings->CreateShape() : createFromCollider(*gameObj)) shape->Born(actor);
    return actor.shape;
}

void VCollisionShape::Born(ActorRoot& actor) {
    // Needs a shape that a shared_ptr already holds.
    actor.shape = shared_from_this();
    owner = actor;
}
void VCollisionShape::OnEnable() {
    dirty = true;
    owner.Release();
}

VCollisionShape::Aabb2D VCollisionShape::GetAabb2D() {
    const VInt2 middle = WorldPos().xz();
    // Read after WorldPos, whose refresh also sets the radius of a box.
    const int radius = GroundRadius();
    return {middle - VInt2(radius, radius), VInt2(radius, radius) * 2};
}

void VCollisionShape::SetPos(const VInt3& pos) {
    m_localPos = pos;
    dirty = isBox();
}
const VInt3& VCollisionShape::WorldPos() {
    ConditionalUpdateShape();
    return m_worldPos;
}

void VCollisionShape::ConditionalUpdateShape() {
    if (dirty && owner) UpdateShape(owner->location(), owner->forward());
}
void VCollisionShape::UpdateShape(const VInt3& location, const VInt3& forward) {
    m_worldPos = IntMath::Transform(m_localPos, forward, location);
    Turn(forward);
    dirty = false;
}

void VCollisionBox::SetSize(const VInt3& size) {
    m_size = size;
    dirty = true;
}
const VInt3& VCollisionBox::WorldExtends() {
    ConditionalUpdateShape();
    return m_worldExtends;
}
int VCollisionBox::AvgCollisionRadius() { return (WorldExtends().x + WorldExtends().z) >> 1; }

void VCollisionBox::SetExtends(const VInt3& extends) {
    m_worldExtends = extends;
    m_worldRadius = std::max({extends.x, extends.y, extends.z});
}
void VCollisionBox::Turn(const VInt3& forward) {
    // Up stays fixed, so the axes are at right angles only while `forward` is level.
    m_axis = {VInt3::Cross(VInt3::up, forward), VInt3::up, forward};
    SetExtends(VInt3(m_size).DivBy2());
}
void VCollisionBox::UpdateShape(const VInt3& location, const VInt3& forward, int moveDelta) {
    // The centre goes half the way and the box grows by the other half: with a depth of 1000 and a
    // move of 600 it shifts by 300 and reaches 800 to each side, from -500 to 1100. This call also
    // resets the half edges from m_size, so sweeps do not add up.
    UpdateShape(location + VInt3(forward).NormalizeTo(moveDelta / 2), forward);
    SetExtends({m_worldExtends.x, m_worldExtends.y, (moveDelta + m_size.z) / 2});
}

std::array<Vec3, 8> VCollisionBox::GetPoints() const {
    constexpr Vec3 Upper[] = {{-1, 1, -1}, {1, 1, -1}, {1, 1, 1}, {-1, 1, 1}};
    const Affine box{AxisX().vec3(), AxisY().vec3(), AxisZ().vec3(), m_worldPos.vec3()};
    std::array<Vec3, 8> points;
    for (size_t i = 0; i < 4; ++i) {
        points[i] = box * (m_worldExtends.vec3() * Upper[i]);
        points[i + 4] = box * (m_worldExtends.vec3() * Upper[i] * Vec3(1, -1, 1));
    }
    return points;
}

void VCollisionSphere::SetRadius(int radius) {
    m_localRadius = radius;
    dirty = true;
}
int VCollisionSphere::WorldRadius() {
    ConditionalUpdateShape();
    return m_worldRadius;
}

void VCollisionCylinderSector::Set(int& setting, int value) {
    setting = value;
    dirty = true;
}
void VCollisionCylinderSector::Turn(const VInt3& forward) {
    const VInt3 middle = m_rotation == 0 ? forward : forward.RotateY(m_rotation);
    // Half the opening in radians, with 3.14 for pi: 90 degrees give 28260/36000, or 0.785.
    const VFactor half(int64_t{m_degree} * 314, 36000);
    m_rightDir = middle.Turned(half);
    // Rounding may change the length, and the sector's ClosestPoint counts on a direction of
    // length Precision.
    m_rightDir.Normalize();
    m_leftDir = middle.Turned(-half);
    m_leftDir.Normalize();
}
