#include "engine/device/LatestLines.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>

TEST(Log, KeepsTheBeginningOfWhatIsLong) {
    const Quiet quiet;
    const std::string fits(Log::LongestText, 'x');
    Log::Error("json:", fits, 7);
    Log::Error("json:", fits + "y", 7);
    Log::Error(fits.substr(1) + "字"); // a character is whole or missing
    EXPECT_EQ(quiet.Lines(), (std::vector<std::string>{"json:" + fits + "7", "json:" + fits + "... (2001 bytes)7",
                                                       fits.substr(1) + "... (2002 bytes)"}));
}

TEST(Log, StrangersHaveOnlySoManyLines) {
    const Quiet quiet;
    int left = 2;
    for (int i = 0; i < 4; ++i) {
        const Log::Ration ration(&left);
        Log::Error("stranger ", i);
        const Log::Ration none(nullptr);
        Log::Error("friend ", i);
    }
    EXPECT_EQ(quiet.Lines(),
              (std::vector<std::string>{"stranger 0", "friend 0", "stranger 1 (no more of these are logged)",
                                        "friend 1", "friend 2", "friend 3"}));
}

TEST(LatestLines, TheOldestGoWhenThereAreTooMany) {
    const Quiet quiet;
    LatestLines latest;
    for (size_t i = 0; i < LatestLines::Most + 5; ++i) Log::Info(i);
    EXPECT_EQ(latest.Count(), LatestLines::Most);
    EXPECT_EQ(latest.Get().front().text, "5");
    EXPECT_EQ(latest.Get(2, 1).at(0).text, "7");
    EXPECT_TRUE(latest.Get(LatestLines::Most + 1).empty());
    EXPECT_EQ(latest.Since(0).size(), LatestLines::Most);
    EXPECT_EQ(latest.Since(LatestLines::Most + 3).front().text, Str(LatestLines::Most + 3));
    latest.Clear();
    Log::Info("anew");
    EXPECT_EQ(latest.Since(0).at(0).index, static_cast<int32_t>(LatestLines::Most + 5));
}
