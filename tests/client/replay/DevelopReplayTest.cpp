#include "client/console/GUIConsole.h"
#include "client/files/PathTool.h"
#include "client/input/InputUIEventProxy.h"
#include "client/net/InputNetworkEvents.h"
#include "client/net/NetworkManager.h"
#include "client/net/PairSocket.h"
#include "client/net/ProtocolNetworkService.h"
#include "client/replay/DevelopReplayManager.h"
#include "client/replay/RandomService.h"
#include "client/replay/ReplayFiles.h"
#include "client/toolbox/files/PersistentFileManager.h"
#include "engine/device/Device.h"
#include "engine/device/WallClock.h"
#include "engine/input/Keys.h"
#include "engine/panels/Panels.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/panels/PanelScreen.h"

namespace {
class DevelopReplayTest : public ClientTest {
protected:
    DevelopReplayTest() {
        Camera::SetScreenSize({1920, 1080});
        static constexpr int64_t Morning = 1709802305; // 2024-03-07 09:05:05 in Greenwich
        WallClock::Replace([] { return WallClock::Time(std::chrono::seconds(Morning)); });
        ApplicationManager::s_launch = [](ApplicationManager& root) {
            GUIConsole::Init();
            DevelopReplayManager::SetOnLunchCallBack([] { ++s_launches; });
            DevelopReplayManager::Init(root.settings.m_quickLunch);
        };
        s_launches = 0;
        s_heard.clear();
    }
    ~DevelopReplayTest() override { WallClock::Replace(nullptr); }

    /// Ends what runs, and starts it again.
    static void Start(const ApplicationSettings& settings = {}) {
        Engine::Reset();
        Camera::SetScreenSize({1920, 1080});
        ApplicationManager::Start(settings);
        InputManager::AddAllEventListener<InputUIOnClickEvent>(
            [](const InputUIOnClickEvent& click) { s_heard += click.m_compName + ' '; });
        InputManager::AddAllEventListener<InputNetworkMessageEvent>(
            [](const InputNetworkMessageEvent& message) { s_heard += WriteJson(message.m_data) + ' '; });
    }
    static void StartWithMenu() { Start({.m_quickLunch = false}); }
    static std::string Heard() { return std::exchange(s_heard, {}); }
    static void Click(const std::string& name) { InputUIEventProxy::DispatchOnClickEvent("Bag", name, ""); }
    static std::string TextOf(const std::string& path) { return Files::Read(path).value_or("none"); }

    static inline int s_launches = 0;
    static inline std::string s_heard;
    const Quiet m_quiet;
};
}

TEST_F(DevelopReplayTest, WhatCameInAndWhatWasDrawnComesAgain) {
    Start();
    EXPECT_EQ(s_launches, 1);
    EXPECT_FALSE(DevelopReplayManager::IsReplay());
    Engine::Step(0.5f);
    Click("early");
    InputNetworkEventProxy::DispatchMessageEvent("Login", Value::Map{{"n", 1}, {"typeKey", "secret"}});
    const int drawn = RandomService::Range(-1000, 1000);
    Clock::SetScale(2);
    Engine::Step(0.5f);
    Click("late");
    EXPECT_EQ(Heard(), R"(early {"n":1,"typeKey":"secret"} late )");

    const std::vector<std::string> names = ReplayFiles::GetRelpayFileNames();
    ASSERT_EQ(names.size(), 1u);
    const LocalTime now = WallClock::Local();
    EXPECT_EQ(names[0], Str("Replay2024-03-0", now.day, '#', now.hour < 10 ? "0" : "", now.hour, "-05-05"));
    EXPECT_EQ(TextOf(ReplayFiles::GetReplayRandomFilePath(names[0])), Str(drawn, '\n'));
    EXPECT_EQ(
        TextOf(ReplayFiles::GetReplayEventFilePath(names[0])),
        R"({"e":"InputUIOnClickEvent","s":"{\"m_t\":0.5,\"m_name\":\"Bag\",\"m_compName\":\"early\",\"m_type\":0,\"m_pram\":\"\"}"})"
        "\n"
        R"({"e":"InputNetworkMessageEvent","s":"{\"m_t\":0.5,\"m_MessgaeType\":\"Login\",\"m_content\":\"{\\\"n\\\":1,\\\"typeKey\\\":\\\"***\\\"}\"}"})"
        "\n"
        R"({"e":"InputUIOnClickEvent","s":"{\"m_t\":1.5,\"m_name\":\"Bag\",\"m_compName\":\"late\",\"m_type\":0,\"m_pram\":\"\"}"})"
        "\n");

    StartWithMenu();
    Engine::Step(5);
    EXPECT_EQ(s_launches, 1) << "the menu waits";
    DevelopReplayManager::ChoseReplayMode(true, names[0]);
    EXPECT_EQ(s_launches, 2);
    EXPECT_TRUE(DevelopReplayManager::IsReplay());
    Engine::Step(0.5f);
    EXPECT_EQ(Heard(), "") << "not before its time";
    Engine::Step(0.5f);
    EXPECT_EQ(Heard(), R"(early {"n":1,"typeKey":"***"} )");
    Click("live");
    Engine::Step(1);
    EXPECT_EQ(Heard(), "late ");
    EXPECT_EQ(RandomService::Range(0, 1), drawn);
}

