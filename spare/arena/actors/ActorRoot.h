#pragma once
#include "engine/object/Scenode.h"
#include "spare/arena/actors/PooledClassObject.h"
#include "spare/arena/maths/VInt3.h"
#include <list>

class ActorRoot;
class SkeletonFigure;
class VCollisionShape;

enum class ActorTypeDef {
    Actor_Type_Hero,
    Actor_Type_Monster,
    Actor_Type_Organ,
    Actor_Type_EYE,
    Actor_Type_Bullet,
    Count,
    All,
    Invalid
};

/// A place beside an actor that turns with it, and the actor that is carried there.
struct ActorRootSlot : Tracked {
    VInt3 prePosition; // of the parent when the slot was made
    VInt3 translation; // from a parent that looks along `VInt3::forward`
    VInt distance;
    PoolObjHandle<ActorRoot> childActorRoot;

    ActorRootSlot(PoolObjHandle<ActorRoot> child, VInt3 parentPos, VInt3 trans = {})
        : prePosition(parentPos), translation(trans), distance(trans.magnitude()), childActorRoot(std::move(child)) {}
    void Update(const ActorRoot& parent);
};

/// The body of a fighter as the rules know it: where it stands, where it looks, how far it reaches.
class ActorRoot : public PooledClassObject {
public:
    std::string name;
    uint32_t ObjID = 0;
    PoolObjHandle<ActorRoot> SelfPtr;
    Ref<Scenode> scenode; // what shows it
    std::shared_ptr<VCollisionShape> shape;

    bool isMovable = true, isRotatable = true, AttackOrderReady = true;
    bool hasReachedNavEdge = false, bOneKiller = false, isRecycled = false;
    VInt3 BornPos;
    VInt groundY, pickFlyY;

    const VInt3& location() const { return m_location; }
    const VInt3& forward() const { return m_forward; }
    Quat rotation() const { return m_rotation; }
    void SetLocation(VInt3 location);
    void SetForward(VInt3 forward);
    /// Only if it is rotatable.
    void SetRotation(Quat rotation);

    /// Carries a child along from the next move on.
    Ref<ActorRootSlot> CreateActorRootSlot(PoolObjHandle<ActorRoot> child, VInt3 parentPos, VInt3 trans);
    bool RemoveActorRootSlot(Ref<ActorRootSlot> slot);
    void UpdateActorRootSlot();

    Ref<Scenode> ActorMesh, OriginalActorMesh;
    Ref<SkeletonFigure> ActorMeshAnimation, OriginalMeshAnim;
    void RecordOriginalActorMesh();
    uint8_t bInitVisibleDelay = 0;
    bool VisibleIniting() const { return bInitVisibleDelay != 0; }

    template<class T> Ref<T> GetComponent() const { return scenode ? scenode->Get<T>() : nullptr; }

private:
    void HasMoved();

    VInt3 m_location, m_forward = VInt3::forward;
    Quat m_rotation;
    std::list<ActorRootSlot> m_slotList;
};
