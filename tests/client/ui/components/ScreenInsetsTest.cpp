#include "client/ui/components/GetMobileType.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/scene/Template.h"
#include "tests/client/ui/CanvasTest.h"

namespace {
class ScreenInsetsTest : public CanvasTest {
protected:
    ScreenInsetsTest() : CanvasTest({{"tables/client_adaptation.csv", "-\n-\n-\n-\n1,1,,,,2.17,80,0,0,-50,-1000\n"}}) {}
};
using GetMobileTypeTest = ClientTest;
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

TEST_F(GetMobileTypeTest, ScreensKeepAwayFromTheirNotch) {
    const Quiet quiet;
    const MemoryAssets assets{{"client_adaptation.csv", "-\n-\n-\n-\n1,1,,,,2.17,80,0,0,-50,-1000\n"
                                                        "1,2,,,,0,60,2340,1080,-60,-900\n1,3,,,,0,40,800,600,1,2\n"}};
    struct Case {
        int width, height, inset, x, z;
    };
    for (const Case& c : {Case{2340, 1080, 80, -50, -1000}, {800, 600, 40, 1, 2}, {1920, 1080, 0, -45, -990}}) {
        Engine::Reset();
        Screen::SetFacts({.width = c.width, .height = c.height});
        const GetMobileType& type = GetMobileType::Instance();
        EXPECT_EQ(type.GetTargetSize(), c.inset) << c.width;
        EXPECT_EQ(type.GetOffsetX(), c.x) << c.width;
        EXPECT_EQ(type.GetOffsetZ(), c.z) << c.width;
    }
    Screen::SetFacts({});
}
