#include "engine/animation/Animator.h"
#include "engine/animation/AnimationListener.h"
#include "engine/animation/FrameAnimation.h"
#include "engine/animation/SkeletonFigure.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "tests/engine/EngineTest.h"

namespace {
using AnimatorTest = EngineTest;

constexpr auto Bottle = R"({ "bones": [{ "name": "root" }], "slots": [], "skins": {}, "clips": {
    "idle": { "length": 1 }, "shake": { "length": 0.5, "events": [[0.5, "ShakingEnd"]] }, "gone": { "length": 1 } } })";

class ShakeCounter : public Component, public AnimationListener {
public:
    int shakes = 0;
    void OnAnimationEvent(const std::string& event) override { shakes += event == "ShakingEnd"; }
};
COMPONENT(ShakeCounter)
}

TEST_F(AnimatorTest, TriggersAndEndsLeadFromStateToState) {
    const auto bottle = Template::Parse(R"(
kind: object
with:
  SkeletonFigure:
  ShakeCounter:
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
    EXPECT_EQ(node.Get<ShakeCounter>()->shakes, 1);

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

TEST_F(AnimatorTest, FramesFollowEachOtherWithAPauseAfterTheRound) {
    Scenode& node = Scenode::Create("eyes");
    SpriteRenderer& renderer = node.Add<SpriteRenderer>();
    std::vector<std::shared_ptr<Sprite>> frames;
    for (const char* name : {"a", "b", "c"}) {
        frames.push_back(std::make_shared<Sprite>());
        frames.back()->SetName(name);
    }
    node.Add<FrameAnimation>().SetFrames(frames, 0.25f, 0.5f);
    std::string shown = renderer.Picture()->Name();
    for (int i = 0; i < 7; ++i) {
        Engine::Step(0.25f);
        shown += renderer.Picture()->Name();
    }
    EXPECT_EQ(shown, "abcccabc");
}
