#include "engine/animation/ParticleSystem.h"
#include "engine/scene/Template.h"
#include "tests/engine/EngineTest.h"

namespace {
struct ParticleTest : EngineTest {
    ParticleSystem& Make(const char* settings) {
        const std::string text = Str("kind: object\nwith: { ParticleSystem: { seed: 7, ", settings, " } }");
        return *Template::Parse(text, "test.yaml")->Create().Get<ParticleSystem>();
    }
    static std::shared_ptr<Sprite> Dot() {
        auto dot = std::make_shared<Sprite>();
        dot->size = {2, 2};
        dot->shown = {0, 0, 2, 2};
        return dot;
    }
    /// The middle of everything that flies.
    static Vec2 Middle(const ParticleSystem& system) {
        const Box box = system.Bounds();
        return (box.min + box.max).XY() * 0.5f;
    }
};
}

TEST_F(ParticleTest, ComeAsOftenAsTheSettingsSay) {
    struct Case {
        const char* settings;
        std::vector<int> counts; // after each quarter of a second
    };
    for (const Case& c : {
             Case{"rate: 8, life: 0.5", {2, 4, 4, 4}},
             Case{"rate: 2, life: 9", {0, 1, 1, 2}},
             Case{"rate: 0, life: 9, loop: false, duration: 0.5, bursts: [[0, 3], [0.3, 2], [0.6, 9]]", {3, 5, 5, 5}},
             Case{"rate: 0, life: 9, duration: 0.5, bursts: [[0, 3]]", {3, 3, 6, 6}},
             Case{"rate: 4, life: 2, prewarm: true", {8, 8, 8, 8}},
             Case{"rate: 4, playbackSpeed: 2, life: 9", {2, 4, 6, 8}},
             Case{"autoplay: false", {0, 0, 0, 0}},
             Case{"rate: 1e9, life: 9", {2000, 2000, 2000, 2000}},
         }) {
        const ParticleSystem& system = Make(c.settings);
        std::vector<int> counts;
        for (size_t i = 0; i < c.counts.size(); ++i) {
            Engine::Step(0.25f);
            counts.push_back(system.Count());
        }
        EXPECT_EQ(counts, c.counts) << c.settings;
    }
}

TEST_F(ParticleTest, PlayPauseAndStopReachTheWholeSubtree) {
    ParticleSystem& system = Make("rate: 4, life: 1");
    Scenode& parent = Scenode::Create("effect");
    system.Node().SetParent(parent);
    Engine::Step(0.5f);
    ParticleSystem::PauseAll(parent);
    Engine::Step(5);
    EXPECT_EQ(system.Count(), 2);
    ParticleSystem::PlayAll(parent);
    Engine::Step(0.5f);
    EXPECT_EQ(system.Count(), 4);
    ParticleSystem::StopAll(parent);
    Engine::Step(0.5f);
    EXPECT_EQ(system.Count(), 2);
    EXPECT_TRUE(system.IsAlive());
    ParticleSystem::StopAll(parent, true);
    EXPECT_EQ(system.Count(), 0);
    EXPECT_FALSE(system.IsAlive());
    ParticleSystem::PauseAll(parent);
    ParticleSystem::PlayAll(parent);
    Engine::Step(0.5f);
    EXPECT_EQ(system.Count(), 2) << "begins anew";
}

TEST_F(ParticleTest, FlyByTheirSettingsAndTheSameForTheSameSeed) {
    for (const bool stays : {false, true}) {
        ParticleSystem& system = Make("rate: 0, life: 9, bursts: [[0, 1]], speed: 8, heading: 90");
        system.stayBehind = stays;
        system.sprite = Dot();
        Engine::Step(1);
        EXPECT_NEAR(Middle(system).y, 8, 0.01f);
        system.Node().SetPosition({100, 0});
        system.Node().SetLocalScale({2, 2, 2});
        Engine::Step(0.5f);
        EXPECT_NEAR((system.Node().ToWorld() * Middle(system)).y, stays ? 12 : 24, 0.01f);
    }
    const auto shoot = [&] {
        ParticleSystem& system = Make("rate: 50, life: [1, 2], area: [3, 4], size: [0.1, 2]");
        system.sprite = Dot();
        Engine::Step(0.5f);
        return system.Bounds();
    };
    EXPECT_EQ(shoot(), shoot());
}
