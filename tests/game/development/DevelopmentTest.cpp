#include "client/time/Timer.h"
#include "game/development/CharacterDeveLop.h"
#include "game/development/Disenchant.h"
#include "game/development/QualityUp.h"
#include "game/development/SharedCrystal.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "game/heroes/HeroValues.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"

using namespace proto;

namespace {
class DevelopmentTest : public ClientTest {
protected:
    /// Heroes by their rows, numbered from 1.
    static void Gain(std::initializer_list<std::pair<int, int>> rowsAndLevels, CampType camp = SUN_CAMP) {
        GCHeroListBuf list;
        for (const auto& [row, level] : rowsAndLevels) {
            HeroInfo& hero = *list.add_heroinfolist();
            hero.set_uuid(list.heroinfolist_size() + 1000 * camp);
            hero.set_templateid(row);
            hero.set_quality(static_cast<HeroQuality>(row % 100));
            hero.set_level(level);
            hero.set_camptype(camp);
        }
        Say(list);
    }
    static void Lose(int64_t uuid) {
        GCRemoveHeroBuf lost;
        lost.set_uuid(uuid);
        Say(lost);
    }
    void Show(CardDevelopTab tab) {
        cards.ShowUIType = tab;
        cards.ResetCartItemData();
        cards.FreshData();
    }
    bool CanRise(int64_t uuid) { return cards.StateOf(uuid).RedPoint; }

    CharacterDeveLop& cards = Cards();
    QualityUp& up = QualityUp::Instance();
    const ContentAssets m_assets;
};

TEST_F(DevelopmentTest, ACardRisesOnlyWithAllWhoAreNeeded) {
    Gain({{202, 1}, {202, 1}}); // takes two more of the same camp and quality
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE);
    EXPECT_FALSE(CanRise(1001));

    GCAddHeroBuf another;
    another.mutable_heroinfo()->set_uuid(7);
    another.mutable_heroinfo()->set_templateid(1002);
    another.mutable_heroinfo()->set_quality(R_QUALITY);
    another.mutable_heroinfo()->set_camptype(SUN_CAMP);
    Say(another);
    EXPECT_TRUE(CanRise(1001)) << "the cards take the new one in by themselves";
    EXPECT_TRUE(cards.IsCanUpgrade(202));

    up.ChooseMainCard(1001);
    up.ChooseMaterialCardId(7);
    up.ChooseMaterialCardId(1002);
    EXPECT_EQ(std::pair(up.MaterialCardId1, up.MaterialCardId2), (std::pair<int64_t, int64_t>(7, 1002)));
    up.ChooseMaterialCardId(7);
    EXPECT_EQ(up.MaterialCardId1, 0);
    up.ChooseMainCard(1001); // lets go of all
    EXPECT_EQ(up.MainCardId, 0);
    EXPECT_FALSE(cards.StateOf(1002).Ok);
}

TEST_F(DevelopmentTest, WhoCantServeIsLocked) {
    Gain({{104, 1}, {104, 3}, {202, 1}});
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE);
    up.ChooseMainCard(1001);
    EXPECT_EQ(up.MaterialCardId2, QualityUp::NotNeeded);
    EXPECT_FALSE(cards.StateOf(1001).Lock1);
    EXPECT_FALSE(cards.StateOf(1002).Lock1);
    EXPECT_TRUE(cards.StateOf(1003).Lock1);
}

TEST_F(DevelopmentTest, OneKeyProposesTheLowestWithTwoOfTheirCampEach) {
    Gain({{202, 10}, {202, 8}, {202, 8}, {202, 3}, {202, 1}, {203, 9}, {203, 9}, {203, 9}});
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE);
    ASSERT_EQ(up.autoList.size(), 1u);
    EXPECT_EQ(up.autoList[0].MainCardId, 1001);
    EXPECT_EQ(up.autoList[0].MaterialId1, 1002);
    EXPECT_EQ(up.autoList[0].MaterialId2, 1003);

    GameServer server;
    up.autoList[0].IsChoosed = false; // the player keeps them
    up.AutoUpGrade();
    const auto wishes = server.Heard<CGHeroQualityUpBuf>();
    ASSERT_EQ(wishes.size(), 1u);
    EXPECT_TRUE(wishes[0].heroqualityupinfolist().empty());

    Lose(1002); // another device has let it go
    ASSERT_EQ(up.autoList.size(), 1u);
    EXPECT_EQ(up.autoList[0].MaterialId1, 1003);
    EXPECT_FALSE(up.autoList[0].IsChoosed) << "what the player keeps stays kept";
}

