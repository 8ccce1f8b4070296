#include "engine/input/Keys.h"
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
    PanelScreen::Tap("Clear");
    EXPECT_EQ(m_quiet.Lines(), std::vector<std::string>());
}

TEST_F(TestSceneTest, AWalkIsShownAgainHalfAsFast) {
    const Ref<Scenode> walker = Scenes::Find("TestScene")->Get("walker");
    PanelScreen::Tap("Run1");
    PanelScreen::Tap("Record");
    Wait(1);
    EXPECT_GT(walker->Position().x, 2);
    const Vec3 there = walker->Position();
    int ends = 0;
    const int subscription = Log::Subscribe([&](const LogLine& line) { ends += line.text == "All OK!!!"; });
    PanelScreen::Tap("Play");
    Wait(1);
    EXPECT_GT(walker->Position().x, 0.5f);
    EXPECT_LT(walker->Position().x, there.x);
    Wait(3);
    Log::Unsubscribe(subscription);
    EXPECT_EQ(ends, 1);
    const Vec3 end = walker->Position();
    Wait(0.5f);
    EXPECT_EQ(walker->Position(), end) << "it no longer walks by itself";
}
