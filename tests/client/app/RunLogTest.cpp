#include "client/app/RunLog.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Quiet.h"
#include <thread>

namespace {
class RunLogTest : public ClientTest {};

TEST_F(RunLogTest, ADeviceStaysWithItsFirstDecision) {
    RunLog::Init(false);
    RunLog::Init(true);
    EXPECT_TRUE(RunLog::GetLogFileNameList().empty());
    Preferences::SetInt("Log", 1);
    RunLog::Init(false);
    EXPECT_EQ(RunLog::GetLogFileNameList().size(), 1u);
}

TEST_F(RunLogTest, AnEditorDecidesEachTime) {
    const std::string platform = std::exchange(Device::Facts().platform, "LinuxEditor");
    RunLog::Init(false);
    RunLog::Init(true);
    Device::Facts().platform = platform;
    EXPECT_EQ(RunLog::GetLogFileNameList().size(), 1u);
}

TEST_F(RunLogTest, TheGameStartsWithoutAFileToo) {
    const Quiet quiet;
    Files::Write(Folders::Persistent() + "/Log", "in the way");
    RunLog::Init(true);
    ASSERT_EQ(quiet.Lines().size(), 1u);
    EXPECT_TRUE(quiet.Lines()[0].starts_with("LogOutPutThread Init Exception:"));
}

TEST_F(RunLogTest, AFloodEndsIt) {
    const Quiet quiet;
    RunLog::Init(true);
    const std::string text(Log::LongestText, 'x');
    for (size_t written = 0; written < RunLog::Longest + 100'000; written += 10 * text.size())
        Log::Info(text, text, text, text, text, text, text, text, text, text);
    const std::string log = RunLog::LoadLogContent(RunLog::GetLogFileNameList().at(0));
    EXPECT_LT(log.size(), RunLog::Longest + 30'000);
    EXPECT_TRUE(log.ends_with("x\nThis log is full: nothing more of this run is kept.\n"));
}

TEST_F(RunLogTest, LinesOfAllThreadsStandWhole) {
    Log::SetPrinting(false);
    RunLog::Init(true);
    {
        std::vector<std::jthread> threads;
        for (const char letter : {'a', 'b', 'c'})
            threads.emplace_back([letter] {
                for (int i = 0; i < 50; ++i) Log::Warning(std::string(60, letter));
            });
    }
    Log::Error("broken");
    const int brokenStands = __LINE__ - 1;
    Log::SetPrinting(true);
    const std::string text = RunLog::LoadLogContent(RunLog::GetLogFileNameList().at(0));
    for (const char letter : {'a', 'b', 'c'}) {
        int whole = 0;
        const std::string line = "\t" + std::string(60, letter) + "\n";
        for (size_t at = text.find(line); at != text.npos; at = text.find(line, at + 1)) ++whole;
        EXPECT_EQ(whole, 50) << letter;
    }
    const size_t trace = text.find("\tbroken\n\n"), rule = text.rfind("\n" + std::string(117, '-'));
    const size_t place = text.find(Str(" (tests/client/app/RunLogTest.cpp:", brokenStands, ")\n"));
    EXPECT_TRUE(trace < place && place < rule && rule != text.npos) << text.substr(trace);
}
}