TEST_F(DevelopmentTest, WhoHasRisenIsHeldAgainstWhatItWasAtTheRequest) {
    Gain({{202, 1}, {202, 1}, {202, 1}});
    HeroInfo hero = *CharacterManager::GetCharacterByKey(1001);
    const auto tell = [&](const char* power) {
        (*hero.mutable_properties())[FIGHT_POWER_ROLE_PROPERTY] = power;
        CharacterManager::Instance().Keep(hero);
    };
    tell("100");
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE);
    up.ChooseMainCard(1001);
    GameServer server;
    up.SingleUpGrade();
    tell("150"); // which some servers do before they answer
    hero.set_templateid(203);
    GCHeroQualityUpBuf answer;
    *answer.add_heroinfolist() = hero;
    Say(answer);
    EXPECT_EQ(up.old.Power, 100);
    EXPECT_EQ(std::exchange(up.risen, 0), 1001);
    Say(answer);
    EXPECT_EQ(up.risen, 0) << "nobody rises twice by one request";

    up.autoList = {{.MainCardId = 1001, .MaterialId1 = 1002, .MaterialId2 = 1003}};
    up.AutoUpGrade();
    Say(answer);
    EXPECT_EQ(up.risen, 1001) << "one key asks for it too";
}

TEST_F(DevelopmentTest, EachWhoRisesIsHeldAgainstItself) {
    Gain({{202, 1}, {202, 1}, {202, 1}});
    const auto rise = [](int64_t uuid) {
        GCHeroQualityUpBuf answer;
        HeroInfo& hero = *answer.add_heroinfolist() = *CharacterManager::GetCharacterByKey(uuid);
        hero.set_templateid(hero.templateid() + 1);
        Say(answer);
    };
    for (const int64_t uuid : {1001, 1002, 1003}) {
        HeroInfo hero = *CharacterManager::GetCharacterByKey(uuid);
        (*hero.mutable_properties())[FIGHT_POWER_ROLE_PROPERTY] = Str(uuid);
        CharacterManager::Instance().Keep(hero);
    }
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE);
    GameServer server;
    for (const int64_t uuid : {1001, 1002}) { // the second before the first is answered
        up.MainCardId = uuid;
        up.SingleUpGrade();
    }
    rise(1001);
    EXPECT_EQ(up.old.Power, 1001);
    rise(1002);
    EXPECT_EQ(up.old.Power, 1002);
    up.autoList = {{.MainCardId = 1003, .MaterialId1 = 1001, .MaterialId2 = 1002}};
    up.AutoUpGrade();
    rise(1003);
    EXPECT_EQ(up.old.Power, 1003);
}

TEST_F(DevelopmentTest, WhoServesInALessonIsNobodyOfTheTeam) {
    GCFormationInfoBuf formations;
    Formation& team = *formations.add_formationlist();
    team.set_formationtype(1);
    for (const int64_t hero : {3001, 3002}) team.add_formationidlist(hero);
    Say(formations);
    Gain({{602, 8}, {502, 7}, {1302, 1}, {1402, 5}, {1403, 1}}, STARS_CAMP);
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE);
    std::vector<int64_t> order;
    for (const HeroMap::Hero& hero : QualityUp::SortForLesson(cards.GetShowDic(), 602)) order.push_back(hero->uuid());
    EXPECT_EQ(std::vector(order.begin(), order.begin() + 3), (std::vector<int64_t>{3001, 3003, 3004}))
        << "the spare ones follow, the lowest first";
}

TEST_F(DevelopmentTest, WhoIsGoneIsNoLongerChosen) {
    Gain({{501, 1}, {202, 1}, {202, 1}, {202, 1}});
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_DISENCHANT);
    Disenchant::Instance().ChooseDisenchantCard(1001);
    Lose(1001);
    EXPECT_TRUE(Disenchant::Instance().DisenchantList.empty());
    EXPECT_EQ(Disenchant::Instance().places[0], 0);
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE);
    up.ChooseMainCard(1002);
    up.ChooseMaterialCardId(1003);
    Lose(1003);
    EXPECT_EQ(up.MainCardId, 0);
}

TEST_F(DevelopmentTest, WhoStandsInTheCrystalIsPromisedNoLoss) {
    Gain({{202, 3}, {202, 20}});
    HeroInfo lent = *CharacterManager::GetCharacterByKey(1001);
    (*lent.mutable_properties())[HERO_SHARED_CRYSTAL_LEVEL_ROLE_PROPERTY] = "20";
    const HeroInfo& own = *CharacterManager::GetCharacterByKey(1002);
    EXPECT_EQ(HeroValues::Of(lent, 4, R_QUALITY)->Power, HeroValues::Of(own, 20, R_QUALITY)->Power);
    EXPECT_GT(HeroValues::Of(lent, 21, R_QUALITY)->Power, HeroValues::Of(own, 20, R_QUALITY)->Power);
}

TEST_F(DevelopmentTest, ReleasedCardsLeaveGapsThatTheNextOnesFill) {
    Gain({{501, 1}, {501, 3}, {501, 1}, {502, 1}}, STARS_CAMP);
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_DISENCHANT);
    EXPECT_EQ(cards.GetShowDic().size(), 3u) << "only the lowest can go";
    Disenchant& release = Disenchant::Instance();
    release.ChooseDisenchantCard(3001);
    release.ChooseDisenchantCard(3002);
    release.ChooseDisenchantCard(3001);
    release.ChooseDisenchantCard(3004);
    EXPECT_EQ(release.DisenchantList.size(), 1u);
    release.ChooseDisenchantCard(3003);
    EXPECT_EQ(release.places[0], 3003);
    EXPECT_EQ(release.places[1], 3002);
    EXPECT_EQ(release.DisenchantList, (std::vector<int64_t>{3002, 3003}))
        << "the server hears them as they were chosen";
    using Reward = std::vector<std::pair<int, int>>;
    EXPECT_EQ(release.RewardData(), (Reward{{6, 40}, {2, 37 + 75}, {5, 25 + 50}}));
}

