#include "game/heroes/CharacterManager.h"
#include "client/tables/DataBasePlus.h"
#include "game/badges/RedDotManage.h"
#include "game/heroes/HeroEvents.h"
#include "game/heroes/HeroLevelUp.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/item_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "tables/character_level_up.h"
#include "tests/client/ClientTest.h"
#include "tests/client/ContentAssets.h"
#include "tests/client/GameServer.h"
#include "tests/engine/Wait.h"

using namespace proto;

namespace {
HeroInfo Hero(int64_t uuid, int templateId, int level = 1, CampType camp = SUN_CAMP) {
    HeroInfo hero;
    hero.set_uuid(uuid);
    hero.set_templateid(templateId);
    hero.set_level(level);
    hero.set_camptype(camp);
    return hero;
}

class CharacterManagerTest : public ClientTest {
protected:
    static void Gain(std::initializer_list<HeroInfo> heroes) {
        GCHeroListBuf list;
        for (const HeroInfo& hero : heroes) *list.add_heroinfolist() = hero;
        Say(list);
    }
    static void Gain(const HeroInfo& hero) {
        GCAddHeroBuf gained;
        *gained.mutable_heroinfo() = hero;
        Say(gained);
    }
    static std::vector<int64_t> Uuids(const HeroMap& heroes) {
        std::vector<int64_t> uuids;
        for (const HeroMap::Hero& hero : heroes) uuids.push_back(hero->uuid());
        return uuids;
    }
    using List = std::vector<int64_t>;

