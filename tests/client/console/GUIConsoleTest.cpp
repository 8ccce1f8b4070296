#include "client/console/GUIConsole.h"
#include "client/app/GameInfoCollecter.h"
#include "client/console/GUIUtil.h"
#include "client/console/SystemInfoManager.h"
#include "engine/device/Device.h"
#include "engine/panels/Panels.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/panels/PanelScreen.h"

namespace {
class GUIConsoleTest : public ClientTest {
protected:
    GUIConsoleTest() {
        Camera::SetScreenSize({1920, 1080});
        Log::SetPrinting(false);
        GUIConsole::Init();
    }
    ~GUIConsoleTest() override { Log::SetPrinting(true); }
};

TEST_F(GUIConsoleTest, ListsTheLogPageByPage) {
    Panels::SetOpen("Console", true);
    PanelScreen::Pass();
    EXPECT_TRUE(PanelScreen::Shows("第1页 共0页"));
    PanelScreen::Tap("末页");
    EXPECT_TRUE(PanelScreen::Shows("第1页"));

    for (int i = 0; i < 100; ++i) Log::Info("line", i, ".");
    PanelScreen::Pass();
    EXPECT_TRUE(PanelScreen::Shows("line0."));
    EXPECT_FALSE(PanelScreen::Shows("上一页"));
    PanelScreen::Tap("下一页");
    EXPECT_TRUE(PanelScreen::Shows("第2页 共2页"));
    EXPECT_TRUE(PanelScreen::Shows("line50."));
    EXPECT_FALSE(PanelScreen::Shows("下一页"));
    PanelScreen::Tap("首页");
    EXPECT_TRUE(PanelScreen::Shows("line0."));
    PanelScreen::Tap("末页");
    PanelScreen::Tap("Clear");
    EXPECT_TRUE(PanelScreen::Shows("第2页 共0页"));
}

TEST_F(GUIConsoleTest, ExceptionsTellWhereTheyWereThrown) {
    Panels::SetOpen("Console", true);
    Guard("sailing", [] { throw std::runtime_error("no wind"); });
    const int throwStands = __LINE__ - 1;
    PanelScreen::Pass();
    EXPECT_TRUE(PanelScreen::Shows("sailing: no wind"));
    EXPECT_TRUE(PanelScreen::Shows(Str("GUIConsoleTest.cpp:", throwStands)));
}

TEST_F(GUIConsoleTest, LongTextsComeInPagesOfWholeCharacters) {
    std::string text;
    for (int i = 0; i < 15000; ++i) text += "字";
    text += "尾" + std::string(14999, 'z');
    Panels::Add("Text", [&] { GUIUtil::SafeTextArea(text); });
    Panels::SetOpen("Text", true);
    PanelScreen::Pass();
    EXPECT_TRUE(PanelScreen::Shows("共2页"));
    EXPECT_FALSE(PanelScreen::Shows("尾z"));
    PanelScreen::Tap("末页");
    EXPECT_TRUE(PanelScreen::Shows("尾z"));
    text = "short";
    PanelScreen::Pass();
    EXPECT_TRUE(PanelScreen::Shows("short"));
    EXPECT_TRUE(PanelScreen::Shows("第1页"));
}

TEST_F(GUIConsoleTest, TipsLieOverEachOtherUntilEachIsRead) {
    for (const char* tip : {"first", "second", "third"}) GUIUtil::ShowTips(tip);
    PanelScreen::Pass();
    const Vec2 first = *PanelScreen::Find("first"), third = *PanelScreen::Find("third");
    EXPECT_NEAR(third.x - first.x, 100, 5);
    EXPECT_NEAR(first.y - third.y, 100, 1);
    PanelScreen::Tap("OK");
    EXPECT_FALSE(PanelScreen::Shows("third"));
    EXPECT_TRUE(PanelScreen::Shows("second"));
    PanelScreen::Tap("OK");
    PanelScreen::Tap("OK");
    EXPECT_FALSE(PanelScreen::Shows("OK"));
}

TEST_F(GUIConsoleTest, ShowsWhatIsWatched) {
    GameDataMonitor::PushData("User", Value::Map{{"userID", "u7"}}, "玩家数据");
    Panels::SetOpen("Watched", true);
    PanelScreen::Pass();
    for (const char* words : {"User", "玩家数据", "userID", "\"u7\""}) EXPECT_TRUE(PanelScreen::Shows(words)) << words;
}

TEST_F(GUIConsoleTest, DescribesTheDevice) {
    Device::Facts().name = "Lantern";
    const std::string plain = SystemInfoManager::GetTxetInfo(false), colored = SystemInfoManager::GetTxetInfo(true);
    EXPECT_TRUE(plain.starts_with(Str("Device\n\tUniqueIdentifier\t", Device::ShortId(), "\n\tDeviceName\tLantern\n")));
    EXPECT_NE(colored.find("\n\tDeviceName\t<color=green>Lantern</color>\n"), colored.npos);
    EXPECT_NE(plain.find("\nCPU\n\tProcessorType\t"), plain.npos);
    EXPECT_NE(plain.back(), '\n');
}
}
