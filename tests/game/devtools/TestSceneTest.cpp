#include "engine/input/Keys.h"
#include "engine/render/Display.h"
#include "engine/scene/Scenes.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"
#include "tests/engine/Wait.h"
#include "tests/engine/panels/PanelScreen.h"

namespace {
class TestSceneTest : public WindowTest {
protected:
    TestSceneTest() {
        UIManager::Init();
        UIManager::OpenUIWindow("TestSceneWindow");
        Wait(0.2f);
    }
    static void Press(const char* key) {
        Keys::Push({KeyInput::Down, key});
        Engine::Step(0.02f);
        Keys::Push({KeyInput::Up, key});
        Engine::Step(0.02f);
    }
    const Quiet m_quiet;
};
}

TEST_F(TestSceneTest, EachPartDoesWhatItSays) {
    Press("A");
    EXPECT_TRUE(Scenode::FindActive("Scenode"));
    Press("Space");
    EXPECT_TRUE(Scenode::FindActive("eff_hurt"));
    Press("U");
    EXPECT_TRUE(UIManager::GetUI("MianMenu"));
    EXPECT_TRUE(PanelScreen::Shows("Get IPGeolocation"));
    EXPECT_FALSE(PanelScreen::Shows("[Log]true"));
    const Ref<Scenode> scene = Scenes::Find("TestScene");
    scene->Get("walker").SetPosition(scene->Get("stone").Position());
    Wait(0.1f);
    EXPECT_TRUE(PanelScreen::Shows("[Log]true"));
    PanelScreen::Tap("Clear");
    EXPECT_EQ(m_quiet.Lines(), std::vector<std::string>());
}
