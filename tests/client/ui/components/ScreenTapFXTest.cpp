#include "tests/client/ui/CanvasTest.h"

namespace {
class ScreenTapFXTest : public CanvasTest {
protected:
    ScreenTapFXTest() : CanvasTest({{"effects/spark.yaml", "kind: object"}}) {}
};
}

TEST_F(ScreenTapFXTest, TapsReuseTheirEffects) {
    Scenode& node = Add({0, 0}, {1920, 1080});
    const ComponentClass& kind = *ComponentClass::Find("ScreenTapFX");
    std::unique_ptr<Scenode> made = Scenode::Build("taps");
    made->Add<UIRect>();
    kind.read(made->AddComponent(kind), "fxSample", "spark");
    const Scenode& taps = Scenode::Adopt(std::move(made), node);
    for (int i = 0; i < 10; ++i) Tap({static_cast<float>(i * 10), 0}); // two seconds
    EXPECT_LE(taps.ChildCount(), 6);
    EXPECT_GE(taps.ChildCount(), 5);
    EXPECT_TRUE(std::ranges::any_of(taps.Children(),
                                    [](const auto& effect) { return effect->LocalPosition() == Vec3(90, 0); }));
    Engine::Step(2);
    EXPECT_TRUE(std::ranges::none_of(taps.Children(), [](const auto& effect) { return effect->IsActiveSelf(); }));
}
