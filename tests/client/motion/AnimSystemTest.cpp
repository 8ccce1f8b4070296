#include "client/motion/AnimSystem.h"
#include "engine/ui/Image.h"
#include "tests/client/ClientTest.h"

namespace {
class AnimSystemTest : public ClientTest {
protected:
    Scenode& Picture(Ref<Scenode> parent = {}) {
        Scenode& node = Scenode::Create("picture", parent);
        node.Add<UIRect>();
        node.Add<Image>().SetTint({1, 0.5f, 0, 0.8f});
        return node;
    }
    static float Alpha(const Scenode& node) { return node.Get<Image>()->Tint().a; }

    CallBack<> Mark(char mark) {
        return [this, mark] { calls += mark; };
    }
    /// What a tween of one second from 0 to 4 writes in so many quarters of a second.
    std::string Values(int frames, Tween<float> tween) {
        calls.clear();
        tween.from = 0;
        tween.to = 4;
        tween.done = Mark('!');
        const auto write = [this](float value) { calls += Str(value); };
        AnimSystem::CustomMethodToFloat(write, tween);
        while (frames-- > 0) Engine::Step(0.25f);
        AnimSystem::ClearAllAnim();
        return calls;
    }

    std::string calls;
};

/// Hides what its children show outside.
struct Mask : Component {
    bool ClipsChildren() const override { return true; }
};
}

TEST_F(AnimSystemTest, RepeatsAsAsked) {
    using enum RepeatType;
    struct Case {
        Tween<float> tween;
        std::string values;
    };
    Values(1, {}); // the service joins the frame
    for (const Case& c : {
             Case{{.time = 1}, "1234!"},
             {{.time = 1, .count = 3}, "1234!"},
             {{.time = 1, .delay = 0.5f}, "001234!"},
             {{.time = 0}, "4!"},
             {{.time = 0, .delay = 0.25f}, "04!"},
             {{.time = 0.5f, .repeat = Loop, .count = 3}, "24!24!24!"},
             {{.time = 0.5f, .repeat = Loop, .count = 0}, "24!"},
             {{.time = 0.5f, .repeat = PingPang}, "24!20!24!20!24!"},
         })
        EXPECT_EQ(Values(10, c.tween), c.values);
    Clock::SetScale(0);
    EXPECT_EQ(Values(2, {.time = 1}), "00");
    EXPECT_EQ(Values(2, {.time = UnscaledSeconds(1)}), "12");
}

TEST_F(AnimSystemTest, CurvesGoTheirWay) {
    struct Case {
        InterpType curve;
        float quarter, threeQuarters, end = 1;
    };
    using enum InterpType;
    for (const Case& c : {Case{Default, 0.25f, 0.75f},
                          {InBack, -0.064137f, 0.182590f},
                          {OutBack, 0.817410f, 1.064137f},
                          {InOutBack, -0.099682f, 1.099682f},
                          {OutInBack, 0.543849f, 0.456151f},
                          {OutQuad, 0.4375f, 0.9375f},
                          {InoutCubic, 0.0625f, 0.9375f},
                          {OutInQuart, 0.46875f, 0.53125f},
                          {InOutQuint, 0.015625f, 0.984375f},
                          {InSine, 0.076120f, 0.617317f},
                          {InExpo, 0.004524f, 0.175777f, 0.999f},
                          {OutExpo, 0.824047f, 0.995470f},
                          {InOutExpo, 0.015125f, 0.984867f},
                          {OutBounce, 0.472656f, 0.972656f},
                          {InBounce, 0.027344f, 0.527344f},
                          {OutInBounce, 0.382813f, 0.617188f}}) {
        EXPECT_NEAR(Interpolate(c.curve, 0, 1, 0.25f), c.quarter, 2e-6f) << EnumName(c.curve);
        EXPECT_NEAR(Interpolate(c.curve, 0, 1, 0.75f), c.threeQuarters, 2e-6f) << EnumName(c.curve);
        EXPECT_NEAR(Interpolate(c.curve, 0.1f, 0.1f, 0.5f), 0.1f, 1e-7f) << EnumName(c.curve);
        EXPECT_EQ(Interpolate(c.curve, 0.3f, 0.3f + c.end, 0), 0.3f) << EnumName(c.curve);
        EXPECT_EQ(Interpolate(c.curve, 0, 1, 1), c.end) << EnumName(c.curve);
    }
    EXPECT_EQ(Interpolate(static_cast<InterpType>(33), 1, 2, 0.5f), 0);
}

TEST_F(AnimSystemTest, FadesPicturesInTheirOwnColour) {
    Scenode &panel = Picture(), &icon = Picture(panel), &hidden = Picture(panel), &masked = Picture(panel);
    hidden.SetActive(false);
    masked.Add<Mask>();
    AnimSystem::WixelAlpha({.target = panel, .to = 0, .time = 1});
    EXPECT_EQ(Alpha(panel), 0.8f) << "starts from what is there";
    Engine::Step(0);
    Engine::Step(0.5f);
    EXPECT_FLOAT_EQ(Alpha(panel), 0.4f);
    EXPECT_EQ(Alpha(icon), 0.8f) << "alone unless asked";

    AnimSystem::WixelAlpha({.target = panel, .from = 0, .to = 1, .isChild = true, .done = Mark('!')});
    EXPECT_EQ(Alpha(icon), 0) << "at its start at once";
    icon.Get<Image>()->SetTint(Color());
    Picture(panel).Destroy();
    Engine::Step(0.5f);
    EXPECT_EQ(icon.Get<Image>()->Tint(), (Color{1, 0.5f, 0, 1}));
    EXPECT_EQ(Alpha(hidden), 1) << "it may be shown before the fade is over";
    EXPECT_EQ(Alpha(masked), 0.8f);
    EXPECT_EQ(calls, "!");
}

