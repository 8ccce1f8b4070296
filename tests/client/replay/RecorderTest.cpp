#include "client/replay/Recorder.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Wait.h"

namespace {
class RecorderTest : public ClientTest {
protected:
    /// One unit a second.
    struct Walker : Component {
        void OnFrame() override { Node().SetPosition(Node().Position() + Vec3{Clock::Delta(), 0, 0}); }
    };
    static constexpr float Frame = 0.125f; // exact in every sum

    static void Pass(int frames) {
        for (int i = 0; i < frames; ++i) Engine::Step(Frame);
    }
    Scenode& hero = Scenode::Create("hero");
    Scenode& sword = Scenode::Create("sword", hero);
};
}

TEST_F(RecorderTest, ObjectsGoTheirWayAgain) {
    const Ref<Walker> walker = hero.Add<Walker>();
    hero.SetPosition({5, 0, 0});
    sword.SetLocalPosition({0, 1, 0});
    sword.SetLocalScale({2, 2, 2});
    Recorder::Record({hero});
    Pass(8);
    sword.SetLocalScale({4, 4, 4});
    sword.SetEuler({0, 0, 90});
    Pass(8);
    Recorder::StopRecord();
    Pass(8);
    EXPECT_FLOAT_EQ(hero.Position().x, 8);

    int ends = 0;
    Clock::SetScale(0); // it doesn't matter
    Recorder::ReplayRecord(0.5f, [&] {
        ++ends;
        EXPECT_FLOAT_EQ(hero.Position().x, 5);
    });
    EXPECT_FALSE(walker->IsEnabled());
    EXPECT_FLOAT_EQ(hero.Position().x, 5);
    Pass(8); // half a second of the recording
    EXPECT_NEAR(hero.Position().x, 5.5f, Frame);
    EXPECT_NEAR(sword.Position().x, 5.5f, Frame);
    EXPECT_FLOAT_EQ(sword.LocalScale().x, 2);
    Pass(16);
    EXPECT_FLOAT_EQ(sword.LocalScale().x, 4);
    EXPECT_NEAR(sword.Euler().z, 90, 0.01f);
    EXPECT_EQ(ends, 0);
    Pass(16);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(walker->IsEnabled());
    EXPECT_EQ(hero.Position(), (Vec3{5, 0, 0}));
    EXPECT_EQ(sword.LocalScale(), (Vec3{2, 2, 2}));
    EXPECT_NEAR(sword.Euler().z, 0, 0.01f);
}

TEST_F(RecorderTest, EveryPlaybackEndsOnce) {
    std::string ends;
    Recorder::ReplayRecord(1, [&] { ends += "none "; });
    EXPECT_EQ(ends, "none ");

    Recorder::Record({hero, Scenode::Create("monster")});
    Recorder::ReplayRecord(1, [&] { // nothing but the first sample
        ends += "short ";
        Recorder::Record({hero}); // its last playback is still busy with its end
    });
    EXPECT_EQ(ends, "none short ");
    Pass(4);
    Recorder::ReplayRecord(1, [&] { ends += "long "; });
    Pass(1);
    sword.Destroy();
    Pass(1);
    hero.Destroy();
    Pass(4);
    EXPECT_EQ(ends, "none short long ");
}
