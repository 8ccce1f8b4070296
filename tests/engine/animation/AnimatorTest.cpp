#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonFigure.h"
#include "engine/scene/Template.h"
#include "tests/engine/EngineTest.h"

namespace {
using AnimatorTest = EngineTest;

constexpr auto Bottle = R"({ "bones": [{ "name": "root" }], "slots": [], "skins": {}, "clips": {
    "idle": { "length": 1 }, "shake": { "length": 0.5, "events": [[0.5, "ShakingEnd"]] }, "gone": { "length": 1 } } })";
}

TEST_F(AnimatorTest, TriggersAndEndsLeadFromStateToState) {
    const auto bottle = Template::Parse(R"(
kind: object
with:
  SkeletonFigure:
  Animator:
    states:
      stand: { clip: idle, loop: true, on: { startShake: shake } }
      shake: { next: stand, resets: [startShake] }
      gone: {}
    on: { leave: gone }
)",
                                        "bottle.yaml");
    Scenode& node = bottle->Create();
    Animator& animator = *node.Get<Animator>();
    SkeletonFigure& figure = *node.Get<SkeletonFigure>();
    figure.SetFigure(Skeleton::Parse(Bottle, "bottle", nullptr));
    int shakes = 0;
    figure.Passed.Add([&](const std::string& event) { shakes += event == "ShakingEnd"; });
    animator.Play("stand");
    EXPECT_EQ(figure.Clip(), "idle");

    animator.SetTrigger("startShake");
    Engine::Step(0.25f);
    EXPECT_EQ(animator.Current(), "stand");
    EXPECT_EQ(animator.Next(), "shake");
    EXPECT_FLOAT_EQ(animator.Progress(), 0.25f);
    animator.SetTrigger("startShake"); // too early, and taken back when the shake ends
    Engine::Step(0.25f);
    EXPECT_EQ(animator.Current(), "shake");
    EXPECT_EQ(animator.Next(), "");
    for (int i = 0; i < 8; ++i) Engine::Step(0.125f);
    EXPECT_EQ(animator.Current(), "stand");
    EXPECT_EQ(shakes, 1);

    animator.SetTrigger("leave");
    animator.ResetTrigger("leave");
    Engine::Step(0.2f);
    EXPECT_EQ(animator.Current(), "stand");
    animator.SetTrigger("leave");
    Engine::Step(0);
    Engine::Step(0.2f);
    EXPECT_EQ(figure.Clip(), "gone");
    EXPECT_THROW(animator.Play("fly"), std::runtime_error);
}
