#include "engine/scene/Template.h"
#include "spare/arena/maths/Collider.h"
#include "tests/engine/EngineTest.h"

namespace {
class CollisionTest : public EngineTest {
protected:
    /// As a component tells it, looking ahead from a place.
    static std::shared_ptr<VCollisionShape> Shape(CollisionShapeType type, VInt3 size, VInt3 at, VInt3 size2 = {}) {
        SCollisionComponent settings;
        settings.shapeType = type;
        settings.Size = size;
        settings.Size2 = size2;
        const auto shape = settings.CreateShape();
        shape->UpdateShape(at, VInt3::forward);
        return shape;
    }
    static std::shared_ptr<VCollisionShape> Cube(VInt3 at) { return Shape(Box, VInt3::one, at); }
    static std::shared_ptr<VCollisionShape> Ball(int radius, VInt3 at) { return Shape(Sphere, {radius, 0, 0}, at); }

    using enum CollisionShapeType;
};

TEST_F(CollisionTest, SpheresTouch) {
    const auto one = Ball(500, {});
    EXPECT_TRUE(one->Intersects(Ball(500, {1000, 0, 0}).get()));
    EXPECT_FALSE(one->Intersects(Ball(500, {1001, 0, 0}).get()));
    EXPECT_TRUE(one->EdgeIntersects(Ball(500, {1000, 0, 0}).get()));
    EXPECT_TRUE(one->Intersects(Ball(100, {300, 0, 0}).get()));
    EXPECT_FALSE(one->EdgeIntersects(Ball(100, {300, 0, 0}).get())) << "one lies inside the other";
    EXPECT_FALSE(one->Intersects(nullptr));
}

TEST_F(CollisionTest, BoxesTouch) {
    const auto one = Cube({});
    EXPECT_TRUE(one->Intersects(Cube({1000, 0, 0}).get()));
    EXPECT_FALSE(one->Intersects(Cube({1001, 0, 0}).get()));
    EXPECT_FALSE(one->Intersects(Cube({1000, 1000, 1000}).get())) << "corners alone don't count";
    EXPECT_FALSE(one->EdgeIntersects(one.get()));

    // A long plank beside the cube reaches it once it is turned.
    const auto plank = Shape(Box, {4000, 200, 200}, {0, 0, 1000});
    EXPECT_FALSE(one->Intersects(plank.get()));
    plank->UpdateShape({0, 0, 1000}, VInt3::right);
    EXPECT_TRUE(one->Intersects(plank.get()));
    plank->UpdateShape({1500, 0, 1500}, {707, 0, 707});
    EXPECT_FALSE(one->Intersects(plank.get())) << "it passes the corner";
    plank->UpdateShape({1500, 0, 1500}, {707, 0, -707});
    EXPECT_TRUE(one->Intersects(plank.get())) << "it points at the corner";
}

TEST_F(CollisionTest, ABoxSweepsForward) {
    const auto box = Cube({});
    box->UpdateShape({}, VInt3::forward, 3000);
    EXPECT_EQ(box->WorldPos(), VInt3(0, 0, 1500));
    EXPECT_TRUE(box->Intersects(Ball(500, {0, 0, 4000}).get()));
    EXPECT_FALSE(box->Intersects(Ball(500, {0, 0, 4001}).get()));
    EXPECT_FALSE(Ball(500, {900, 900, 0})->Intersects(Cube({}).get())) << "beside an edge";
}

TEST_F(CollisionTest, ASectorTakesWhatIsAhead) {
    const auto quarter = Shape(CylinderSector, {2000, 1000, 90}, {});
    for (const auto& [at, isIn] : {std::pair(VInt3(0, 0, 1500), true),
                                   {{0, 0, -1500}, false},
                                   {{0, 0, 2100}, false},
                                   {{1100, 0, 1000}, true},
                                   {{1500, 0, 0}, false},
                                   {{0, 599, 1000}, true},
                                   {{0, 600, 1000}, false}}) {
        EXPECT_EQ(quarter->Intersects(Ball(100, at).get()), isIn) << at.ToString();
        EXPECT_EQ(Ball(100, at)->EdgeIntersects(quarter.get()), isIn) << at.ToString();
    }
    EXPECT_FALSE(quarter->Intersects(Cube({0, 0, 1000}).get()));

    const auto closed = Shape(CylinderSector, {2000, 1000, 0}, {});
    EXPECT_EQ(static_cast<VCollisionCylinderSector&>(*closed).Degree(), 1) << "it always opens a little";

    const auto wide = Shape(CylinderSector, {2000, 1000, 270}, {}, {90, 0, 0});
    EXPECT_TRUE(wide->Intersects(Ball(100, {1000, 0, 0}).get()));
    EXPECT_TRUE(wide->Intersects(Ball(100, {0, 0, -1000}).get()));
    EXPECT_FALSE(wide->Intersects(Ball(100, {-1000, 0, 0}).get())) << "the missing quarter";
}

TEST_F(CollisionTest, AShapeFollowsItsActor) {
    Scenode& node = Scenode::Create("actor");
    Collider& collider = node.Add<Collider>();
    collider.kind = Collider::Kind::Capsule;
    ActorRoot actor;
    actor.usingSeq = 1;
    const auto shape = VCollisionShape::InitActorCollision(actor, node);
    ASSERT_TRUE(shape);
    EXPECT_EQ(shape->WorldPos(), VInt3(0, -1000, 0));
    EXPECT_EQ(VCollisionShape::InitActorCollision(actor, node), shape);

    actor.SetLocation({0, 1000, 700});
    EXPECT_EQ(shape->WorldPos(), VInt3(0, 0, 700));
    const VCollisionShape::Aabb2D ground = shape->GetAabb2D();
    EXPECT_EQ(ground.origin, VInt2(-500, 200));
    EXPECT_EQ(ground.size, VInt2(1000, 1000));

    shape->SetPos({0, 0, 300});
    EXPECT_EQ(shape->WorldPos(), VInt3(0, 0, 700)) << "a sphere waits for the next move";
    actor.SetForward(VInt3::right);
    EXPECT_EQ(shape->WorldPos(), VInt3(300, 1000, 700));
    shape->OnEnable();
    actor.SetLocation({});
    EXPECT_EQ(shape->WorldPos(), VInt3(300, 1000, 700)) << "nobody owns it any more";
}

TEST_F(CollisionTest, ComponentsSayInEachFrameWhetherTheyMeet) {
    const auto scene = Template::Parse(R"(
kind: object
walker: { kind: object, position: [9, 0, 0], with: { Collider: { kind: Sphere, radius: 1.25 } } }
stone: { kind: object, with: { Collider: , TestFixedPointAndPhysics: { collider1: walker, collider2: stone } } })",
                                       "meeting.yaml");
    const Ref<Scenode> root = scene->Create();
    int meetings = 0;
    const int subscription = Log::Subscribe([&](const LogLine& line) { meetings += line.text == "true"; });
    Engine::Step(0.02f);
    EXPECT_EQ(meetings, 0);
    root->Get("walker").SetPosition({1, 0, 0});
    Engine::Step(0.02f);
    EXPECT_EQ(meetings, 1);
    Log::Unsubscribe(subscription);
}
}
