#include "engine/panels/Panels.h"
#include "engine/ui/Button.h"
#include "engine/ui/Keys.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/ui/UITest.h"
#include <imgui.h>
#include <imgui_stdlib.h>

namespace {
class PanelsTest : public UITest {
protected:
    PanelsTest() {
        Panels::Show();
        Panels::Add("Tools", [this] { draw(); }, {0, 0, 0.5f, 0.5f});
        Panels::SetOpen("Tools", true);
    }
    static void Pass() {
        for (int i = 0; i < 3; ++i) Engine::Step(0.016f);
    }
    /// A finger that is there and gone within one frame.
    static void Tap(ImVec2 at) {
        const Vec2 place{at.x, Camera::ScreenSize().y - at.y};
        for (const PointerInput::Kind kind : {PointerInput::Down, PointerInput::Up, PointerInput::Lost})
            Pointers::Push({kind, place});
        Pass();
    }
    std::function<void()> draw;
};
}

TEST_F(PanelsTest, TakeWhatIsMeantForThemAndNothingElse) {
    int pressed = 0, below = 0;
    ImVec2 button, field;
    std::string typed;
    draw = [&] {
        pressed += ImGui::Button("按钮");
        button = ImGui::GetItemRectMin();
        ImGui::InputText("text", &typed);
        field = ImGui::GetItemRectMin();
    };
    Scenode& behind = AddImage("behind", {}, {1920, 1080});
    behind.Add<Button>().Clicked.Add([&] { ++below; });
    Pass();

    Tap({button.x + 5, button.y + 5});
    EXPECT_EQ(pressed, 1);
    EXPECT_EQ(below, 0);
    Keys::Push({KeyInput::Text, "lost"});
    Tap({field.x + 5, field.y + 5});
    Keys::Push({KeyInput::Text, "钻石 7"});
    Pass();
    EXPECT_EQ(typed, "钻石 7");
    Tap({1900, 1000});
    EXPECT_EQ(pressed, 1);
    EXPECT_EQ(below, 1);
}

TEST_F(PanelsTest, OneThatFailsOrEndsLeavesTheOthersAlone) {
    const Quiet quiet;
    draw = [] {
        ImGui::BeginChild("inner");
        throw std::runtime_error("no luck");
    };
    int drawn = 0;
    Scenode& owner = Scenode::Create("owner");
    Panels::Add("Second", {&owner, [&] { ++drawn; }});
    Panels::SetOpen("Second", true);
    Engine::Step(0.016f);
    Engine::Step(0.016f);
    EXPECT_EQ(drawn, 2);
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>(2, "Tools: no luck"));
    owner.Destroy();
    Pass();
    EXPECT_EQ(drawn, 2);
    EXPECT_FALSE(Panels::IsOpen("Second"));
}
