#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "practice/goods/Bag.h"
#include "practice/goods/Gift.h"
#include "practice/heroes/Heroes.h"
#include "tests/practice/PracticeTest.h"

using namespace practice;
using namespace proto;

namespace {
struct Trade {
    int count = 0;
};
DESCRIBE(Trade, count)

struct Bought {
    int count;
};

/// Costs a coin a piece, and has no more than five.
void Buy(Player& player, const CGChangeHeadFrameBuf& ask, Replies& replies) {
    Player& seller = player.world.Enter("guest seller");
    player.Of<Trade>().count += ask.headframeid();
    seller.Of<Trade>().count -= ask.headframeid();
    player.world.Of<Trade>().count += ask.headframeid();
    player.Pay(Gold, ask.headframeid());
    replies.Add(seller, GCChangeHeadFrameBuf());
    Announce(player, Bought{ask.headframeid()}, replies);
    replies.Add(GCChangeHeadFrameBuf());
}
void KeepLimit(Player&, const Bought& goods, Replies&) {
    if (goods.count > 5) throw Refused();
}
const Feature s_trade{Buy, KeepLimit};

std::vector<int> Numbers(const Replies& replies) {
    std::vector<int> numbers;
    for (const auto& [to, message] : replies.All()) numbers.push_back(MessageIdOf(*message));
    return numbers;
}

using FeatureTest = PracticeTest;

TEST_F(FeatureTest, ARefusedRequestLeavesNoTraceWithAnybody) {
    CGChangeHeadFrameBuf ask;
    ask.set_headframeid(5);
    player.Of<Profile>().currency[Gold] = 20;
    Ask(player, ask);
    EXPECT_EQ(player.Has(Gold), 15);

    ask.set_headframeid(6); // refused by whoever heard of it
    EXPECT_EQ(Numbers(Ask(player, ask)), std::vector{1501});
    ask.set_headframeid(16); // can't be paid
    EXPECT_EQ(Numbers(Ask(player, ask)), std::vector{1501});
    EXPECT_EQ(player.Has(Gold), 15);
    EXPECT_EQ(player.Of<Trade>().count, 5);
    EXPECT_EQ(world.Enter("guest seller").Of<Trade>().count, -5);
    EXPECT_EQ(world.Of<Trade>().count, 5);
}

TEST_F(FeatureTest, ChangedPropertiesAreToldOnceAndLast) {
    CGChangeHeadFrameBuf ask;
    ask.set_headframeid(1);
    const Replies replies = Ask(player, ask);
    EXPECT_EQ(Numbers(replies), (std::vector{1410, 1410, 1402}));
    const auto changes = replies.Find<GCPropertyChangedStringBuf>();
    EXPECT_EQ(changes->properties().size(), 1u);
    EXPECT_EQ(changes->properties().at(GOLD_ROLE_PROPERTY), "1999");
}

TEST_F(FeatureTest, AGiftRaisesThePlayerAsFarAsItsExperienceGoes) {
    const int64_t stamina = player.Has(Stamina);
    const Replies replies = Happen(player, [&](Replies& news) {
        Give(player, {.item = {{1003, 2}}, .experience = {{1, 50 + 100 + 7}}, .hero = {104}}, news);
    });
    EXPECT_EQ(Numbers(replies), (std::vector{1203, 1702, 2104, 2104, 1438, 1402}));
    const auto level = replies.Find<GCLevelUpBuf>();
    EXPECT_EQ(level->curlv(), 3);
    EXPECT_EQ(level->curexp(), 7);
    EXPECT_GT(player.Has(Stamina), stamina);
    EXPECT_EQ(player.Of<Bag>().items[1003], 5); // a new player has three
    EXPECT_EQ(player.Of<Heroes>().all.size(), 4u);
}
}