    const ContentAssets m_assets;
};

TEST_F(CharacterManagerTest, TheBestHeroesStandFirst) {
    Gain({Hero(1, 104, 9), Hero(2, 105), Hero(3, 104, 20), Hero(4, 204, 5)});
    EXPECT_EQ(Uuids(CharacterManager::GetCharacterList()), (List{2, 4, 3, 1}));
}

TEST_F(CharacterManagerTest, AListThatComesAgainAddsOnlyWhatIsMissing) {
    const GameServer server;
    Gain({Hero(1, 104, 9)});
    const Quiet log;
    Gain({Hero(1, 104, 3), Hero(2, 104)});
    EXPECT_EQ(CharacterManager::GetCharacterByKey(1)->level(), 9);
    EXPECT_EQ(CharacterManager::GetCharacterList().size(), 2u);
    EXPECT_EQ(log.Lines(), (std::vector<std::string>{"角色已存在 key:1"}));

    ComeBack(); // what has happened during a break comes only with the next list
    EXPECT_EQ(CharacterManager::GetCharacterList().size(), 2u) << "a server may say nothing anew";
    const HeroMap::Hero shown = CharacterManager::GetCharacterByKey(1);
    Gain({Hero(1, 104, 12), Hero(3, 104)});
    Wait(1.1f);
    EXPECT_EQ(Uuids(CharacterManager::GetCharacterList()), (List{1, 3}));
    EXPECT_EQ(shown->level(), 12) << "screens hold on to it";

    NetworkManager::Send(CGPlayerCookieLoginBuf()); // somebody else logs in
    Gain({Hero(5, 104)});
    Say(GCSceneInfoBuf()); // a server may answer after it has told everything
    EXPECT_EQ(Uuids(CharacterManager::GetCharacterList()), List{5});
}

TEST_F(CharacterManagerTest, AListMayComeInSeveralMessages) {
    SayPlayer(42);
    Gain({Hero(1, 104)});
    for (const int64_t uuid : {2, 3}) Gain(Hero(uuid, 104));
    Engine::Reset(); // the next start

    const GameServer server;
    SayPlayer(42);
    Gain({Hero(1, 104), Hero(2, 104)});
    Gain({Hero(3, 104), Hero(4, 104)});
    Wait(2);
    const auto news = [] {
        List uuids;
        for (const HeroMap::Hero& hero : CharacterManager::GetCharacterList())
            if (CharacterManager::IsNew(hero->uuid())) uuids.push_back(hero->uuid());
        std::ranges::sort(uuids);
        return uuids;
    };
    EXPECT_EQ(news(), (List{2, 3}));

    bool wasAway = false;
    EventFactoryClass::AddListener(OP_RECIEW_CARD_DATA,
                                   [&] { wasAway = wasAway || !CharacterManager::GetCharacterByKey(3); });
    ComeBack();
    Gain({Hero(2, 104), Hero(5, 104)});
    Gain({Hero(3, 104), Hero(6, 104)});
    Gain({Hero(4, 104)});
    Wait(2);
    EXPECT_FALSE(wasAway) << "screens let go of whom the list lacks";
    EXPECT_EQ(news(), (List{2, 3, 5, 6}));
    EXPECT_FALSE(CharacterManager::GetCharacterByKey(1));
}

TEST_F(CharacterManagerTest, AllListsSeeWhatHappensToAHero) {
    HeroInfo hero = Hero(1, 104);
    (*hero.mutable_properties())[HP_ROLE_PROPERTY] = "860";
    Gain({hero, Hero(2, 104, 1, MOON_CAMP)});
    const std::shared_ptr<HeroMap> camp = CharacterManager::GetCharacterByCamp(SUN_CAMP);
    EXPECT_EQ(Uuids(*camp), List{1});

    GCHeroLeveUpBuf answer;
    hero.set_level(2);
    *answer.mutable_heroinfo() = hero;
    Say(answer);
    GCPropertyChangedStringBuf change;
    change.set_roletype(HERO);
    change.set_roleuuid(1);
    (*change.mutable_properties())[HP_ROLE_PROPERTY] = "937";
    (*change.mutable_properties())[999] = "1";
    Say(change);
    EXPECT_EQ(camp->Find(1)->level(), 2);
    EXPECT_EQ(camp->Find(1)->properties().at(HP_ROLE_PROPERTY), "937");
    EXPECT_EQ(camp->Find(1)->properties_size(), 1);

    EXPECT_EQ(CharacterManager::GetCharacterByCamp(0).get(), &CharacterManager::GetCharacterList());
}

TEST_F(CharacterManagerTest, ANewHeroIsNewUntilThePlayerLooksAtIt) {
    SayPlayer(42);
    Gain(Hero(7, 104)); // before the list
    Gain(Hero(8, 104));
    CharacterManager::FreshNewCards(8);

    Engine::Reset(); // the next start

    Gain({Hero(7, 104), Hero(8, 104)}); // before it is known whose they are
    SayPlayer(42);
    EXPECT_TRUE(CharacterManager::IsNew(7));
    EXPECT_FALSE(CharacterManager::IsNew(8));
}

TEST_F(CharacterManagerTest, TheDotGoesWithTheHeroWhomNobodyLookedAt) {
    const auto hasDot = [] { return RedDotManage::CheckRedPointStatus(MainInterfaceRPEntry::CardEntry); };
    const auto lose = [](int64_t uuid) {
        GCRemoveHeroBuf lost;
        lost.set_uuid(uuid);
        Say(lost);
    };
    SayPlayer(42);
    for (const int64_t uuid : {7, 8, 9}) Gain(Hero(uuid, 104));
    lose(7);
    EXPECT_TRUE(hasDot());
    lose(8);
    lose(9);
    EXPECT_FALSE(hasDot());

    Gain(Hero(10, 104));
    Engine::Reset(); // another device lets the hero go before the next start
    SayPlayer(42);
    Gain({Hero(1, 104)});
    EXPECT_FALSE(CharacterManager::HasNewCards());
}

TEST_F(CharacterManagerTest, NoServerListsHeroesWithoutEnd) {
    const Quiet quiet;
    for (int list = 0; list < 3; ++list) {
        GCHeroListBuf heroes;
        for (int i = 0; i < 5000; ++i) *heroes.add_heroinfolist() = Hero(5000 * list + i, 104);
        Say(heroes);
    }
    EXPECT_EQ(CharacterManager::GetCharacterList().size(), 10'000u);
}

class HeroLevelUpTest : public CharacterManagerTest {
protected:
    static void Own(int exp, int gold) {
        GCPropertyChangedStringBuf change;
        (*change.mutable_properties())[HERO_EXP_CURRENCY_ROLE_PROPERTY] = std::to_string(exp);
        (*change.mutable_properties())[GOLD_ROLE_PROPERTY] = std::to_string(gold);
        Say(change);
    }
    HeroLevelUp& press = HeroLevelUp::Instance();
};

TEST_F(HeroLevelUpTest, AHeldPressRisesAsFarAsThePlayerCanPay) {
    Own(25 + 50 + 84, 10'000); // the third level takes 85
    Gain({Hero(1, 104)});
    std::vector<MaterialType> lacking;
    EventFactoryClass::AddListener(OP_HERO_LEVELUP_FAIL, [&](MaterialType kind) { lacking.push_back(kind); });

    press.uplevel = 1;
    press.FreshBudget();
    for (int i = 0; i < 3; ++i) press.LevelUpDataChange(1);
    EXPECT_EQ(press.uplevel, 3);
    EXPECT_EQ(lacking, std::vector{MaterialType::OP_CHARACTER_EXP});
    EXPECT_EQ(press.budgetGold, 10'000 - 37 - 75);
    EXPECT_TRUE(press.CheckLevelUpData(1, false)); // the budget is not the player's purse
}

TEST_F(HeroLevelUpTest, ABreakthroughAlsoCostsAnItem) {
    constexpr int Level = 10;
    ASSERT_TRUE(HeroLevelUp::IsConfirm(Level));
    Own(1'000'000, 1'000'000);
    std::vector<MaterialType> lacking;
    EventFactoryClass::AddListener(OP_HERO_LEVELUP_FAIL, [&](MaterialType kind) { lacking.push_back(kind); });
    EXPECT_FALSE(press.CheckLevelUpData(Level, false));
    EXPECT_EQ(lacking, std::vector{MaterialType::OP_CHARACTER_ELSE});

    const auto& step = DataBasePlus::GetDicInt<character_level_upCSVData>().At(Level);
    GCItemUpdateBuf bag;
    bag.mutable_item()->set_templateid(static_cast<int>(step.materialid3));
    bag.mutable_item()->set_count(static_cast<int>(step.material3));
    Say(bag);
    EXPECT_TRUE(press.CheckLevelUpData(Level, false));
}

TEST_F(HeroLevelUpTest, ThePreviewIsWhatTheNextLevelBrings) {
    Gain({Hero(1, 104)});
    Own(25, 37);
    press.uplevel = 1;
    press.FreshBudget();
    press.LevelUpDataChange(1);
    EXPECT_EQ(press.preview.Hp, 1462);    // ((1 + 0.09) * 1.45 + 0.12) * 860
    EXPECT_EQ(press.preview.Attack, 273); // ((1 + 0.08) * 1.45 + 0.12) * 162
    EXPECT_EQ(press.preview.Defend, 67);  // ((1 + 0.07) * 1.45 + 0.12) * 40
    EXPECT_EQ(press.preview.Power, 721);  // 146.2 + 273 + 301.5
}
}
