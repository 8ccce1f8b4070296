#include "client/replay/RandomService.h"
#include "tests/client/ClientTest.h"
#include <limits>
#include <set>

namespace {
using RandomServiceTest = ClientTest;
constexpr int Lowest = std::numeric_limits<int>::min(), Highest = std::numeric_limits<int>::max();
}

TEST_F(RandomServiceTest, WhatItDrewComesAgain) {
    std::vector<int32_t> drawn;
    RandomService::OnRandomCreat().Add([&](int number) { drawn.push_back(number); });
    std::set<int> without, with;
    for (int i = 0; i < 500; ++i) {
        without.insert(RandomService::Range(1, 3));
        with.insert(RandomService::GetRandReal(1, 3));
    }
    EXPECT_EQ(without, (std::set{1, 2}));
    EXPECT_EQ(with, (std::set{1, 2, 3}));
    EXPECT_EQ(RandomService::Range(5, 5), 5);
    EXPECT_EQ(RandomService::GetRandReal(Highest, Highest), Highest);

    drawn.clear();
    const float part = RandomService::Range01();
    const int any = RandomService::Range(Lowest, Highest);
    ASSERT_EQ(drawn.size(), 2u);
    EXPECT_TRUE(drawn[0] >= 0 && drawn[0] <= 10000) << drawn[0];

    RandomService::SetRandomList(std::vector(drawn));
    EXPECT_EQ(RandomService::Range01(), part);
    EXPECT_EQ(RandomService::GetRandomListCount(), 1u);
    EXPECT_EQ(RandomService::Range(0, 2), any) << "whatever is asked for";
    EXPECT_EQ(drawn.size(), 2u) << "nothing is recorded twice";
    EXPECT_THROW(RandomService::Range(0, 2), std::runtime_error);
}

TEST_F(RandomServiceTest, FixedSequencesAreTheSameEverywhere) {
    RandomService::FixRandom luck(1);
    EXPECT_EQ(luck.Range(5, 5), 5);
    EXPECT_EQ(luck.GetFixRandom(), 58598);
    EXPECT_EQ(luck.GetFixRandom(), (58598LL * 9301 + 49297) % 233280);
    for (int i = 0; i < 100; ++i) {
        const int number = luck.Range(Lowest, Highest);
        EXPECT_LT(number, Highest);
        const int small = luck.Range(-2, 2);
        EXPECT_TRUE(small >= -2 && small < 2) << small;
    }

    struct {
        int seed, a, b, c, next;
    } const cases[] = {
        {Highest, 2, 0, 1000, 2}, // the product wraps to -2
        {-7, 1, 0, 0, 7},
        {Lowest, 1, 0, -1, 0},
        {Lowest, 1, 0, 0, Highest},
    };
    for (const auto& [seed, a, b, c, next] : cases) {
        luck.SetFixRandomSeed(seed);
        luck.SetFixRandomParm(a, b, c);
        EXPECT_EQ(luck.GetFixRandom(), next) << seed << ' ' << c;
        EXPECT_EQ(luck.m_RandomSeed, next);
    }
}
