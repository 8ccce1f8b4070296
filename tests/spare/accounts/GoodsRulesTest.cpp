#include "spare/accounts/GoodsRules.h"
#include "tests/engine/Quiet.h"
#include <gtest/gtest.h>

TEST(GoodsRulesTest, WhatCantBeReadIsNow) {
    const WallClock::Time now{std::chrono::hours(24 * 20'000)};
    WallClock::Replace([now] { return now; });
    const Quiet log;
    const auto read = [](const char* range) { return GoodsBuyTimeLimitInfo{.timeRange = range}.GetTimeRange(); };

    const auto [start, end] = read("2026-01-31 05:00:00=2026-02-01 06:30:00");
    EXPECT_EQ(WallClock::Local(start).day, 31);
    EXPECT_EQ(end - start, std::chrono::minutes(25 * 60 + 30));
    EXPECT_TRUE(log.Lines().empty());

    EXPECT_EQ(read("2026-01-31 05:00:00"), std::pair(start, now));
    EXPECT_EQ(read("tomorrow=2026-02-01 06:30:00"), std::pair(now, now));
    EXPECT_EQ(read(""), std::pair(now, now));
    EXPECT_EQ(log.Lines().size(), 3u);
    WallClock::Replace(nullptr);
}
