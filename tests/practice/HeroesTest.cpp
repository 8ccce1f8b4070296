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
    EXPECT_TRUE(Raise(hero, 4)) << "it costs nothing to ask for what is there";
    EXPECT_FALSE(Raise(hero, 3));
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
    const auto count = [this] { return static_cast<int>(player.Of<Heroes>().all.size()); };
    player.Of<Profile>().currency[Diamonds] = 5000;
    const auto use = [](int item, int count) {
        auto ask = std::make_unique<CGUseItemBuf>();
        ask->set_index(item);
        ask->set_count(count);
        return ask;
    };
    auto ten = std::make_unique<CGRecruitBuf>();
    ten->set_recruittype(1);
    ten->set_count(10);
    struct Case {
        std::string what;
        std::unique_ptr<google::protobuf::Message> ask;
        int room, came;
        std::map<int, int> left;
    };
    const std::map<int, int> bag{{1004, 10}, {1014, 3}, {2003, 95}};
    const Case cases[] = {
        {"tokens", use(1004, 10), 5, 5, {{1004, 5}, {1014, 3}, {2003, 95}}},
        {"tokens for ten", use(1014, 3), 25, 20, {{1004, 10}, {1014, 1}, {2003, 95}}},
        {"chips", use(2003, 95), 2, 2, {{1004, 10}, {1014, 3}, {2003, 35}}},
        {"no room for a token", use(1004, 10), 0, 0, bag},
        {"no room for ten", use(1014, 3), 9, 0, bag},
        {"no room for chips", use(2003, 95), 0, 0, bag},
        {"no room for ten who were paid for", std::move(ten), 9, 0, bag},
    };
    for (const Case& one : cases) {
        const int before = count();
        player.Of<Profile>().heroPlaces = before + one.room;
        player.Of<Bag>().items = bag;
        const auto why = Ask(player, *one.ask).Find<GCSystemMessageBuf>();
        EXPECT_EQ(why ? int{why->content()} : 0, one.came ? 0 : int{NoRoomForHeroes}) << one.what;
        EXPECT_EQ(count(), before + one.came) << one.what;
        EXPECT_EQ(player.Of<Bag>().items, one.left) << one.what;
    }
    EXPECT_EQ(Has(Diamonds), 5000);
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
    player.Of<Profile>().currency[Diamonds] = 29;
    EXPECT_FALSE(Ask(player, CGKillCdSharedCrystalBuf()).Find<GCShowOptionDlgBuf>())
        << "nobody offers what is too dear";
    world.Pass(world.UntilTomorrow());
    EXPECT_EQ(PlaceOf(other), 5) << "a day is enough";
    EXPECT_FALSE(Ask(player, CGBuySharedCrystalItemBuf()).Find<GCShowOptionDlgBuf>());
    player.Of<Profile>().currency[MoonCrystal] = 50;
    const auto offer = Ask(player, CGBuySharedCrystalItemBuf()).Find<GCShowOptionDlgBuf>();
    EXPECT_EQ(offer->optiondlgtype(), OPTION_DLG_TYPE_BUY_SHARED_CRYSTAL_DEFAULT) << "the one that speaks of crystals";
    yes.set_tag(offer->tag());
    Ask(player, yes);
    EXPECT_EQ(Has(MoonCrystal), 0);
}