TEST_F(AnimSystemTest, MovesObjects) {
    Scenode &parent = Scenode::Create("parent"), &node = Scenode::Create("node", parent), &title = Picture();
    parent.SetLocalPosition({10, 0, 0});
    AnimSystem::Move({.target = node, .to = {4, 0}, .time = 0});
    AnimSystem::Scale({.target = node, .to = {2, 2, 2}, .time = 0});
    AnimSystem::Rotate({.target = node, .from = Vec3{0, 0, 0}, .to = {0, 0, 90}, .time = 0});
    AnimSystem::WixelMove({.target = title, .to = {0, 50}, .time = 0});
    AnimSystem::WixelSizeDelta({.target = title, .to = {30, 40}, .time = 0});
    Engine::Step(0);
    Engine::Step(0.1f);
    EXPECT_EQ(node.LocalPosition(), Vec3(4, 0));
    EXPECT_EQ(node.LocalScale(), Vec3(2, 2, 2));
    EXPECT_NEAR(node.LocalEuler().z, 90, 1e-3f);
    EXPECT_EQ(UIRect::Of(title)->AnchoredPosition(), (Vec2{0, 50}));
    EXPECT_EQ(UIRect::Of(title)->SizeDelta(), (Vec2{30, 40}));

    Scenode& goal = Scenode::Create("goal");
    AnimSystem::Move({.target = node, .from = Vec3(), .time = 1, .isLocal = false}, goal);
    goal.SetPosition({8, 0});
    Engine::Step(0.5f);
    EXPECT_EQ(node.Position(), Vec3(4, 0));
    goal.SetPosition({6, 0});
    Engine::Step(0.5f);
    EXPECT_EQ(node.Position(), Vec3(6, 0));
}

TEST_F(AnimSystemTest, FollowsCurvedWays) {
    const Quiet quiet;
    Scenode& bird = Scenode::Create("bird");
    AnimSystem::BezierMove({.target = bird, .from = Vec3(), .to = {4, 0}, .time = 1}, {.points = {{2, 4, 9}}});
    Engine::Step(0);
    Engine::Step(0.5f);
    EXPECT_EQ(bird.LocalPosition(), Vec3(2, 2)) << "a flat way stays flat";
    AnimSystem::ClearAllAnim();
    const Tween<Vec3> tween{.target = bird, .from = Vec3(), .to = {4, 0}, .time = 1};
    EXPECT_TRUE(AnimSystem::BezierMove(tween, {.radii = {1, 1}, .type = PathType::Bezier3}));
    EXPECT_FALSE(AnimSystem::BezierMove(tween, {.radii = {1}, .type = PathType::Bezier3}));
    EXPECT_FALSE(AnimSystem::BezierMove(tween, {}));
    EXPECT_EQ(quiet.Lines().size(), 2u);
}

TEST_F(AnimSystemTest, StopsAndFinishes) {
    Scenode &a = Scenode::Create("a"), &b = Scenode::Create("b");
    const auto move = [&](Scenode& node, CallBack<> done) {
        return AnimSystem::Move({.target = node, .to = {4, 0}, .repeat = RepeatType::Loop, .done = std::move(done)});
    };
    const auto again = [&] {
        calls += 'a';
        move(a, Mark('n'));
        AnimSystem::StopAnim(b, true);
    };
    move(a, again);
    move(b, Mark('b'));
    AnimSystem::StopAnim(a, true);
    EXPECT_EQ(std::exchange(calls, ""), "ab");
    AnimSystem::ClearAllAnim(true);
    EXPECT_EQ(std::exchange(calls, ""), "n") << "what the callback had started went on";

    move(a, again);
    AnimSystem::ClearAllAnim(true);
    AnimSystem::ClearAllAnim(true);
    EXPECT_EQ(std::exchange(calls, ""), "a") << "also what the callbacks start is cleared";

    const Ref<AnimData> anim = move(a, Mark('f'));
    AnimSystem::FinishAnim(anim);
    AnimSystem::FinishAnim(anim);
    AnimSystem::StopAnim(anim, true);
    EXPECT_EQ(calls, "f");
    EXPECT_EQ(a.LocalPosition(), Vec3(4, 0));
}

TEST_F(AnimSystemTest, DropsWhatHasNoTargetLeft) {
    const Quiet quiet;
    Scenode& node = Scenode::Create("brief");
    const Ref<AnimData> anim = AnimSystem::Scale({.target = node, .to = {2, 2, 2}, .done = Mark('!')});
    Engine::Step(0.1f);
    node.Destroy();
    Engine::Step(0.1f);
    EXPECT_FALSE(anim);
    EXPECT_EQ(calls, "");
    ASSERT_EQ(quiet.Lines().size(), 1u);
    EXPECT_TRUE(quiet.Lines()[0].starts_with("AnimSystem Error ! ScenodeName: brief Exception: ")) << quiet.Lines()[0];
}
