#include "client/states/MemoryManager.h"
#include <gtest/gtest.h>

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
