#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/recruit_message_desc.pb.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/goods/Bag.h"
#include "practice/heroes/Crystal.h"
#include "tests/practice/PracticeTest.h"
#include <gtest/gtest.h>

using namespace practice;
using namespace proto;

namespace {
class HeroesTest : public PracticeTest {
protected:
    int64_t Add(int row, int level = 1) {
        auto& all = player.Of<Heroes>().all;
        return all.emplace_back(Hero{.uuid = player.NewUuid(), .row = row, .level = level}).uuid;
    }
    int64_t Has(int currency) { return player.Has(currency); }
    bool Raise(int64_t hero, int level) {
        CGHeroLeveUpBuf ask;
        ask.set_uuid(hero);
        ask.set_uplevel(level);
        return Ask(player, ask).Find<GCHeroLeveUpBuf>() != nullptr;
    }
    bool Upgrade(int64_t hero, std::vector<int64_t> used) {
        CGHeroQualityUpBuf ask;
        HeroQualityUpInfo& wish = *ask.add_heroqualityupinfolist();
        wish.set_uuid(hero);
        for (const int64_t one : used) wish.add_resuuids(one);
        return Ask(player, ask).Find<GCHeroQualityUpBuf>() != nullptr;
    }
    int PlaceOf(int64_t hero, int index = 0) {
        CGPutSharedCrystalBuf ask;
        ask.set_herouuid(hero);
        ask.set_index(index);
        return Ask(player, ask).Find<GCUpdateSharedCrystalInfoBuf>() ? FindHero(player, hero).sharedLevel : -1;
    }
};
}

TEST_F(HeroesTest, LevelsCostWhatTheTableSaysAndComeBack) {
    player.Of<Profile>().currency = {{Gold, 1000}, {HeroExperience, 1000}, {Diamonds, 20}};
    const int64_t hero = Add(502);
    EXPECT_TRUE(Raise(hero, 4));
    EXPECT_EQ(Has(HeroExperience), 1000 - 25 - 50 - 85);
    EXPECT_EQ(Has(Gold), 1000 - 37 - 75 - 127);
    EXPECT_FALSE(Raise(hero, 4));
    EXPECT_FALSE(Raise(hero, 12)) << "too dear, and nothing of it is taken";
    EXPECT_EQ(Has(HeroExperience), 840);

    CGHeroBackLevelBuf back;
    back.set_uuid(hero);
    EXPECT_TRUE(Ask(player, back).Find<GCHeroBackLevelBuf>());
    EXPECT_EQ(Has(HeroExperience), 1000);
    EXPECT_EQ(Has(Gold), 1000);
    EXPECT_EQ(Has(Diamonds), 0) << "that is its price";
    EXPECT_EQ(FindHero(player, hero).level, 1);

    const int64_t released = Add(501, 4);
    CGHeroResolveBuf release;
    release.add_uuids(released);
    Ask(player, release);
    EXPECT_EQ(Has(Gold), 1000 + 37 + 75 + 127);
}

TEST_F(HeroesTest, ABreakthroughTakesItsThing) {
    player.Of<Profile>().currency = {{Gold, 10000}, {HeroExperience, 10000}};
    const int64_t hero = Add(502, 10);
    EXPECT_FALSE(Raise(hero, 11));
    player.Of<Bag>().items[1007] = 6;
    EXPECT_TRUE(Raise(hero, 11));
    EXPECT_EQ(player.Of<Bag>().items[1007], 1);
    EXPECT_FALSE(Raise(hero, 16)) << "its quality ends at 15";
}

TEST_F(HeroesTest, QualityRisesByTheRightOnes) {
    const int64_t hero = Add(104), twin = Add(104, 3), stranger = Add(404);
    EXPECT_FALSE(Upgrade(hero, {stranger}));
    EXPECT_FALSE(Upgrade(hero, {hero}));
    FindHero(player, twin).isLocked = true;
    EXPECT_FALSE(Upgrade(hero, {twin}));
    FindHero(player, twin).isLocked = false;
    const int64_t gold = Has(Gold);
    EXPECT_TRUE(Upgrade(hero, {twin}));
    EXPECT_EQ(FindHero(player, hero).row, 105);
    EXPECT_EQ(Has(Gold), gold + 37 + 75) << "what the other's levels had cost";
    EXPECT_THROW(FindHero(player, twin), Refused);
}

