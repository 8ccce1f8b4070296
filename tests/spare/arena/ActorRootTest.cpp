#include "spare/arena/actors/ActorRoot.h"
#include <gtest/gtest.h>

namespace {
/// Somebody in use, whose facing and place tests look at.
struct Actor : ActorRoot {
    explicit Actor(uint32_t use = 1) { usingSeq = use; }
};
const VInt3 Behind{0, 0, -1000}, Left{-1000, 0, 0};

TEST(PoolObjHandleTest, MeansOneUseOfAnObject) {
    Actor actor(5);
    PoolObjHandle<ActorRoot> handle(actor);
    const auto first = handle;
    EXPECT_TRUE(handle);
    actor.usingSeq = 6;
    EXPECT_FALSE(handle);
    handle.Validate();
    EXPECT_TRUE(handle);
    EXPECT_NE(handle, first) << "one object, two uses";

    actor.usingSeq = 0;
    EXPECT_FALSE(PoolObjHandle<ActorRoot>(actor).handle()) << "nobody uses it";
}

TEST(ActorRootTest, ChildrenKeepTheirPlaceBesideWhoCarriesThem) {
    struct {
        VInt3 slot, facing, place;
    } const cases[] = {
        {{0, 500, 0}, VInt3::forward, {100, 500, 0}},   {{0, 500, 0}, Behind, {100, 500, 0}},
        {{0, 0, 1000}, VInt3::forward, {100, 0, 1000}}, {{0, 0, 1000}, Behind, {100, 0, -1000}},
        {{0, 0, 1000}, VInt3::right, {1100, 0, 0}},     {{0, 0, 1000}, Left, {-900, 0, 0}},
        {{300, 400, 0}, VInt3::forward, {600, 400, 0}}, // the way over the ground is as long as the whole offset
    };
    for (const auto& [offset, facing, place] : cases) {
        Actor parent, child, grandchild;
        parent.CreateActorRootSlot(child, {}, offset);
        child.CreateActorRootSlot(grandchild, {}, {0, 7, 0});
        parent.SetForward(facing);
        parent.SetLocation({100, 0, 0});
        EXPECT_EQ(child.location(), place) << child.location().ToString();
        EXPECT_EQ(child.forward(), facing);
        EXPECT_EQ(grandchild.location(), place + VInt3(0, 7, 0));
    }
}

TEST(ActorRootTest, WhoIsNoLongerInUseOrLetGoStaysBehind) {
    Actor parent, child, other;
    const Ref<ActorRootSlot> slot = parent.CreateActorRootSlot(child, {}, {0, 1, 0});
    parent.CreateActorRootSlot(other, {}, {0, 1, 0});
    other.usingSeq = 2;
    parent.SetLocation({5, 0, 0});
    EXPECT_EQ(other.location(), VInt3::zero);
    EXPECT_TRUE(parent.RemoveActorRootSlot(slot));
    EXPECT_FALSE(parent.RemoveActorRootSlot(slot));
    parent.SetLocation({9, 0, 0});
    EXPECT_EQ(child.location(), VInt3(5, 1, 0));
}
}
