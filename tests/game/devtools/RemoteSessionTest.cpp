#include "client/app/GameInfoCollecter.h"
#include "client/ui/UIManager.h"
#include "engine/panels/Panels.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/remote/ConsoleTest.h"
#include "tools/console/Session.h"

using VeskRemoteConsole::Session;

namespace {
/// The game as it is sent out, and a developer at another machine.
class RemoteSessionTest : public ConsoleTest {
protected:
    RemoteSessionTest() {
        StartConsole();
        ApplicationManager::Start();
        MeetAgain();
    }
    /// A tool that has just been started.
    Session& MeetAgain() {
        said.clear();
        return session.emplace([this](const std::string& line) { said.push_back(line); }, Port(), "127.0.0.1");
    }
    bool Says(const std::string& line) {
        return Until([&] {
            session->Update(0.001f);
            return std::ranges::any_of(said, [&](const std::string& one) { return one.find(line) != one.npos; });
        });
    }

    const Quiet m_quiet;
    const ContentAssets m_assets;
    std::vector<std::string> said;
    std::optional<Session> session;
};
class ReleasedGameTest : public ConsoleTest {
protected:
    ReleasedGameTest() : ConsoleTest("") {
        StartConsole();
        ApplicationManager::Start();
    }

    const Quiet m_quiet;
    const ContentAssets m_assets;
};
}

TEST_F(RemoteSessionTest, ADeveloperFindsTheGameReadsItAndCallsItsFunctions) {
    session->Open("", "123456", "secret");
    EXPECT_TRUE(Says("Logged in at "));
    ASSERT_TRUE(Until([&] {
        session->Update(0.001f);
        return session->IsReady();
    }));
    session->Do("info \"Build App Mode\"");
    EXPECT_EQ(said.back(), "Custom Info/App/Build App Mode :\"Release\"");

    session->Do("call Log content=\"hello from outside\" logType=Warning");
    EXPECT_TRUE(Says("] hello from outside"));
    EXPECT_TRUE(Says("done"));
    session->Do("call SetAppMode m_AppMode=\" Developing\"");
    EXPECT_TRUE(Until([] { return ApplicationManager::Mode() == AppMode::Developing; }));
    EXPECT_EQ(Preferences::GetText("AppMode"), "Developing");
    session->Do("call SetAppMode m_AppMode=Sleeping");
    EXPECT_TRUE(Says("it failed: no such mode: Sleeping"));

    session->Do("call SetAppMode m_AppMode=QA"); // whoever types no more still gets it done
    session->Do("quit");
    EXPECT_FALSE(session->IsOver());
    EXPECT_TRUE(Until([&] {
        session->Update(0.001f);
        return session->IsOver();
    }));
    EXPECT_EQ(ApplicationManager::Mode(), AppMode::QA);
    EXPECT_FALSE(session->HasFailed());
}

TEST_F(RemoteSessionTest, ADeveloperWatchesValues) {
    session->Open("", "123456", "secret");
    EXPECT_TRUE(Says("Logged in at "));
    session->Do("watch on");
    GameInfoCollecter::AddPlayerInfoValue("NickName", "青灯");
    EXPECT_TRUE(Says("Custom Info/Player/NickName :\"青灯\""));
}

TEST_F(ReleasedGameTest, ShowsNothingOfItAndListensToNobody) {
    EXPECT_FALSE(VeskRemoteConsole::ServerConsoleControllerStarter::isStart());
    EXPECT_FALSE(Panels::AreShown());
    EXPECT_FALSE(UIManager::GetUI("SampleMenuWindow"));
}
