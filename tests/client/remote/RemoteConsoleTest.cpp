#include "client/remote/AESUtils.h"
#include "client/remote/LoginService.h"
#include "client/remote/services/AppInfoService.h"
#include "client/remote/services/RemoteInvokingService.h"
#include "client/values/Base64.h"
#include "engine/device/Screen.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointers.h"
#include "tests/client/remote/ConsoleTest.h"
#include "tests/engine/MemoryAssets.h"

using namespace VeskRemoteConsole;

namespace {
class RemoteConsoleTest : public ConsoleTest {
protected:
    void Connect() {
        StartConsole();
        PeerNetClient::Init(Port(), "127.0.0.1");
        PeerNetClient::OnLogin().Add([this](const Login2Client& answer) {
            codes.push_back(answer.code);
            heard.push_back("login");
        });
        auto& messages = Client().msgManager;
        messages.RegisterMessage<FunctionSwitch2Client>([this](const NetMessageHandler& message) {
            const auto state = message.GetMessage<FunctionSwitch2Client>();
            heard.push_back(Str(state.functionName, state.isOpenFunction ? "+" : "-"));
        });
        messages.RegisterMessage<AppInfoData2Client>([this](const NetMessageHandler& message) {
            infos.push_back(message.GetMessage<AppInfoData2Client>().data.ToString());
            if (heard.back() != "info") heard.emplace_back("info");
        });
        messages.RegisterMessage<MethodData2Client>([this](const NetMessageHandler&) {
            if (heard.back() != "method") heard.emplace_back("method");
        });
        messages.RegisterMessage<LogData2Client>([this](const NetMessageHandler& message) {
            lines.push_back(message.GetMessage<LogData2Client>().data);
            if (heard.back() != "line") heard.emplace_back("line");
        });
        messages.RegisterMessage<UseMethod2Client>(
            [this](const NetMessageHandler& message) { results.push_back(message.GetMessage<UseMethod2Client>()); });
        PeerNetClient::Start("127.0.0.1");
        ASSERT_TRUE(Until([] { return Client().IsConnected(); }));
    }
    static NetworkClientManager& Client() { return *PeerNetClient::NetManager(); }

    LoginCode LoginWith(const std::string& key, const std::string& wrappedPassword) {
        const size_t before = codes.size();
        Client().Send(Login2Server{.key = key, .password = wrappedPassword});
        EXPECT_TRUE(Until([&] { return codes.size() > before || (PeerNetServer::Services().Update(60), false); }));
        return codes.back();
    }
    void Login() { ASSERT_EQ(LoginWith("123456", LoginService::WrapPassword("secret")), LoginCode::LoggedIn); }
    CallResult Call(const UseMethod2Server& call) {
        const size_t before = results.size();
        Client().Send(call);
        EXPECT_TRUE(Until([&] { return results.size() > before; }));
        return results.back().code;
    }
    bool HasLine(std::string_view text) const { return std::ranges::count(lines, text, &LogData::condition) > 0; }

    const Quiet quiet;
    std::vector<LoginCode> codes;
    std::vector<std::string> heard, infos;
    std::vector<LogData> lines;
    std::vector<UseMethod2Client> results;
};
}

TEST_F(RemoteConsoleTest, OnlyTheRightKeyAndPasswordLogIn) {
    Connect();
    Client().Send(ClearLog2Server());
    const std::string right = LoginService::WrapPassword("secret");
    EXPECT_EQ(LoginWith("123456", LoginService::WrapPassword("Secret")), LoginCode::WrongKeyOrPassword);
    EXPECT_EQ(LoginWith("12345", right), LoginCode::WrongKeyOrPassword);
    EXPECT_EQ(LoginWith("123456", ""), LoginCode::WrongKeyOrPassword);
    for (const char* const damaged : {"secret", "12", "9999abc", "0004abcdkey"})
        EXPECT_EQ(LoginWith("123456", damaged), LoginCode::PasswordUnreadable) << damaged;
    EXPECT_EQ(LoginWith("123456", right), LoginCode::LoggedIn);
    EXPECT_EQ(LoginWith("123456", right), LoginCode::ConnectionInUse);

    EXPECT_EQ(quiet.Lines().front(), "No Login cant use msg:ClearLog2Server");
    for (const std::string& line : quiet.Lines()) {
        EXPECT_EQ(line.find("secret"), line.npos) << "the log keeps no password";
        EXPECT_EQ(line.find("abc"), line.npos);
    }
}

