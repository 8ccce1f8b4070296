#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/scene/Template.h"
#include "tests/client/ui/CanvasTest.h"

namespace {
class ScreenInsetsTest : public CanvasTest {
protected:
    ScreenInsetsTest() : CanvasTest({{"tables/client_adaptation.csv", "-\n-\n-\n-\n1,1,,,,2.17,80,0,0,-50,-1000\n"}}) {}
};
}

TEST_F(ScreenInsetsTest, ControlsKeepAwayFromNotches) {
    const ScreenFacts before = Screen::Facts();
    Screen::SetFacts({.width = 2340, .height = 1080, .hiddenLeft = 90});
    Camera::SetScreenSize({2340, 1080});
    const auto add = [&](std::string_view kind, const char* settings) {
        Scenode& node = Add({}, {});
        UIRect::Get(node).Fill(10);
        TemplateWords::ReadComponent(node, kind, ParseYaml(settings, "test"));
        return Ref(UIRect::Get(node));
    };
    const Ref<UIRect> anchored = add("SetUIAnchor", "Isretract: true"), faded = add("FringeFade", "");
    const Quiet quiet;
    Engine::Step(0);
    EXPECT_EQ(anchored->OffsetMin(), (Vec2{90, 10}));
    EXPECT_EQ(anchored->OffsetMax(), (Vec2{-90, -10}));
    EXPECT_EQ(faded->OffsetMin(), (Vec2{10, 10})) << "only where phones say so";
    TemplateWords::ReadComponent(anchored->Node(), "SetUIAnchor", ParseYaml("Isretract: false", "test"));
    Engine::Step(0);
    EXPECT_EQ(anchored->OffsetMin(), (Vec2{10, 10}));

    const std::string platform = std::exchange(Device::Facts().platform, "IPhonePlayer");
    const Ref<UIRect> phone = add("FringeFade", "");
    Engine::Step(0);
    EXPECT_EQ(phone->OffsetMin(), (Vec2{45, 10}));
    EXPECT_EQ(phone->OffsetMax(), (Vec2{-45, -10}));
    Device::Facts().platform = platform;
    Screen::SetFacts(before);
}