TEST_F(DevelopmentTest, ChoicesOutliveALookAtAnotherCamp) {
    Gain({{501, 1}, {501, 1}, {202, 1}}, STARS_CAMP);
    const auto look = [&](int camp) {
        cards.ShowCampType = camp;
        cards.FreshData();
    };
    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_DISENCHANT);
    Disenchant& release = Disenchant::Instance();
    release.ChooseDisenchantCard(3001);
    look(SUN_CAMP);
    EXPECT_FALSE(release.RewardData().empty()) << "it goes all the same";
    release.ChooseDisenchantCard(3001);
    EXPECT_EQ(release.DisenchantList.size(), 0u) << "its place gives it back";
    look(0);
    release.ChooseDisenchantCard(3001);
    look(0);
    EXPECT_TRUE(cards.StateOf(3001).Ok) << "and who goes is marked";
    release.FreshAutoDisenchantLIst();
    EXPECT_EQ(release.DisenchantList.size(), 2u) << "nobody goes twice";

    Show(CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE);
    up.ChooseMainCard(3003);
    EXPECT_EQ(up.MainCardId, 3003);
    look(0);
    EXPECT_TRUE(cards.StateOf(3003).Ok);
    EXPECT_FALSE(cards.StateOf(3003).Lock1);
    look(SUN_CAMP);
    up.ChooseMainCard(3003);
    EXPECT_EQ(up.MainCardId, 0);
    look(0);
}

TEST_F(DevelopmentTest, TheCrystalHasPlacesToUseToBuyAndToWaitFor) {
    GCPropertyChangedStringBuf player;
    (*player.mutable_properties())[SHARED_CRYSTAL_MAX_ROLE_PROPERTY] = "4";
    (*player.mutable_properties())[SHARED_CRYSTAL_NUM_ROLE_PROPERTY] = "2";
    Say(player);
    Gain({{104, 9}, {202, 1}, {203, 1}});
    GCOpenSharedCrystalDlgBuf crystal;
    crystal.add_sharedcrystalherouuidlist(1001);
    for (int i = 0; i < 2; ++i) crystal.add_sharedcrystaliteminfolist()->set_index(i);
    crystal.mutable_sharedcrystaliteminfolist(0)->set_herouuid(1002);
    crystal.mutable_sharedcrystaliteminfolist(1)->set_cdtime(60'000);
    crystal.add_sharedcrystaliteminfolist()->set_index(9); // no such place
    Say(crystal);

    const SharedCrystal& shared = SharedCrystal::Instance();
    int changes = 0;
    EventFactoryClass::AddListener(OP_FRESH_CRYSTAL_SHARE_ITEMINFO, [&] { ++changes; });
    ASSERT_EQ(shared.shareItemState.size(), 4u);
    EXPECT_EQ(shared.ShareCount(), 1);
    EXPECT_TRUE(shared.shareItemState[1].CountDown);
    EXPECT_EQ(shared.shareItemState[1].timer->m_timerSpace.seconds, 60);
    EXPECT_TRUE(shared.IsNext(2));
    EXPECT_FALSE(shared.IsNext(3));
    EXPECT_EQ(shared.CrystalBagItems().size(), 1u);

    GCUpdateSharedCrystalInfoBuf left;
    left.mutable_sharedcrystaliteminfo()->set_index(0);
    Say(left);
    EXPECT_EQ(shared.CrystalBagItems().size(), 2u);

    GCUpdateSharedCrystalInfoBuf bought; // may come before the player's new number of places
    bought.mutable_sharedcrystaliteminfo()->set_index(2);
    Say(bought);
    EXPECT_FALSE(shared.IsNext(2));
    (*player.mutable_properties())[SHARED_CRYSTAL_NUM_ROLE_PROPERTY] = "3";
    Say(player);
    EXPECT_TRUE(shared.IsNext(3));

    bought.mutable_sharedcrystaliteminfo()->set_index(9);
    Say(bought);
    EXPECT_EQ(changes, 2) << "nothing is told of places that there are none of";

    (*player.mutable_properties())[SHARED_CRYSTAL_NUM_ROLE_PROPERTY] = "4";
    Say(player);
    EXPECT_FALSE(shared.shareItemState[3].Lock1) << "a server may say no more of it";

    GameServer server;
    Timer::DestroyAllTimer(true); // the time is over
    EXPECT_EQ(server.Heard<CGOpenSharedCrystalDlgBuf>().size(), 1u);
    EXPECT_TRUE(shared.shareItemState[1].CountDown) << "the server says when it is free again";
    Say(GCOpenSharedCrystalDlgBuf());
    EXPECT_FALSE(shared.shareItemState[1].CountDown) << "a place that isn't listed is closed";
}
}