TEST_F(DevelopReplayTest, AConnectionIsToldOfOnceItStands) {
    Files::Write(ReplayFiles::GetReplayEventFilePath("slow"),
                 R"({"e":"InputNetworkConnectStatusEvent","s":"{\"m_status\":0,\"m_server\":0}"})"
                 "\n");
    StartWithMenu();
    Link& link = NetworkManager::Init<ProtocolNetworkService>();
    int told = 0;
    InputManager::AddAllEventListener<InputNetworkConnectStatusEvent>([&] { ++told; });
    DevelopReplayManager::ChoseReplayMode(true, "slow");
    Engine::Step(1);
    EXPECT_EQ(told, 0);
    PairEnd::ReplaceNetwork([end = std::make_shared<PairEnd>()](const ServerAddress&) { return end; });
    link.SetServer("127.0.0.1", 1);
    link.Connect();
    Engine::Step(1);
    Engine::Step(1);
    EXPECT_EQ(told, 1) << "by the recording alone";
    PairEnd::ReplaceNetwork(nullptr);
}

TEST_F(DevelopReplayTest, OneSwitchOfTwoIsEnoughForTheMenu) {
    DevelopReplayManager::SetQuickLunch(false);
    Start();
    EXPECT_EQ(s_launches, 0);
    DevelopReplayManager::SetQuickLunch(true);
    StartWithMenu();
    EXPECT_EQ(s_launches, 0);

    Start({.m_recordInput = false});
    EXPECT_EQ(s_launches, 1);
    Click("button");
    RandomService::Range(0, 1);
    EXPECT_EQ(ReplayFiles::GetRelpayFileNames().size(), 0u);
    Panels::SetOpen("Develop Control Panel", true);
    PanelScreen::Pass();
    PanelScreen::Tap("开启后台");
    EXPECT_TRUE(PanelScreen::Shows("关闭后台"));
    Start();
    EXPECT_EQ(s_launches, 1);
}

TEST_F(DevelopReplayTest, ADamagedRecordingChangesNothing) {
    const std::string good = R"({"e":"InputUIOnClickEvent","s":"{}"})"
                             "\r\n\n",
                      path = ReplayFiles::GetReplayEventFilePath("bad");
    for (const char* line : {"click", "{}", R"({"e":"NoEvent","s":"{}"})", R"({"e":"InputUIOnClickEvent","s":"[1"})",
                             R"({"e":"InputNetworkConnectStatusEvent","s":"{\"m_server\":9}"})"}) {
        EXPECT_THROW(ReplayText::Parse(good + line + "\n", ""), std::runtime_error) << line;
        EXPECT_EQ(ReplayText::Parse(good + line, "").events.size(), 1u) << "cut off: " << line;
    }
    EXPECT_EQ(ReplayText::Parse("", "1\r\n\n-2147483648\n3").randoms, (std::vector{1, -2147483647 - 1, 3}));
    EXPECT_THROW(ReplayText::Parse("", "2147483648\n"), std::runtime_error);

    Files::Write(path, good + "click\n");
    StartWithMenu();
    PanelScreen::Pass();
    PanelScreen::Tap("复盘模式");
    PanelScreen::Tap("bad");
    EXPECT_NE(m_quiet.Lines().back().find("input events, line 3: "), std::string::npos) << m_quiet.Lines().back();
    EXPECT_EQ(s_launches, 0);
    Click("live");
    EXPECT_EQ(Heard(), "live ");
    PanelScreen::Tap("返回上层");
    PanelScreen::Tap("正常启动");
    EXPECT_EQ(s_launches, 1);
    EXPECT_EQ(Clock::Scale(), 1);
    EXPECT_FALSE(PanelScreen::Shows("Develop Menu"));
}

TEST_F(DevelopReplayTest, TheMenuLooksThroughWhatWasKept) {
    const std::string logs = PathTool::GetAbsolutePath(ResLoadLocation::Persistent, "Log");
    Files::Write(logs + "/monday.txt", "it rained");
    PersistentFileManager::SaveData("notes", "none");
    StartWithMenu();
    PanelScreen::Pass();
    PanelScreen::Tap("查看日志");
    PanelScreen::Tap("monday");
    EXPECT_TRUE(PanelScreen::Shows("it rained"));
    EXPECT_TRUE(PanelScreen::Shows("上传日志需要在 URLConfig -> LogUpLoadURL 配置上传目录"));
    PanelScreen::Tap("返回上层");
    PanelScreen::Tap("清除日志");
    PanelScreen::Tap("取消");
    EXPECT_TRUE(Files::Exists(logs + "/monday.txt"));
    PanelScreen::Tap("清除日志");
    EXPECT_TRUE(PanelScreen::Shows("确定要删除所有日志吗？"));
    PanelScreen::Tap("确定");
    EXPECT_FALSE(Files::Exists(logs + "/monday.txt"));
    EXPECT_TRUE(Files::IsFolder(logs));
    EXPECT_FALSE(PanelScreen::Shows("monday"));

    PanelScreen::Tap("返回上层");
    PanelScreen::Tap("查看持久文件");
    PanelScreen::Tap("notes"); // sends it, but nobody has said where to
    EXPECT_TRUE(PanelScreen::Shows("上传失败"));
}

TEST_F(DevelopReplayTest, KeysRuleTimeInAnEditorOnly) {
    const DeviceFacts before = Device::Facts();
    const auto press = [](const char* key) {
        Keys::Push({KeyInput::Down, key});
        Keys::Push({KeyInput::Up, key});
        Engine::Step(0.1f);
        return Clock::Scale();
    };
    Start();
    EXPECT_EQ(press("F3"), 1);
    Device::Facts().platform = "LinuxEditor";
    EXPECT_EQ(press("F3"), 0);
    EXPECT_EQ(press("F4"), 2);
    EXPECT_EQ(press("F3"), 0);
    EXPECT_EQ(press("F5"), 0.5f);
    EXPECT_EQ(press("F3"), 0);
    EXPECT_EQ(press("F3"), 1);
    Device::Facts() = before;
}
