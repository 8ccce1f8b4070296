#include "client/app/Singleton.h"
#include "engine/device/Preferences.h"
#include "tests/client/ClientTest.h"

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
    EXPECT_EQ(calls, "eulqQ");
    EXPECT_EQ(std::ranges::count(quiet.Lines(), "listener: no"), 2);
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
