/*
 * Turns the settings of a scene object into the shape that the collision tests work on. One
 * component converts world units to thousandths on the way, the other holds thousandths already
 * and passes them on. What comes back is a new shape without an owner, or null for the type None.
 */
#include "spare/arena/maths/Collider.h"

COMPONENT(Collider)
COMPONENT(SCollisionComponent)

namespace {
std::shared_ptr<VCollisionShape> MakeBox(const VInt3& pos, const VInt3& size) {
    const auto box = std::make_shared<VCollisionBox>();
    box->SetSize(size);
    box->SetPos(pos);
    return box;
}
std::shared_ptr<VCollisionShape> MakeSphere(const VInt3& pos, int radius) {
    const auto sphere = std::make_shared<VCollisionSphere>();
    sphere->SetPos(pos);
    // SetPos clears the dirty mark of a sphere, so the radius follows it and sets the mark again;
    // otherwise the first query would not place the sphere.
    sphere->SetRadius(radius);
    return sphere;
}
}

std::shared_ptr<VCollisionShape> Collider::CreateShape() const {
    if (kind == Kind::Box) return MakeBox(VInt3(center), VInt3(size));
    // With a height of 2 the sphere sits 1 unit below the centre.
    const Vec3 down(0, kind == Kind::Capsule ? height / 2 : 0); // a capsule counts by its lower end
    return MakeSphere(VInt3(center - down), VInt(radius).i);
}

std::shared_ptr<VCollisionShape> SCollisionComponent::CreateShape() const {
    if (shapeType == CollisionShapeType::Box) return MakeBox(Pos, Size);
    if (shapeType == CollisionShapeType::Sphere) return MakeSphere(Pos, Size.x);
    if (shapeType == CollisionShapeType::None) return nullptr;
    const auto sector = std::make_shared<VCollisionCylinderSector>();
    sector->SetPos(Pos);
    sector->SetRadius(Size.x);
    sector->SetHeight(Size.y);
    sector->SetDegree(Size.z);
    sector->SetRotation(Size2.x);
    return sector;
}
