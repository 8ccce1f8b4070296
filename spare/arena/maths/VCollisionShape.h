#pragma once
#include "spare/arena/actors/ActorRoot.h"

enum class CollisionShapeType { None, Box, Sphere, CylinderSector };
DESCRIBE_ENUM(CollisionShapeType, None, Box, Sphere, CylinderSector)

/// The room that something takes. Every device finds the same shapes touching.
///
/// A shape stands where its owner does, or where `UpdateShape` has put it. It moves when somebody asks.
class VCollisionShape : public std::enable_shared_from_this<VCollisionShape> {
public:
    virtual ~VCollisionShape() = default;

    /// What the object's collider tells; none without one.
    static std::shared_ptr<VCollisionShape> createFromCollider(const Scenode& node);
    /// Gives the actor its shape, unless it has one: as a `SCollisionComponent` of the object says, or else its
    /// collider.
    static std::shared_ptr<VCollisionShape> InitActorCollision(ActorRoot& actor, Ref<Scenode> gameObj);
    static std::shared_ptr<VCollisionShape> InitActorCollision(ActorRoot& actor) {
        return InitActorCollision(actor, actor.scenode);
    }

    bool dirty = true; // it no longer stands where it should
    PoolObjHandle<ActorRoot> owner;
    void Born(ActorRoot& actor);
    /// Begins anew, without an owner.
    void OnEnable();

    CollisionShapeType GetShapeType() const { return m_type; }
    bool isBox() const { return m_type == CollisionShapeType::Box; }
    virtual int AvgCollisionRadius() = 0;
    /// What it covers of the ground.
    struct Aabb2D {
        VInt2 origin, size;
    };
    Aabb2D GetAabb2D();

    /// From the owner's place, as seen by the owner.
    const VInt3& Pos() const { return m_localPos; }
    /// Only a box takes its new place by itself; others wait for the next `UpdateShape`.
    void SetPos(const VInt3& pos);
    virtual const VInt3& WorldPos();

    void ConditionalUpdateShape();
    void UpdateShape(const VInt3& location, const VInt3& forward);
    /// For a shape that sweeps forward over a move of that length. Only boxes do.
    virtual void UpdateShape(const VInt3& /*location*/, const VInt3& /*forward*/, int /*moveDelta*/) {}

    bool Intersects(VCollisionShape* shape);
    /// Whether the surfaces meet; boxes' never do.
    bool EdgeIntersects(VCollisionShape* shape);

protected:
    explicit VCollisionShape(CollisionShapeType type) : m_type(type) {}
    virtual void Turn(const VInt3& forward) = 0;
    virtual int GroundRadius() const = 0;
    virtual bool Touches(class VCollisionSphere& s) = 0;

    VInt3 m_worldPos;

private:
    const CollisionShapeType m_type;
    VInt3 m_localPos;
};

class VCollisionBox : public VCollisionShape {
public:
    VCollisionBox() : VCollisionShape(CollisionShapeType::Box) {}

    /// Whole edges.
    const VInt3& Size() const { return m_size; }
    void SetSize(const VInt3& size);
    /// Half edges.
    const VInt3& WorldExtends();
    const VInt3& AxisX() const { return m_axis[0]; }
    const VInt3& AxisY() const { return m_axis[1]; }
    const VInt3& AxisZ() const { return m_axis[2]; }
    int AvgCollisionRadius() override;

    using VCollisionShape::UpdateShape;
    void UpdateShape(const VInt3& location, const VInt3& forward, int moveDelta) override;

    VInt3 ClosestPoint(const VInt3& targetPoint) const;
    /// The corners in world units: the upper four, then those below them.
    std::array<Vec3, 8> GetPoints() const;
    bool IntersectsOBB(VCollisionBox& b);

private:
    void Turn(const VInt3& forward) override;
    bool Touches(VCollisionSphere& s) override;
    int GroundRadius() const override { return m_worldRadius; }
    void SetExtends(const VInt3& extends);
    /// How far a vector reaches along each axis.
    VInt3 Along(const VInt3& v) const;

    VInt3 m_size = VInt3::one, m_worldExtends = VInt3::half;
    int m_worldRadius = 0; // the largest half edge
    std::array<VInt3, 3> m_axis{VInt3::right, VInt3::up, VInt3::forward};
};

class VCollisionSphere : public VCollisionShape {
public:
    VCollisionSphere() : VCollisionShape(CollisionShapeType::Sphere) {}

    int Radius() const { return m_localRadius; }
    void SetRadius(int radius);
    int WorldRadius();
    int AvgCollisionRadius() override { return WorldRadius(); }

private:
    void Turn(const VInt3& /*forward*/) override { m_worldRadius = m_localRadius; }
    int GroundRadius() const override { return m_localRadius; }
    bool Touches(VCollisionSphere& s) override;

    int m_localRadius = 500, m_worldRadius = 500;
};

/// A piece of an upright cylinder, cut like a cake.
class VCollisionCylinderSector : public VCollisionShape {
public:
    VCollisionCylinderSector() : VCollisionShape(CollisionShapeType::CylinderSector) {}

    int Radius() const { return m_radius; }
    int Height() const { return m_height; }
    /// How wide it opens, and how far it is turned away from the owner's view; in degrees.
    int Degree() const { return m_degree; }
    int Rotation() const { return m_rotation; }
    void SetRadius(int radius) { Set(m_radius, radius); }
    void SetHeight(int height) { Set(m_height, std::max(height, 0)); }
    void SetDegree(int degree) { Set(m_degree, std::clamp(degree, 1, 360)); }
    void SetRotation(int rotation) { Set(m_rotation, rotation); }
    int AvgCollisionRadius() override { return m_radius; }
    /// Since the last update.
    const VInt3& WorldPos() override { return m_worldPos; }

    /// The point of a level segment that is nearest to `point`.
    static VInt3 ClosestPoint(const VInt3& point, const VInt3& lineStart, const VInt3& lineDir, int lineLen);
    /// Above 0 for a point on the left of the line, seen from above.
    static int CalcSide(const VInt3& point, const VInt3& lineStart, const VInt3& lineDir);

private:
    void Turn(const VInt3& forward) override;
    int GroundRadius() const override { return m_radius; }
    bool Touches(VCollisionSphere& s) override;
    void Set(int& setting, int value);

    int m_radius = 500, m_degree = 90, m_rotation = 0, m_height = 500;
    VInt3 m_rightDir = VInt3::forward, m_leftDir = VInt3::forward; // where the opening ends
};
