#include "message/proto/human_message_desc.pb.h"
#include "tests/practice/PracticeTest.h"

using namespace practice;
using namespace proto;

namespace {
constexpr int64_t Minute = 60'000;
using StaminaTest = PracticeTest;

TEST_F(StaminaTest, ComesBackOneByOneUpToItsLimit) {
    player.Of<Profile>().currency[Stamina] = 97;
    LetTimePass(player);
    world.Pass(8 * Minute);
    const Replies replies = Ask(player, CGPowerTipsBuf());
    EXPECT_EQ(player.Has(Stamina), 98);
    EXPECT_EQ(replies.Find<GCPowerTipsBuf>()->nextrecovertime(), 4 * Minute);
    EXPECT_EQ(replies.Find<GCPowerTipsBuf>()->finishrecovertime(), 10 * Minute);
    world.Pass(10 * Minute);
    EXPECT_EQ(Ask(player, CGPowerTipsBuf()).Find<GCPowerTipsBuf>()->finishrecovertime(), 0);
    EXPECT_EQ(player.Has(Stamina), 100);
    world.Pass(60 * Minute);
    LetTimePass(player);
    EXPECT_EQ(player.Has(Stamina), 100);
}

TEST_F(StaminaTest, IsSoldForRisingPricesAFewTimesADay) {
    player.Of<Profile>().currency[Diamonds] = 279;
    for (const int paid : {30, 30, 60, 60}) {
        EXPECT_EQ(Ask(player, CGOpenBuyPowerDlgBuf()).Find<GCOpenBuyPowerDlgBuf>()->cost().amount(), paid);
        Ask(player, CGBuyPowerBuf());
    }
    EXPECT_TRUE(Ask(player, CGBuyPowerBuf()).Find<GCCostFailDlgBuf>()); // one short of the next hundred
    player.Of<Profile>().currency[Diamonds] = 1000;
    EXPECT_EQ(Ask(player, CGBuyPowerBuf()).Find<GCBuyPowerBuf>()->power(), 60);
    EXPECT_FALSE(Ask(player, CGBuyPowerBuf()).Find<GCBuyPowerBuf>());
    world.Pass(world.UntilTomorrow());
    EXPECT_TRUE(Ask(player, CGBuyPowerBuf()).Find<GCBuyPowerBuf>());
}
}