TEST_F(HeroesTest, HoweverHeroesComeTheyNeedRoom) {
    player.Of<Profile>().heroPlaces = static_cast<int>(player.Of<Heroes>().all.size()) + 1;
    player.Of<Profile>().currency[Diamonds] = 5000;
    auto& items = player.Of<Bag>().items;
    items = {{1004, 2}, {2003, 60}};
    CGUseItemBuf tokens, chips;
    tokens.set_index(1004);
    tokens.set_count(2);
    chips.set_index(2003);
    chips.set_count(60);
    CGRecruitBuf ten;
    ten.set_recruittype(1);
    ten.set_count(10);
    const size_t before = player.Of<Heroes>().all.size();
    for (const google::protobuf::Message* ask :
         std::initializer_list<const google::protobuf::Message*>{&tokens, &chips, &ten}) {
        const auto why = Ask(player, *ask).Find<GCSystemMessageBuf>();
        ASSERT_TRUE(why) << ask->GetDescriptor()->name();
        EXPECT_EQ(why->content(), static_cast<int>(NoRoomForHeroes));
    }
    EXPECT_EQ(player.Of<Heroes>().all.size(), before);
    EXPECT_EQ(items, (std::map<int, int>{{1004, 2}, {2003, 60}})) << "nothing is taken";
    EXPECT_EQ(Has(Diamonds), 5000);
    tokens.set_count(1);
    EXPECT_TRUE(Ask(player, tokens).Find<GCRecruitInfoBuf>());
}

TEST_F(HeroesTest, TheCrystalLendsTheFifthBestLevel) {
    player.Of<Heroes>().all.clear();
    for (const int level : {9, 8, 7, 6, 5}) Add(502, level);
    const int64_t small = Add(602, 2), other = Add(202);
    EXPECT_EQ(PlaceOf(player.Of<Heroes>().all[0].uuid), -1) << "the best set the level";
    EXPECT_EQ(PlaceOf(small), 5);
    EXPECT_EQ(PlaceOf(other), -1) << "the place is taken";

    CGRemoveSharedCrystalBuf leave;
    EXPECT_TRUE(Ask(player, leave).Find<GCUpdateSharedCrystalInfoBuf>());
    EXPECT_EQ(FindHero(player, small).sharedLevel, 0);
    EXPECT_EQ(PlaceOf(other), -1) << "it rests";

    const auto question = Ask(player, CGKillCdSharedCrystalBuf()).Find<GCShowOptionDlgBuf>();
    ASSERT_TRUE(question);
    CGSelectOptionBuf yes;
    yes.set_tag(question->tag());
    yes.set_selected(true);
    const int64_t diamonds = Has(Diamonds);
    Ask(player, yes);
    Ask(player, yes); // once more: pays once
    EXPECT_EQ(Has(Diamonds), diamonds - 30);
    EXPECT_EQ(PlaceOf(other), 5);
    EXPECT_TRUE(Ask(player, CGKillCdSharedCrystalBuf()).Find<GCUpdateSharedCrystalInfoBuf>())
        << "whose clock was late hears that the rest is over";

    Ask(player, leave);
    world.Pass(world.UntilTomorrow());
    EXPECT_EQ(PlaceOf(other), 5) << "a day is enough";
    player.Of<Profile>().currency[MoonCrystal] = 50;
    const auto offer = Ask(player, CGBuySharedCrystalItemBuf()).Find<GCShowOptionDlgBuf>();
    EXPECT_EQ(offer->optiondlgtype(), OPTION_DLG_TYPE_BUY_SHARED_CRYSTAL_DEFAULT) << "the one that speaks of crystals";
    yes.set_tag(offer->tag());
    Ask(player, yes);
    EXPECT_EQ(Has(MoonCrystal), 0);
}
