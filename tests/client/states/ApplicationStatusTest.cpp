#include "client/states/ApplicationStatusManager.h"
#include "engine/input/Pointers.h"
#include "engine/object/Guard.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/engine/Wait.h"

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
/// Its first act is to go on.
class ForwardWindow : public UIWindowBase {
    void OnOpen() override { ApplicationStatusManager::EnterStatus("StateC"); }
};
COMPONENT(ForwardWindow)
class BrokenWindow : public UIWindowBase {
    void OnOpen() override { throw std::runtime_error("no"); }
};
COMPONENT(BrokenWindow)
class StateB : public Recorded<'B'> {};
class StateC : public Recorded<'C'> {};
class Detour : public IApplicationStatus {
    void OnExitStatus() override { ApplicationStatusManager::EnterStatus("StateC"); }
};
STATUS(Detour)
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
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>{"EnterStatus Exception StateA: won't leave"});
    ApplicationStatusManager::ForceEnterStatus<StateA>();
    EXPECT_EQ(Take(), "Aexit Aenter ");
    EXPECT_EQ(ApplicationManager::Instance().currentStatus, "StateA");
    ApplicationStatusManager::EnterTestModel("StateC");
    EXPECT_EQ(Take(), "Aexit Ccreate Center ");
    EXPECT_EQ(ApplicationStatusManager::CurrentName(), "StateA") << "developers' starts are not noted";
}

TEST_F(ApplicationStatusTest, AGameWithAMisspeltLogicStillBegins) {
    const Quiet quiet;
    Engine::Reset();
    ApplicationManager::Start(
        {.m_AppMode = AppMode::Release, .isOpenGame = true, .m_Status = "StateA", .m_globalLogic = {"Wether"}});
    EXPECT_EQ(ApplicationStatusManager::CurrentName(), "StateA");
    EXPECT_EQ(std::ranges::count(quiet.Lines(), "Wether: there is no class named \"Wether\""), 1);
}

TEST_F(ApplicationStatusTest, AFirstStateThatFailsKeepsNothingElseFromStarting) {
    const Quiet quiet;
    Engine::Reset();
    bool hasStarted = false;
    ApplicationManager::s_OnApplicationModuleInitEnd.Add([&] { hasStarted = true; });
    ApplicationManager::Start({.m_AppMode = AppMode::Developing, .m_Status = "Broken"});
    EXPECT_TRUE(hasStarted);
}

TEST_F(ApplicationStatusTest, ScriptsLeadAGameThatDoesNotOpenByItself) {
    Engine::Reset();
    const ContentAssets assets({{"scripts/Boot.lua", R"(
        function OnStatus(name)
            if name == "StateA" then ApplicationStatusManager.EnterStatus("StateC", false) end
        end
        ApplicationStatusManager.OnStatusChangeCallBack("OnStatus")
        ApplicationStatusManager.EnterStatus("StateA", false))"}});
    ApplicationManager::Start({.m_AppMode = AppMode::Release});
    EXPECT_EQ(Take(), "");
    Engine::Step(0);
    EXPECT_EQ(Take(), "Acreate Aenter Aexit Ccreate Center C");
}

TEST_F(ApplicationStatusTest, SwitchesWhenTheScreenIsBlack) {
    ApplicationStatusManager::EnterStatus("StateA");
    Take();
    ApplicationStatusManager::EnterStatus("StateC", true);
    Engine::Step(0.01f);
    EXPECT_EQ(Take(), "A") << "the old state goes on until then";
    Wait(0.6f);
    EXPECT_NE(Take().find("Aexit Ccreate Center "), std::string::npos);
}

TEST_F(ApplicationStatusTest, TheLastWishHolds) {
    ApplicationStatusManager::EnterStatus("StateC");
    for (const auto& [then, isFade] : {std::pair{"StateB", false}, {"StateB", true}, {"StateC", false}}) {
        const Quiet quiet;
        ApplicationStatusManager::EnterStatus("StateC");
        ApplicationStatusManager::EnterStatus("StateA", true);
        ApplicationStatusManager::EnterStatus(then, isFade);
        Wait(1.2f);
        EXPECT_EQ(ApplicationStatusManager::CurrentName(), then) << isFade;
        EXPECT_EQ(Take().find("Aenter"), std::string::npos);
        EXPECT_TRUE(Pointers::IsEnabled());
    }
}

TEST_F(ApplicationStatusTest, AStateMayAskForAnotherWhileItLeaves) {
    ApplicationStatusManager::EnterStatus("Detour");
    ApplicationStatusManager::EnterStatus("StateA");
    EXPECT_EQ(Take(), "Ccreate Center ");
}

TEST_F(ApplicationStatusTest, WindowsEndWithTheirStateWhateverTheirFirstActIs) {
    Engine::Reset();
    const Quiet quiet;
    const ContentAssets assets({{"windows/ForwardWindow.yaml", "window:"}, {"windows/BrokenWindow.yaml", "window:"}});
    ApplicationManager::Start(ApplicationSettings{.m_AppMode = AppMode::Release});
    for (const char* name : {"ForwardWindow", "BrokenWindow"}) {
        ApplicationStatusManager::EnterStatus("StateA");
        Guard(name, [&] { ApplicationStatusManager::Current()->OpenUI(name); });
        ApplicationStatusManager::EnterStatus("StateC");
        EXPECT_FALSE(UIManager::GetUI(name)) << name;
    }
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
        Wait(0.5f);
        EXPECT_EQ(static_cast<bool>(UIManager::GetUI("UIWindowLuaHelper")), stays) << now;
        EXPECT_EQ(status.GetUIListCount(), stays) << now;
    }
}
