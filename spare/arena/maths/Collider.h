#pragma once
#include "spare/arena/maths/VCollisionShape.h"

/// The room that an object of the scene takes, in world units.
class Collider : public Component {
public:
    enum class Kind { Box, Sphere, Capsule };
    std::shared_ptr<VCollisionShape> CreateShape() const;

    Kind kind = Kind::Box;
    Vec3 center, size{1, 1, 1};      // the size of a box
    float radius = 0.5f, height = 2; // the height of a capsule

private:
    SETTINGS(Collider, kind, center, size, radius, height)
};
DESCRIBE_ENUM(Collider::Kind, Box, Sphere, Capsule)

/// Tells the shape of an actor, in thousandths.
class SCollisionComponent : public Component {
public:
    /// A sphere has its radius in `Size`; a sector has radius, height and degrees there, and its turn in `Size2`.
    std::shared_ptr<VCollisionShape> CreateShape() const;

    CollisionShapeType shapeType = CollisionShapeType::Sphere;
    VInt3 Pos, Size = VInt3::half, Size2;

private:
    SETTINGS(SCollisionComponent, shapeType, Pos, Size, Size2)
};
