#include "engine/object/Routines.h"
#include "tests/engine/EngineTest.h"

namespace {
struct Stage : Component {
    std::string seen;

    Routine Inner(int frames) {
        seen += '(';
        for (int i = 0; i < frames; ++i) co_await NextFrame();
        seen += ')';
    }
    Routine Outer(int frames) {
        seen += 'a';
        co_await Inner(frames);
        seen += 'b';
    }
    Routine Sleep(float seconds, bool unscaled) {
        co_await Seconds(seconds, unscaled);
        seen += unscaled ? 'u' : 's';
    }
    Routine Leave() {
        co_await NextFrame();
        seen += '1';
        Node().SetActive(false);
        seen += '2';
        co_await NextFrame();
        seen += '3';
    }
    Routine LeaveInTest() {
        // Outside the awaited expression, where the compiler would destroy the caught text twice.
        const std::function<bool()> leave = [this, asked = false, text = std::string(50, 'a')]() mutable {
            if (!std::exchange(asked, true)) return false;
            Node().SetActive(false);
            seen += text[0];
            return true;
        };
        co_await Until(leave);
        seen += '!';
    }
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("lost the thread");
    }
    Routine Survive() {
        try {
            co_await Fail();
        } catch (const std::runtime_error&) {
            seen += 'c';
        }
    }
    Routine Chain(int rounds) {
        for (int i = 0; i < rounds; ++i) co_await Inner(0);
        seen = "done";
    }
    Routine Watch(RunningRoutine other) {
        co_await other;
        seen += 'w';
    }
};

class RoutineTest : public EngineTest {
protected:
    Stage& stage = Scenode::Create("stage").Add<Stage>();
};
}

TEST_F(RoutineTest, RunsItsFirstStepInsideTheCall) {
    EXPECT_TRUE(stage.StartRoutine(stage.Outer(0)).IsDone());
    EXPECT_EQ(std::exchange(stage.seen, ""), "a()b");
    stage.StartRoutine(stage.Outer(2));
    EXPECT_EQ(stage.seen, "a(");
    Engine::Step(0.01f);
    Engine::Step(0.01f);
    EXPECT_EQ(stage.seen, "a()b");
}

TEST_F(RoutineTest, SleepsByEitherClock) {
    Clock::SetScale(0.5f);
    stage.StartRoutine(stage.Sleep(1, false));
    stage.StartRoutine(stage.Sleep(1, true));
    std::string each;
    for (int i = 0; i < 4; ++i) {
        Engine::Step(0.5f);
        each += std::exchange(stage.seen, "") + '.';
    }
    EXPECT_EQ(each, ".u..s.");

    stage.StartRoutine(stage.Sleep(std::nanf(""), false));
    stage.StartRoutine(stage.Sleep(1, false));
    for (int i = 0; i < 4; ++i) Engine::Step(0.5f);
    EXPECT_EQ(stage.seen, "ss");
}

TEST_F(RoutineTest, EndsWithItsComponentEvenInItsOwnStep) {
    const RunningRoutine leaving = stage.StartRoutine(stage.Leave());
    stage.StartRoutine(stage.Sleep(0, false));
    Engine::Step(0.01f);
    Engine::Step(0.01f);
    EXPECT_EQ(stage.seen, "12");
    EXPECT_EQ(Routines::Count(), 0u);
    EXPECT_TRUE(leaving.IsDone());
    EXPECT_THROW(stage.StartRoutine(stage.Outer(0)), std::runtime_error);
}

TEST_F(RoutineTest, EndsAlsoWithAComponentThatIsStillToBeCreated) {
    struct Host : Component {
        void OnCreate() override {
            Stage& part = *Node().Child(0).Get<Stage>();
            part.StartRoutine(part.Outer(1));
            part.Node().Destroy();
        }
    };
    std::unique_ptr<Scenode> tree = Scenode::Build("tree");
    tree->Add<Host>();
    Scenode::Create("part", *tree).Add<Stage>();
    Scenode::Adopt(std::move(tree));
    EXPECT_EQ(Routines::Count(), 0u);
}

TEST_F(RoutineTest, MayBeStoppedByTheTestThatItWaitsFor) {
    stage.StartRoutine(stage.LeaveInTest());
    Engine::Step(0.01f);
    EXPECT_EQ(stage.seen, "a");
    EXPECT_EQ(Routines::Count(), 0u);
}

TEST_F(RoutineTest, FailuresReachWhoeverWaitsOrTheLog) {
    const Quiet quiet;
    stage.StartRoutine(stage.Survive());
    stage.StartRoutine(stage.Watch(stage.StartRoutine(stage.Fail())));
    Engine::Step(0.01f);
    EXPECT_EQ(stage.seen, "cw");
    ASSERT_EQ(quiet.Lines().size(), 1u);
    EXPECT_EQ(quiet.Lines()[0], "routine: lost the thread");
}

TEST_F(RoutineTest, LongChainsNeedNoDeepStack) {
    stage.StartRoutine(stage.Chain(100'000));
    EXPECT_EQ(stage.seen, "done");
}
