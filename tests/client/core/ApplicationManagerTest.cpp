#include "client/core/GetMobileType.h"
#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/MemoryAssets.h"

namespace {
class Manager : public Singleton<Manager> {
public:
    int starts = 0;

private:
    void OnInit() override { Instance().starts++; }
};
class Stage : public StagelSingleton<Stage> {};

using ApplicationManagerTest = ClientTest;
}

TEST_F(ApplicationManagerTest, StoredModeGoesBeforeTheBuildsOwn) {
    const Quiet quiet;
    Preferences::SetText("AppMode", "QA");
    ApplicationManager::Start(ApplicationSettings{.m_AppMode = AppMode::Release});
    EXPECT_EQ(ApplicationManager::Mode(), AppMode::QA);
    Engine::Reset();
    Preferences::SetText("AppMode", "qa");
    ApplicationManager::Start(ApplicationSettings{.m_AppMode = AppMode::Developing});
    EXPECT_EQ(ApplicationManager::Mode(), AppMode::Developing);
    EXPECT_EQ(std::ranges::count(quiet.Lines(), "the stored preference AppMode is no build mode: qa"), 1);
}

TEST_F(ApplicationManagerTest, PassesTheEnginesCallsOn) {
    const Quiet quiet;
    std::string calls;
    ApplicationManager::s_OnApplicationModuleInitEnd.Add([&] {
        calls += 'e';
        throw std::runtime_error("no");
    });
    ApplicationManager::Start(ApplicationSettings{});
    ApplicationManager::s_OnApplicationUpdate.Add([&] { calls += 'u'; });
    ApplicationManager::s_OnApplicationLateUpdate.Add([&] { calls += 'l'; });
    ApplicationManager::s_OnApplicationQuit.Add([&] {
        calls += 'q';
        throw std::runtime_error("no");
    });
    ApplicationManager::s_OnApplicationQuit.Add([&] { calls += 'Q'; });
    Engine::Step(0.01f);
    Engine::Quitting();
    EXPECT_EQ(calls, "eulq");
    EXPECT_EQ(std::ranges::count(quiet.Lines(), "quit: no"), 1);
}

TEST_F(ApplicationManagerTest, SingletonsAreMadeOnceAndWhenAsked) {
    EXPECT_EQ(&Manager::Instance(), &Manager::Instance());
    EXPECT_EQ(Manager::Instance().starts, 1);

    Stage& placed = Scenode::Create("by hand").Add<Stage>();
    Stage& second = Scenode::Create("second").Add<Stage>();
    EXPECT_EQ(placed.Node().Name(), "[" + TypeName<Stage>() + "]");
    EXPECT_EQ(second.Node().Name(), "second");
    second.DestroyThis();
    EXPECT_EQ(&Stage::Instance(), &placed) << "a duplicate's end changes nothing";
}

TEST_F(ApplicationManagerTest, ScreensKeepAwayFromTheirNotch) {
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