TEST_F(RemoteConsoleTest, EachWrongPasswordCostsALongerPause) {
    Connect();
    const auto guesses = [&](float seconds) { // of somebody who never stops
        const size_t before = codes.size();
        for (float time = 0; time < seconds; time += 0.1f) {
            Client().Send(Login2Server{.key = "123456", .password = LoginService::WrapPassword("guess")});
            Until([frames = 0]() mutable { return ++frames > 5; });
            PeerNetServer::Services().Update(0.1f);
        }
        return codes.size() - before;
    };
    EXPECT_LE(guesses(10), 5u);
    EXPECT_LE(guesses(20), 2u);
    PeerNetServer::Services().Update(60);
    Until([frames = 0]() mutable { return ++frames > 50; }); // the last guess has its answer
    Login();
}

TEST_F(RemoteConsoleTest, StrangersFillNoLogAndAreHeardOnceTheyHaveLoggedIn) {
    Connect();
    for (int i = 0; i < 500; ++i) Client().Send(ClearLog2Server());
    Login(); // comes after them
    EXPECT_EQ(quiet.Lines().size(), 50u);
    EXPECT_TRUE(quiet.Lines().back().ends_with("(no more of these are logged)"));

    const std::string text(100'000, 'x'); // more than a stranger may say
    Call({"RemoteInvoking_SystemFunction", "Log", {"content", "logType"}, {"\"" + text + "\"", "\"Error\""}});
    EXPECT_EQ(quiet.Lines().back(), Shortened(text, Log::LongestText));
}

TEST_F(RemoteConsoleTest, NothingListensWhileNobodyCouldLogIn) {
    for (const char* const login : {"", "123456", "123456:", ":secret"}) {
        Launch::SetOption("console", login);
        StartConsole();
        EXPECT_FALSE(ServerConsoleControllerStarter::isStart()) << login;
        EXPECT_EQ(PeerNetServer::NetManager(), nullptr);
        Engine::Reset();
    }
}

TEST_F(RemoteConsoleTest, AToolHearsEverythingOnceInItsOrder) {
    AppInfoService::AddInfoValue("Page", "Group", "Key", 7);
    Connect();
    Log::Info("before");
    Login();
    ASSERT_TRUE(Until([&] { return HasLine("before"); }));
    EXPECT_EQ(heard,
              (std::vector<std::string>{"login", "AppInfo+", "info", "Log+", "RemoteInvoking+", "method", "line"}));
    EXPECT_EQ(infos.front(), "Page/Group/Key :7");

    for (std::string_view more : {"", "", "new words"}) AppInfoService::AddInfoValue("Page", "Group", "Key", 7, more);
    AppInfoService::AddInfoValue("Page", "Group", "Key", "of another type");
    AppInfoService::AddInfoValue("Page", "Group", "Key", 8);
    ASSERT_TRUE(Until([&] { return infos.back() == "Page/Group/Key :8"; }));
    EXPECT_EQ(std::ranges::count(infos, "Page/Group/Key :7"), 2);

    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([] {
            for (int line = 0; line < 100; ++line) Log::Info("from a thread");
        });
    for (std::thread& thread : threads) thread.join();
    ASSERT_TRUE(Until([&] { return std::ranges::count(lines, "from a thread", &LogData::condition) == 400; }));
    for (size_t i = 0; i < lines.size(); ++i) {
        EXPECT_EQ(lines[i].index, static_cast<int>(i));
        const bool isFailure = lines[i].condition.find("can not set Value Type") != std::string::npos;
        EXPECT_EQ(lines[i].stackTrace.find("AppInfoService.cpp:") != std::string::npos, isFailure) << i;
    }
}

TEST_F(RemoteConsoleTest, FunctionsAreCalledWithWhatWasSaid) {
    static std::string called;
    called.clear();
    static const bool s_known =
        RemoteInvoking::Add("Test", "Fill",
                            +[](const std::string& name, int count, const std::vector<bool>& flags) {
                                called = Str(name, count, flags.size());
                            },
                            {}, {{"name"}, {"count"}, {"flags"}});
    ASSERT_TRUE(s_known);
    Connect();
    Login();
    const std::vector<std::string> names{"flags", "count", "name"};
    EXPECT_EQ(Call({"Test", "Fill", names, {"[true, null, false]", "\"12\"", "\"bag \""}}), CallResult::Done);
    EXPECT_EQ(called, "bag 122");
    called.clear();
    EXPECT_EQ(Call({"Test", "Fill", names, {"[]", "many", "\"bag\""}}), CallResult::Failed);
    EXPECT_EQ(Call({"Test", "Fill", {"name"}, {"\"bag\""}}), CallResult::Failed);
    EXPECT_EQ(results.back().error, "there is no value for count");
    EXPECT_EQ(Call({"Test", "Empty", {}, {}}), CallResult::NoSuchMethod);
    EXPECT_EQ(called, "");
}

TEST_F(RemoteConsoleTest, ASwitchHoldsForAllAndWhoLeavesIsLoggedOut) {
    Connect();
    Login();
    ASSERT_TRUE(Until([&] { return heard.back() == "line"; }));
    Preferences::SetInt("Log", 0); // as releases keep it while they can be heard
    Client().Send(FunctionSwitch2Server{"Log", true});
    EXPECT_TRUE(Until([] { return Preferences::GetInt("Log") == 1; }));
    Client().Send(FunctionSwitch2Server{"Nothing", false});
    Client().Send(FunctionSwitch2Server{"Log", false});
    ASSERT_TRUE(Until([&] { return heard.back() == "Log-"; }));
    EXPECT_FALSE(Log::IsEnabled());
    EXPECT_EQ(Preferences::GetInt("Log", -1), 0);

    PeerNetClient::Logout();
    ASSERT_TRUE(Until([] { return !PeerNetClient::IsLogin(); }));
    EXPECT_TRUE(PlayerManager::GetAllPlayers().empty());
    Login();
    Client().Disconnect();
    ASSERT_TRUE(Until([] { return PlayerManager::GetAllPlayers().empty(); })) << "who leaves is logged out";
}

TEST_F(RemoteConsoleTest, AGestureStartsItOnceAndForAll) {
    const MemoryAssets assets{{"VeskRemoteConsoleSettingData.txt", R"({"autoBoot": false, "tapCount": 2})"}};
    const auto frame = [] { Engine::Step(0.01f); };
    StartConsole();
    Keys::Push({KeyInput::Down, "F12"});
    Keys::Push({KeyInput::Down, "A"});
    frame();
    const ScreenFacts& screen = Screen::Facts();
    const auto tapTwice = [&](float x, float y) {
        for (int i = 0; i < 2; ++i) {
            Pointers::Push({PointerInput::Down, {x, y}});
            frame();
            Pointers::Push({PointerInput::Up, {x, y}});
            frame();
        }
    };
    const auto width = static_cast<float>(screen.width), height = static_cast<float>(screen.height);
    tapTwice(width / 2, height - 5);
    EXPECT_FALSE(ServerConsoleControllerStarter::isStart());
    tapTwice(5, height - 5);
    EXPECT_TRUE(ServerConsoleControllerStarter::isStart());

    Engine::Reset();
    EXPECT_FALSE(ServerConsoleControllerStarter::isStart());
    StartConsole();
    EXPECT_TRUE(ServerConsoleControllerStarter::isStart()) << "from the second time on by itself";
    StartConsole();
    frame();
    EXPECT_EQ(ServerConsoleControllerStarter::Instance()->Node().Name(), "RemoteConsole");
}

TEST_F(RemoteConsoleTest, SettingsAreKeptSecretOrNotAtAll) {
    using Settings = VeskRemoteConsoleSettingData;
    Launch::SetOption("console", std::nullopt);
    const std::string folder = m_folder / "";
    const std::string path = folder + "VeskRemoteConsoleSettingData.txt";
    EXPECT_FALSE(Settings::SaveConfig({.loginPassword = "secret"}, folder));
    EXPECT_FALSE(Files::Exists(path));

    Settings::KeyBase64() = ToBase64("a key that nobody else has");
    EXPECT_TRUE(Settings::SaveConfig({.tapCount = 3, .loginPassword = "secret"}, folder));
    const std::string text = Files::Read(path).value();
    EXPECT_EQ(text.find("secret"), text.npos);
    const MemoryAssets assets{{"VeskRemoteConsoleSettingData.txt", text}};
    EXPECT_EQ(Settings::GetCofig().loginPassword, "secret");
    EXPECT_EQ(Settings::GetCofig().tapCount, 3);
    Settings::KeyBase64().clear();
}
