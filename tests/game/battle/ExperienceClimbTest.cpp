#include "game/battle/results/ExperienceClimb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"

namespace {
class ExperienceClimbTest : public ClientTest {
    const ContentAssets m_assets;
};

TEST_F(ExperienceClimbTest, PassesALevelOnceAndEndsAtTheServersNumbers) {
    const auto steps = ExperienceClimb::Steps(1, 40, 30, 2, 20); // level 1 needs 50
    ASSERT_EQ(steps.size(), 55u);
    EXPECT_FLOAT_EQ(steps.front().Fill(), 0.8f);
    EXPECT_EQ(std::ranges::count(steps, 1, &ExperienceClimb::Step::level), 18);
    EXPECT_EQ(steps.back().level, 2);
    EXPECT_FLOAT_EQ(steps.back().Fill(), 0.2f);
}

TEST_F(ExperienceClimbTest, NothingClimbsPastTheLastLevel) {
    for (const ExperienceClimb::Step& step : ExperienceClimb::Steps(99, 0, 1'000'000, 99, 1'000'000)) {
        EXPECT_EQ(step.level, 99);
        EXPECT_EQ(step.Fill(), 0);
    }
}
}
