#include "client/core/ApplicationStatusManager.h"
#include "client/core/GamePrepareFlowController.h"
#include "client/core/MemoryManager.h"
#include "client/foundation/ScenodeLuaHelper.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"

namespace {
std::string s_calls;

template<char Mark> class Recorded : public IApplicationStatus {
    void Note(const char* what) { s_calls += Str(Mark, what, ' '); }
    void OnCreate() override { Note("create"); }
    void EnterStatusTestData() override { Note("test"); }
    void OnEnterStatus() override { Note("enter"); }
    void OnExitStatus() override {
        Note("exit");
        if (Mark == 'B') throw std::runtime_error("won't leave");
    }
    void OnUpdate() override { s_calls += Mark; }
};
class StateA : public Recorded<'A'> {};
class StateB : public Recorded<'B'> {};
class StateC : public Recorded<'C'> {};
STATUS(StateA)
STATUS(StateB)
STATUS(StateC)

class ApplicationStatusTest : public ClientTest {
protected:
    ApplicationStatusTest() {
        ApplicationManager::Start(ApplicationSettings{.m_AppMode = AppMode::Release});
        s_calls.clear();
    }
    static std::string Take() { return std::exchange(s_calls, ""); }
    static void Pass(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.05f) Engine::Step(0.05f);
    }
};
}

TEST_F(ApplicationStatusTest, EntersLeavesAndReturns) {
    const Quiet quiet;
    ApplicationStatusManager::EnterStatus("StateA", true); // nothing to fade from
    ApplicationStatusManager::EnterStatus("StateA");
    EXPECT_EQ(Take(), "Acreate Aenter ");
    ApplicationStatusManager::EnterStatus("StateB");
    ApplicationStatusManager::EnterStatus("StateA"); // B fails to leave, and is left
    EXPECT_EQ(Take(), "Aexit Bcreate Benter Bexit Aenter ");
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"EnterStatus Exception StateA won't leave"});
    ApplicationStatusManager::ForceEnterStatus<StateA>();
    EXPECT_EQ(Take(), "Aexit Aenter ");
    EXPECT_EQ(ApplicationManager::Instance().currentStatus, "StateA");
    ApplicationStatusManager::EnterTestModel("StateC");
    EXPECT_EQ(Take(), "Aexit Ccreate Center ");
    EXPECT_EQ(ApplicationStatusManager::CurrentName(), "StateA") << "developers' starts are not noted";
}

TEST_F(ApplicationStatusTest, SwitchesWhenTheScreenIsBlack) {
    ApplicationStatusManager::EnterStatus("StateA");
    Take();
    ApplicationStatusManager::EnterStatus("StateC", true);
    Engine::Step(0.01f);
    EXPECT_EQ(Take(), "A") << "the old state goes on until then";
    Pass(0.6f);
    EXPECT_NE(Take().find("Aexit Ccreate Center "), std::string::npos);

    // A second switch finishes the first one early and leaves the state that it entered.
    ApplicationStatusManager::EnterStatus("StateA", true);
    ApplicationStatusManager::ForceEnterStatus("StateC", true);
    EXPECT_EQ(Take(), "Cexit Aenter ");
    Pass(1.2f);
    EXPECT_NE(Take().find("Aexit Center "), std::string::npos);
}

TEST_F(ApplicationStatusTest, WindowsThatComeTooLateCloseAgain) {
    Engine::Reset();
    const ContentAssets assets({{"windows/UIWindowLuaHelper.yaml", "window:"}});
    ApplicationManager::Start(ApplicationSettings{.m_AppMode = AppMode::Release});
    for (const auto& [asked, now, stays] : {std::tuple{"StateA", "StateC", false}, {"StateA", "StateA", true}}) {
        ApplicationStatusManager::EnterStatus(asked);
        IApplicationStatus& status = ApplicationStatusManager::GetStatus(asked);
        status.OpenUIAsync<UIWindowLuaHelper>();
        ApplicationStatusManager::EnterStatus(now);
        Pass(0.5f);
        EXPECT_EQ(static_cast<bool>(UIManager::GetUI("UIWindowLuaHelper")), stays) << now;
        EXPECT_EQ(status.GetUIListCount(), stays) << now;
    }
}

