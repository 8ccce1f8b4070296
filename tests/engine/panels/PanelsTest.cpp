#include "engine/panels/Panels.h"
#include "engine/input/Keys.h"
#include "engine/ui/Button.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/panels/PanelScreen.h"
#include "tests/engine/ui/UITest.h"
#include <imgui_stdlib.h>

namespace {
class PanelsTest : public UITest {
protected:
    PanelsTest() {
        Panels::Show();
        Panels::Add("Tools", [this] { draw(); }, {0, 0, 0.5f, 0.5f});
        Panels::SetOpen("Tools", true);
    }
    std::function<void()> draw;
};
}

TEST_F(PanelsTest, TakeWhatIsMeantForThemAndNothingElse) {
    int pressed = 0, below = 0;
    std::string typed = "文字";
    draw = [&] {
        pressed += ImGui::Button("按钮");
        ImGui::InputText("name", &typed);
    };
    Scenode& behind = AddImage("behind", {}, {1920, 1080});
    behind.Add<Button>().Clicked.Add([&] { ++below; });
    PanelScreen::Pass();

    PanelScreen::Tap("按钮");
    EXPECT_EQ(pressed, 1);
    EXPECT_EQ(below, 0);
    Keys::Push({KeyInput::Text, "lost"});
    PanelScreen::Tap("文字");
    Keys::Push({KeyInput::Down, "End"});
    Keys::Push({KeyInput::Up, "End"});
    PanelScreen::Pass();
    Keys::Push({KeyInput::Text, " 7"});
    PanelScreen::Pass();
    EXPECT_EQ(typed, "文字 7");
    PanelScreen::TapAt({1900, 50});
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
    Panels::Drawing().Add([] {
        ImGui::Begin("own");
        throw std::runtime_error("none here either");
    });
    Engine::Step(0.016f);
    Engine::Step(0.016f);
    EXPECT_EQ(drawn, 2);
    const std::string inPanel = "Tools: no luck", inOwn = "listener: none here either";
    EXPECT_EQ(quiet.Lines(), (std::vector{inPanel, inOwn, inPanel, inOwn}));
    owner.Destroy();
    PanelScreen::Pass();
    EXPECT_EQ(drawn, 2);
    EXPECT_FALSE(Panels::IsOpen("Second"));
}
