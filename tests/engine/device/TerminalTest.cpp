#include "engine/device/Terminal.h"
#include "engine/object/Log.h"
#include <cstdio>
#include <cstdlib>
#include <gtest/gtest.h>

TEST(TerminalTest, PlayersReadOnlyWhatHasFailed) {
    const auto play = [] {
        Terminal::ShowFailuresOnly();
        Log::Subscribe([](const LogLine&) { throw std::runtime_error("the disk is full"); });
        Log::Info("a step");
        Log::Warning("a message from the server");
        {
            const Terminal::Silence silence;
            std::fputs("a library's words\n", stderr);
            Log::Error("unheard");
        }
        Log::Error("no file");
        Log::Write(LogLevel::Exception, "a window: no row");
        std::exit(0);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0),
                testing::Eq("the log misses lines: the disk is full\nno file\na window: no row\n"));
}