TEST(MemoryInfo, ReadsTheSummaryAndKnowsTheLimits) {
    MemoryInfo info;
    info.Parse("MemTotal:  8000 kB\nMemFree: 1000 kB\nMemAvailable: 3000 kB\nCached: 50 kB\nSwapCached: 7 kB\n"
               "Active: 10 kB\nInactive: 20 kB\nActive(file): 30 kB\n");
    EXPECT_EQ(info.memtotal, 8000 * 1024);
    EXPECT_EQ(info.memused, 5000 * 1024);
    EXPECT_EQ(info.cached, 50 * 1024);
    EXPECT_EQ(info.active, 30 * 1024);
    constexpr int64_t gibibyte = 1024 * 1024 * 1024;
    EXPECT_EQ(MemoryInfo::GetMemoryLimit("LinuxPlayer", gibibyte), -1);
    EXPECT_EQ(MemoryInfo::GetMemoryLimit("IPhonePlayer", gibibyte), 1295);
    EXPECT_EQ(MemoryInfo::GetMemoryLimit("IPhonePlayer", 3 * gibibyte), 1940);
}

namespace {
struct Count : FlowItemBase {
    int starts = 0;
    void OnFlowStart(const Paras&) override {
        ++starts;
        Finish(starts > 1 ? "twice" : "");
    }
};
}

TEST(SimpleFlowManager, RunsTheStepThatItIsTold) {
    const Quiet quiet;
    SimpleFlowManager flow;
    Count& count = flow.AddFlowItem(std::make_unique<Count>());
    std::string finished;
    flow.OnFinished.Add([&](FlowItemBase& item, const std::string& error) { finished += item.Name() + error + ";"; });
    flow.RunFlowItem("Nobody");
    flow.RunFlowItem<Count>();
    flow.RunFlowItem<Count>();
    flow.RunFlowItem<Count>(true);
    EXPECT_EQ(count.starts, 2);
    count.Enable = false;
    flow.RunFlowItem<Count>(true);
    EXPECT_EQ(finished, Str(count.Name(), ";", count.Name(), "twice;", count.Name(), ";"));
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"No Flow Item：Nobody"});
    flow.SetVariable("speed", 3);
    EXPECT_EQ(flow.GetVariable<int>("speed"), 3);
    EXPECT_EQ(flow.GetVariable<std::string>("missing"), "");
    EXPECT_THROW(flow.GetVariable<float>("speed"), std::bad_any_cast);
}

TEST(SimpleFlowManager, StepsMayBeReplacedAsTheyEnd) {
    const Quiet quiet;
    SimpleFlowManager flow;
    flow.AddFlowItem(std::make_unique<Count>());
    int ends = 0;
    flow.OnFinished.Add([&] {
        if (++ends > 1) return;
        flow.AddFlowItem(std::make_unique<Count>());
        flow.RunFlowItem<Count>(); // another one than the present
    });
    flow.RunFlowItem<Count>();
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(flow.GetFlowItem<Count>()->starts, 1);
}

TEST_F(ApplicationStatusTest, PreparationFindsItsListOfServers) {
    const Quiet quiet;
    const auto address = [] {
        GamePrepareFlowController::Init({"http://given", "http://other"});
        GamePrepareFlowController::Start<DownloadRegionServerListFlowItem>();
        GamePrepareFlowController::RetryCurrenStatus();
        return GamePrepareFlowController::FlowManager().GetVariable<std::string>("GameServerAreaDataConfigURL");
    };
    GamePrepareFlowController::RetryCurrenStatus();
    EXPECT_EQ(quiet.Lines().size(), 1u) << "nothing has run that could be tried again";
    EXPECT_EQ(address(), "http://given");
    GamePrepareFlowController::SetServerTestMode(true, "http://test");
    GamePrepareFlowController::SetServerTestMode(true, "");
    EXPECT_EQ(address(), "http://test");
    GamePrepareFlowController::SetServerTestMode(false, "");
    EXPECT_EQ(address(), "http://given");
}
