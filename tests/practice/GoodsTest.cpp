#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/recruit_message_desc.pb.h"
#include "message/proto/shop_message_desc.pb.h"
#include "practice/goods/Bag.h"
#include "practice/goods/Recharge.h"
#include "practice/heroes/Heroes.h"
#include "tests/practice/PracticeTest.h"
#include <gtest/gtest.h>

using namespace practice;
using namespace proto;

namespace {
class GoodsTest : public PracticeTest {
protected:
    GoodsTest() { player.Of<Profile>().heroPlaces = 100; }
    bool Buy(int goods, int count = 1) {
        CGShopBuyBuf ask;
        ask.set_shopid(goods);
        ask.set_count(count);
        return Ask(player, ask).Find<GCShopBuyBuf>() != nullptr;
    }
    bool Use(int item, int count) {
        CGUseItemBuf ask;
        ask.set_index(item);
        ask.set_count(count);
        return !Ask(player, ask).All().empty() && !player.Of<Bag>().items.contains(item);
    }
    std::map<int, int>& Items() { return player.Of<Bag>().items; }
    std::map<int, int64_t>& Purse() { return player.Of<Profile>().currency; }
};
}

TEST_F(GoodsTest, GoodsRunOutAndComeBack) {
    Purse() = {{Gold, 100'000}, {Diamonds, 100}, {StarDust, 0}};
    Items().clear();
    EXPECT_TRUE(Buy(102, 3));
    EXPECT_FALSE(Buy(102, 3)) << "five a day";
    EXPECT_TRUE(Buy(102, 2));
    EXPECT_EQ(Items()[1003], 25);
    EXPECT_EQ(Purse()[Gold], 100'000 - 5 * 1500);
    EXPECT_FALSE(Buy(301)) << "no star dust";
    EXPECT_TRUE(Buy(109));
    world.Pass(world.UntilTomorrow());
    EXPECT_TRUE(Buy(102));
    Purse()[Diamonds] = 160;
    EXPECT_FALSE(Buy(109, 2)) << "two a week";
    world.Pass(7 * world.UntilTomorrow());
    EXPECT_TRUE(Buy(109, 2));
}

TEST_F(GoodsTest, ARefusalSaysWhy) {
    Purse() = {{Gold, 10}, {Diamonds, 0}};
    Items() = {{1001, 1}, {1004, 1}, {2001, 29}};
    player.Of<Recharges>().age = 12;
    const auto buy = [](int goods, int count) {
        auto ask = std::make_unique<CGShopBuyBuf>();
        ask->set_shopid(goods);
        ask->set_count(count);
        return ask;
    };
    const auto with = [](auto ask, int item) {
        ask->set_index(item);
        ask->set_count(1);
        return ask;
    };
    auto recharge = std::make_unique<CGRechargeBuf>();
    recharge->set_count(2250);
    const std::pair<std::unique_ptr<google::protobuf::Message>, std::string> cases[] = {
        {buy(102, 1), "1 1|2"},      // gold is missing
        {buy(101, 2), "24002 "},     // one a day
        {buy(105, 1), "24011 4|10"}, // for higher levels
        {buy(7, 1), "24003 "},       // there is no such thing
        {with(std::make_unique<CGUseItemBuf>(), 2001), "1 2|2001"},
        {with(std::make_unique<CGUseItemBuf>(), 1001), "24010 "},
        {with(std::make_unique<CGSellItemBuf>(), 1004), "24008 "},
        {with(std::make_unique<CGSellItemBuf>(), 1003), "1 2|1003"},
        {std::move(recharge), "20004 "},
    };
    for (const auto& [ask, words] : cases) {
        const auto refusal = Ask(player, *ask).Find<GCSystemMessageBuf>();
        ASSERT_TRUE(refusal) << words;
        EXPECT_EQ(Str(static_cast<int>(refusal->content()), ' ', refusal->args().empty() ? "" : refusal->args(0)),
                  words);
    }
}

TEST_F(GoodsTest, WhatMinorsHavePaidIsForgottenWithTheMonth) {
    const auto pass = [this](int days) {
        world.Pass(days * int64_t{24 * 3'600'000});
        LetTimePass(player);
        return player.Of<Recharges>().paidThisMonth;
    };
    player.Of<Recharges>().paidThisMonth = 150;
    EXPECT_EQ(pass(26), 150) << "from the fifth of October to its last day";
    EXPECT_EQ(pass(1), 0);
}

TEST_F(GoodsTest, ThingsAreUsedAndSold) {
    Items() = {{1006, 3}, {1005, 1}, {2001, 65}, {1009, 2}};
    Purse()[Gold] = 0;
    EXPECT_TRUE(Use(1006, 3));
    EXPECT_EQ(Purse()[Gold], 3000);
    const size_t heroes = player.Of<Heroes>().all.size();
    EXPECT_FALSE(Use(2001, 65)) << "five chips stay";
    EXPECT_EQ(Items()[2001], 5);
    EXPECT_EQ(player.Of<Heroes>().all.size(), heroes + 2);
    CGSellItemBuf sell;
    sell.set_index(1009);
    sell.set_count(3);
    EXPECT_TRUE(!Ask(player, sell).Find<GCRemoveItemBuf>()) << "more than there are";
    sell.set_count(2);
    EXPECT_TRUE(Ask(player, sell).Find<GCRemoveItemBuf>());
    EXPECT_EQ(Purse()[Gold], 3600);
}

TEST_F(GoodsTest, RecruitingCostsAndFillsTheChest) {
    const auto recruit = [this](int count) {
        CGRecruitBuf ask;
        ask.set_recruittype(1);
        ask.set_count(count);
        return Ask(player, ask).Find<GCRecruitInfoBuf>();
    };
    Purse()[Diamonds] = 1350 * 5 + 100;
    for (int i = 0; i < 5; ++i) EXPECT_EQ(recruit(10)->recruitinfo().recruititemlist_size(), 10);
    EXPECT_FALSE(recruit(1)) << "too dear";
    CGDrawFloorRewardBuf chest;
    chest.set_recruittype(1);
    EXPECT_TRUE(Ask(player, chest).Find<GCDrawFloorRewardBuf>());
    EXPECT_FALSE(Ask(player, chest).Find<GCDrawFloorRewardBuf>());
    EXPECT_EQ(Ask(player, CGOpenRecruitBuf()).Find<GCOpenRecruitBuf>()->curprogress(), 10) << "ten were over";
    player.Of<Profile>().heroPlaces = 55;
    Purse()[Diamonds] = 5000;
    EXPECT_FALSE(recruit(10)) << "no room";
    EXPECT_EQ(Purse()[Diamonds], 5000);
}
