#include "practice/heroes/Heroes.h"
#include "client/scripts/ScriptFunctions.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Toggle.h"
#include "game/battle/figures/RenderRole.h"
#include "game/battle/figures/RoleManage.h"
#include "game/campaign/WorldMap2Window.h"
#include "game/development/QualityUp.h"
#include "game/development/SharedCrystal.h"
#include "game/formation/GetReadyManager.h"
#include "game/heroes/CharacterManager.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "practice/Player.h"
#include "practice/goods/Bag.h"
#include "practice/heroes/Crystal.h"
#include "tests/client/GameServer.h"
#include "tests/client/assets/References.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"
#include <set>

namespace {
/// Heroes of all camps and qualities, and enough to raise them.
void Company(practice::Player& me) {
    auto& all = me.Of<practice::Heroes>().all;
    all.clear();
    const std::pair<int, int> rows[] = {{106, 24}, {1204, 21}, {405, 18}, {304, 15}, {805, 12}, {704, 10},
                                        {203, 9},  {1103, 9},  {502, 8},  {602, 5},  {1002, 3}, {1302, 1},
                                        {104, 1},  {104, 1},   {304, 1},  {202, 1},  {202, 1},  {202, 1}};
    for (const auto& [row, level] : rows) all.push_back({.uuid = me.NewUuid(), .row = row, .level = level});
    WinMissions(me, 10110);
    me.Of<practice::Profile>().level = 12;
    me.Of<practice::Profile>().currency[practice::Gold] = 60'000;
    me.Of<practice::Profile>().currency[practice::HeroExperience] = 40'000;
    me.Of<practice::Profile>().currency[practice::Diamonds] = 300;
    me.Of<practice::Bag>().items[1007] = 20;
}

/// The server tells a hero's new value by itself.
void SayOf(int64_t hero, proto::RoleProperty property, const std::string& value) {
    proto::GCPropertyChangedStringBuf change;
    change.set_roletype(proto::HERO);
    change.set_roleuuid(hero);
    (*change.mutable_properties())[property] = value;
    Say(change);
}
}

TOUR(HeroesAreChosenByTheirCamps) {
    i.Enter(Company);
    i.Press("main02Window/CardEntry_btn_3");
    i.See("CardListWindow/add_txt");
    i.Wait(1);
    i.Shoot("heroes");
    i.CantSee("CardListWindow/arrow2_img");
    for (const auto& [name, functions] : ScriptFunctions::All())
        if (name == "CardListWindow") functions.front().call({});
    i.See("CardListWindow/arrow2_img");
    i.CantSee("CardListWindow/arrow1_img");
    i.Press("CardListWindow/camp_2_button_nilc/camp_btn");
    i.Wait(0.5f);
    i.Shoot("heroes_camp");
    i.Press("CardListWindow/camp_all_button_nilc/camp_btn");
    i.Press("CardListWindow/switch_toggle");
    i.Wait(0.5f);
    i.Shoot("heroes_heads");
    i.Press("CardListWindow/back_btn");
    i.See("Main01Window");
}

TOUR(AHeroRisesByTapsByHoldingAndByABreakthrough) {
    i.Enter(Company);
    const auto level = [this](int hero) {
        return i.Me().Of<practice::Heroes>().all.at(static_cast<size_t>(hero)).level;
    };
    i.Press("main02Window/CardEntry_btn_3");
    i.Press("CardListWindow/common_card_nilc[0]/click_btn");
    i.See("CharacterDetailWindow/card_name_txt", "螢");
    i.Wait(1);
    i.Shoot("hero");
    i.Press("CharacterDetailWindow/upgrade_btn");
    i.See("CharacterDetailWindow/level_txt", " / 25");
    EXPECT_EQ(level(0), 25);
    SayOf(CharacterManager::Instance().ChooseUUID, proto::FIGHT_POWER_ROLE_PROPERTY, "98765");
    i.See("CharacterDetailWindow/power_txt", "98765");
    i.Press("CharacterDetailWindow/skill_2");
    i.See("SkillTipsWindow/skill_name_txt");
    i.Wait(0.5f);
    i.Shoot("skill");
    i.Touch({40, 40});
    const int held = AllReferences();
    i.Press("CharacterDetailWindow/right_arrow_btn");
    i.Press("CharacterDetailWindow/left_arrow_btn");
    EXPECT_EQ(AllReferences(), held);
    for (int next = 0; next < 5; ++next) i.Press("CharacterDetailWindow/right_arrow_btn");
    i.See("CharacterDetailWindow/level_txt", " / 10");
    i.Press("CharacterDetailWindow/upgrade_btn");
    i.See("CharacterDetailWindow/breakthrough_panel");
    i.Wait(0.5f);
    i.Shoot("breakthrough");
    i.Press("CharacterDetailWindow/yes_btn");
    i.See("CharacterDetailWindow/level_up_panel");
    i.Wait(1.5f);
    i.Shoot("breakthrough_done");
    i.Press("CharacterDetailWindow/black_bg_btn");
    i.Hold("CharacterDetailWindow/upgrade_btn", 0.5f);
    i.See("CharacterDetailWindow/level_txt", " / 14");
    i.Wait(0.2f);
    EXPECT_EQ(level(5), 14);
    i.Press("CharacterDetailWindow/right_arrow_btn");
    i.Hold("CharacterDetailWindow/upgrade_btn", 1); // up to the breakthrough
    i.See("CharacterDetailWindow/breakthrough_panel");
    i.Wait(0.2f);
    EXPECT_EQ(i.Read("CharacterDetailWindow/breakthrough_panel/life_txt"),
              i.Read("CharacterDetailWindow/life_attributes_infor_nilc/now_txt"));
    i.Press("CharacterDetailWindow/no_btn");
    i.Press("CharacterDetailWindow/back_btn");
    i.See("CardListWindow");
}

TOUR(AHeroWhoseAnswerGotLostRisesAgain) {
    i.Expect("has no answer");
    i.Enter(Company);
    i.Press("main02Window/CardEntry_btn_3");
    i.Press("CardListWindow/common_card_nilc[1]/click_btn");
    i.network.server.trouble.never = 100;
    i.Press("CharacterDetailWindow/upgrade_btn");
    i.Press("CharacterDetailWindow/right_arrow_btn");
    i.Press("CharacterDetailWindow/left_arrow_btn");
    i.Wait(2);
    i.network.server.trouble = {};
    i.See("CharacterDetailWindow/level_txt", " / 21");
    i.Wait(18); // the link is taken for dead, and made anew
    i.See("CharacterDetailWindow/level_txt", " / 22");
    i.Press("CharacterDetailWindow/upgrade_btn");
    i.See("CharacterDetailWindow/level_txt", " / 23");
}

TOUR(OnlyWhoHasRisenCheers) {
    i.Enter(Company);
    i.Press("main02Window/CardEntry_btn_3");
    i.Press("CardListWindow/common_card_nilc[0]/click_btn");
    i.network.hears = false;
    i.Press("CharacterDetailWindow/upgrade_btn");
    i.Press("CharacterDetailWindow/right_arrow_btn");
    i.network.hears = true;
    proto::GCHeroLeveUpBuf risen;
    *risen.mutable_heroinfo() = *CharacterManager::GetCharacterList()[0];
    risen.mutable_heroinfo()->set_level(25);
    Say(risen);
    i.Step();
    i.CantSee("CharacterDetailWindow/raise_kavro");
}

TOUR(TheArrowsLeadOnAfterAnotherHeroHasGone) {
    i.Enter(Company);
    i.Press("main02Window/CardEntry_btn_3");
    i.Press("CardListWindow/common_card_nilc[1]/click_btn");
    i.Press("CharacterDetailWindow/right_arrow_btn");
    const std::string next = i.Read("CharacterDetailWindow/card_name_txt");
    i.Press("CharacterDetailWindow/left_arrow_btn");
    proto::GCRemoveHeroBuf lost; // another device lets him go
    lost.set_uuid(CharacterManager::GetCharacterList()[0]->uuid());
    Say(lost);
    i.Press("CharacterDetailWindow/right_arrow_btn");
    i.See("CharacterDetailWindow/card_name_txt", next);
}

TOUR(WhoStandsInTheCrystalIsPromisedGains) {
    i.Enter([](practice::Player& me) {
        Company(me);
        auto& all = me.Of<practice::Heroes>().all;
        me.Of<practice::Crystal>().places = {{.hero = all[2].uuid}};
        all[2].sharedLevel = 20;
    });
    i.Press("main02Window/CardEntry_btn_3");
    i.Press("CardListWindow/common_card_nilc[2]/click_btn");
    i.See("CharacterDetailWindow/level_txt", " / 18");
    EXPECT_EQ(i.Read("CharacterDetailWindow/life_attributes_infor_nilc/now_txt"), "") << "its own level brings nothing";
    i.Wait(0.5f);
    i.Shoot("hero_in_crystal");
}

TOUR(AHeldHeroBelongsToItsFinger) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.GoToFormation();
    i.PlaceThreeHeroes();
    const auto at = [](const char* control) { return PlaceOf(*FindControl(control).node); };
    const auto move = [&](PointerInput::Kind kind, Vec2 where, int finger) {
        Pointers::Push({.kind = kind, .position = where, .pointer = finger});
        i.Step();
    };
    const auto placed = [] { return Lineup().GetNodeObjs(); };
    const GetReadyManager::Places before = placed();
    const Vec2 first = at("GetReadyWindow/place_0"), second = at("GetReadyWindow/place_1"), thumb{30, 300};

    // A thumb rests at the edge, and another finger changes two heroes' places.
    move(PointerInput::Down, thumb, 0);
    move(PointerInput::Down, first, 1);
    for (const float part : {0.3f, 0.6f, 1.f}) move(PointerInput::Move, first + (second - first) * part, 1);
    move(PointerInput::Down, at("GetReadyWindow/place_2"), 2); // a third one presses somebody else meanwhile
    move(PointerInput::Lost, at("GetReadyWindow/place_2"), 2);
    move(PointerInput::Up, second, 1);
    move(PointerInput::Lost, second, 1);
    EXPECT_EQ(placed(), (GetReadyManager::Places{before[1], before[0], before[2]}));

    // A tap may slip a little.
    move(PointerInput::Down, first, 1);
    move(PointerInput::Move, first + Vec2{2, 1}, 1);
    move(PointerInput::Up, first + Vec2{2, 1}, 1);
    EXPECT_EQ(placed()[0], 0);

    // The fight begins while somebody is still held.
    move(PointerInput::Down, second, 1);
    move(PointerInput::Move, second + Vec2{60, 60}, 1);
    const auto figure = [&] { return RoleManage::Instance().GetRoleByUUID(before[0])->Render->Node().LocalPosition(); };
    EXPECT_NE(figure(), Vec3());
    move(PointerInput::Lost, thumb, 0);
    i.Press("GetReadyWindow/ready_btn");
    EXPECT_EQ(figure(), Vec3());
}

TOUR(WhoIsGoneAfterABreakLeavesTheFormation) {
    i.Enter([](practice::Player& me) { WinMissions(me, 10101); });
    i.GoToFormation();
    i.PlaceThreeHeroes();
    i.network.isReachable = false;
    i.network.Break();
    i.See("ReconnectWindow");
    auto& all = i.Me().Of<practice::Heroes>().all; // another device lets him go
    all.erase(all.begin());
    i.network.isReachable = true;
    i.CantSee("ReconnectWindow");
    i.CantSee("GetReadyWindow/place_0");
    i.Press("GetReadyWindow/ready_btn");
    i.Press("WarWindow/Button_skip");
}

TOUR(AFightNeedsOneToSixHeroes) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10101);
        for (const int row : {104, 202, 204, 302, 404})
            me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = row});
    });
    i.GoToFormation();
    i.Press("GetReadyWindow/ready_btn");
    i.See("UIPromptCenterWindow/prompt_txt", "隊伍裡一個人也沒有。");
    for (int hero = 0; hero < 7; ++hero) i.Press(Str("GetReadyWindow/getready_card_nilc[", hero, "]/click_btn"));
    i.See("UIPromptCenterWindow/prompt_txt", "上場的人滿了。");
    i.Press("GetReadyWindow/getready_card_nilc[0]/click_btn"); // makes room
    i.See("GetReadyWindow/getready_card_nilc[7]/lock_nilc");
    i.Press("GetReadyWindow/getready_card_nilc[7]/click_btn");
    i.See("UIPromptCenterWindow/prompt_txt", "這位英雄已經在隊裡了。");
    i.Shoot("formation_twin");
    for (const char* back : {"GetReadyWindow/back_btn", "GameLevel2Window/back_btn"}) i.Press(back);

    i.Open("WarEmbattleWindow");
    WorldMap2Window::CloseWindow(); // nobody comes here from there
    i.Press("WarEmbattleWindow/GetReady");
    i.See("UIPromptCenterWindow/prompt_txt", "隊伍裡一個人也沒有。");
    for (int hero = 0; hero < 7; ++hero) i.Press(Str("WarEmbattleWindow/embattle_hero_nilc[", hero, "]"));
    i.See("UIPromptCenterWindow/prompt_txt", "上場的人滿了。");
    i.Press("WarEmbattleWindow/GetReady");
    i.See("WarWindow/Button_skip");
    EXPECT_EQ(RoleManage::Instance().HeroList().size(), 6u);
    i.Wait(3);
    i.Shoot("old_formation_fights");
    i.Press("WarWindow/Button_skip");
    i.CantSee("WarWindow");
}

TOUR(QualityRisesByHandAndByOneKey) {
    i.Enter(Company);
    const auto rows = [this] {
        std::multiset<int> all;
        for (const practice::Hero& hero : i.Me().Of<practice::Heroes>().all) all.insert(hero.row);
        return all;
    };
    i.Press("main02Window/StarEntry_btn_4");
    i.See("CardUpgradeWindow");
    i.Wait(1);
    i.Shoot("upgrade");
    i.Press("CardDevelopWindow/develop_card_nilc[1]/click_btn");
    i.Press("CardDevelopWindow/develop_card_nilc[16]/click_btn");
    i.Wait(0.5f);
    i.Shoot("upgrade_chosen");
    i.Press("CardUpgradeWindow/upgrade_btn");
    i.Wait(0.5f);
    i.Shoot("upgrade_confirm");
    i.Press("CardUpgradeWindow/yes_btn");
    i.See("CardUpgradeWindow/success_panel");
    i.Wait(1);
    i.Shoot("upgrade_done");
    EXPECT_EQ(rows().count(305), 1u);
    i.Press("CardUpgradeWindow/black_bg_btn");
    i.Press("CardUpgradeWindow/upgrade_in_one_btn");
    i.Wait(0.5f);
    i.Shoot("upgrade_all");
    i.Press("CardUpgradeWindow/auto_yes_btn");
    i.CantSee("CardUpgradeWindow/upgrade_in_one_panel");
    i.Wait(0.2f);
    EXPECT_EQ(rows().count(503) + rows().count(1003), 2u);
}

TOUR(HeroesGoBackToTheFirstLevelOrLeave) {
    i.Enter([](practice::Player& me) {
        Company(me);
        for (const int level : {1, 3, 1})
            me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = 501, .level = level});
    });
    i.Press("main02Window/StarEntry_btn_4");
    i.Press("CardDevelopWindow/reset_tgl");
    i.Press("CardDevelopWindow/develop_card_nilc[1]/click_btn");
    i.Wait(0.5f);
    i.Shoot("reset");
    i.Press("CardResetWindow/reset_btn");
    i.Wait(0.5f);
    i.Shoot("reset_confirm");
    i.Press("CardResetWindow/yes_btn");
    i.See("GetItemWindow");
    i.Press("GetItemWindow/shut_down_btn");

    i.Press("CardDevelopWindow/disenchant_tgl");
    i.Press("CardDevelopWindow/develop_card_nilc[1]/click_btn");
    i.Press("CardDisenchantWindow/disenchant_in_one_btn");
    i.Wait(0.5f);
    i.Shoot("release");
    const size_t before = i.Me().Of<practice::Heroes>().all.size();
    i.Press("CardDisenchantWindow/disenchant_btn");
    i.Wait(0.5f);
    i.Shoot("release_confirm");
    i.Press("CardDisenchantWindow/yes_btn");
    i.See("GetItemWindow");
    i.Press("GetItemWindow/shut_down_btn");
    EXPECT_EQ(i.Me().Of<practice::Heroes>().all.size(), before - 3);
    i.Press("CardDevelopWindow/back_btn");
    i.See("Main01Window");
}

TOUR(TheOpenTabStaysOpen) {
    i.Enter(Company);
    i.Press("main02Window/StarEntry_btn_4");
    i.See("CardUpgradeWindow");
    i.Press("CardDevelopWindow/upgrade_tgl");
    EXPECT_TRUE(FindControl("CardDevelopWindow/upgrade_tgl").node->Get<Toggle>()->IsOn());
    i.Press("CardDevelopWindow/reset_tgl");
    i.See("CardResetWindow");
}

TOUR(TheCrystalLendsItsLevel) {
    i.Enter(Company);
    i.Press("main02Window/StarEntry_btn_4");
    i.Press("CardDevelopWindow/crystal_tgl");
    i.See("CrystalWindow/card_in_crystal_txt", "0 / 1");
    i.Press("CrystalWindow/crystal_place_nilc[0]/click_btn");
    i.Press("CrystalWindow/develop_card_nilc[5]/click_btn");
    i.Wait(0.5f);
    i.Shoot("crystal_pick");
    i.Press("CrystalWindow/select_yes_btn");
    i.See("CrystalWindow/result_nilc");
    i.Wait(0.5f);
    i.Shoot("crystal_result");
    i.Touch({40, 40});
    i.See("CrystalWindow/card_in_crystal_txt", "1 / 1");
    i.Press("CrystalWindow/crystal_place_nilc[1]/click_btn");
    i.Press("UIPromptPopWindow/confirm_btn");
    i.See("CrystalWindow/card_in_crystal_txt", "1 / 2");
    i.Press("CrystalWindow/crystal_place_nilc[0]/click_btn");
    i.Wait(0.5f);
    i.Shoot("crystal_leave");
    i.Press("CrystalWindow/yes_btn");
    i.See("CrystalWindow/card_in_crystal_txt", "0 / 2");
    i.Wait(0.5f);
    i.Shoot("crystal");
    i.Press("CardDevelopWindow/back_btn");
    i.See("Main01Window");
}

TOUR(TheCrystalIsAsTheServerSaysAfterABreakAndForSomebodyElse) {
    i.Enter(Company);
    i.Press("main02Window/StarEntry_btn_4");
    i.Press("CardDevelopWindow/crystal_tgl");
    i.See("CrystalWindow/card_in_crystal_txt", "0 / 1");
    i.network.isReachable = false;
    i.network.Break();
    i.See("ReconnectWindow");
    i.Me().Of<practice::Crystal>().places = {{.hero = i.Me().Of<practice::Heroes>().all.back().uuid}};
    i.network.isReachable = true;
    i.CantSee("ReconnectWindow");
    i.See("CrystalWindow/card_in_crystal_txt", "1 / 1");
    i.Press("CrystalWindow/crystal_place_nilc[0]/click_btn");
    i.Press("CrystalWindow/yes_btn");
    i.See("CrystalWindow/count_down_nilc"); // the place rests

    i.EnterElsewhere();
    i.Prepare(Company, 2);
    i.Press("MainLoginWindow/start_btn");
    i.Press("main02Window/StarEntry_btn_4");
    i.Press("CardDevelopWindow/crystal_tgl");
    i.See("CrystalWindow/card_in_crystal_txt", "0 / 1");
    i.CantSee("CrystalWindow/count_down_nilc");
}

TOUR(TheCrystalsAnswerMayBeWholeAndTheNewLevelLater) {
    i.Enter(Company);
    i.Press("main02Window/StarEntry_btn_4");
    i.Press("CardDevelopWindow/crystal_tgl");
    i.Press("CrystalWindow/crystal_place_nilc[0]/click_btn");
    i.Press("CrystalWindow/develop_card_nilc[5]/click_btn");
    const int64_t hero = SharedCrystal::Instance().ChooseShareBagID;
    i.network.hears = false;
    i.Press("CrystalWindow/select_yes_btn");
    i.Wait(0.1f);
    i.network.hears = true;
    proto::GCOpenSharedCrystalDlgBuf crystal;
    crystal.add_sharedcrystaliteminfolist()->set_herouuid(hero);
    Say(crystal);
    i.See("CrystalWindow/result_nilc");
    SayOf(hero, proto::HERO_SHARED_CRYSTAL_LEVEL_ROLE_PROPERTY, "21");
    i.See("CrystalWindow/result_nilc/new_card_nilc/card_num_txt", "21級");
}

TOUR(ACrystalsQuestionDoesntFollowThePlayer) {
    i.Enter(Company);
    i.Press("main02Window/StarEntry_btn_4");
    i.Press("CardDevelopWindow/crystal_tgl");
    i.See("CrystalWindow/crystal_place_nilc[1]");
    i.network.server.trouble.late = 100;
    i.Press("CrystalWindow/crystal_place_nilc[1]/click_btn");
    i.Press("CardDevelopWindow/back_btn");
    i.network.server.trouble = {};
    i.Wait(6);
    i.CantSee("UIPromptPopWindow");
}

TOUR(AnswersToTheHeroScreensMayComeLateAndTwice) {
    i.Enter(Company);
    i.Press("main02Window/StarEntry_btn_4");
    i.Press("CardDevelopWindow/develop_card_nilc[1]/click_btn");
    i.Press("CardDevelopWindow/develop_card_nilc[16]/click_btn");
    i.Press("CardUpgradeWindow/upgrade_btn");
    const int64_t rising = QualityUp::Instance().MainCardId;
    i.network.hears = false;
    i.Press("CardUpgradeWindow/yes_btn");
    i.Press("CardUpgradeWindow/large_card_btn"); // the player thinks better of it, too late
    i.CantSee("CardUpgradeWindow/card_chosed_nilc");
    i.network.hears = true;
    proto::GCHeroQualityUpBuf risen;
    proto::HeroInfo& hero = *risen.add_heroinfolist();
    hero.set_uuid(rising);
    hero.set_templateid(305);
    hero.set_quality(proto::SR_QUALITY);
    for (int time = 0; time < 2; ++time) Say(risen);
    i.See("CardUpgradeWindow/success_panel");
    i.Press("CardUpgradeWindow/black_bg_btn");

    i.Press("CardDevelopWindow/crystal_tgl");
    i.See("CrystalWindow");
    Say(proto::GCOpenSharedCrystalDlgBuf());
    i.Press("CardDevelopWindow/back_btn");
    Say(proto::GCOpenSharedCrystalDlgBuf());
    i.See("Main01Window");
    i.Wait(1);
    i.CantSee("CrystalWindow");
}

TOUR(TheCardBagKeepsAllHeroes) {
    i.Enter(Company);
    i.Open("CardBagWindow");
    i.Press("CardBagWindow/camp_1_button_nilc/camp_btn");
    i.Press("CardBagWindow/camp_all_button_nilc/camp_btn");
    i.Wait(0.5f);
    i.Shoot("card_bag");
    i.CantPress("CardBagWindow/add_card_plus_btn", "hidden"); // nobody has named a price
    proto::GCOpenBuyHeroCapacityNumDlgBuf offer;
    offer.mutable_cost()->set_amount(80);
    Say(offer);
    i.Press("CardBagWindow/add_card_plus_btn");
    i.See("CardBagExtendWindow/information_num_txt", "80");
    i.Wait(0.5f);
    i.Shoot("card_bag_places");
    i.Press("CardBagExtendWindow/no_btn");
    i.Press("CardBagWindow/common_card_nilc[1]/click_btn");
    i.See("CharacterDetailWindow/card_name_txt", "落槌");
}

TOUR(TheCatShowsHowHeroesGrow) {
    i.Enter([](practice::Player& me) {
        WinMissions(me, 10110);
        me.Of<practice::Heroes>().all.push_back({.uuid = me.NewUuid(), .row = 1302});
        EndOnlyGuides(me, {1, 2, 3, 20});
    });
    i.See("GuideUIWindow");
    i.Press("main02Window/CardEntry_btn_3");
    i.See("GuideUIWindow/dialog_txt", "最前面這位就是。他站得很直，因為火在看。");
    i.Press("CardListWindow/common_card_nilc[0]/click_btn");
    i.See("CharacterDetailWindow/card_name_txt", "一豆");
    i.Wait(0.5f);
    i.Press("CharacterDetailWindow/upgrade_btn");
    i.See("CharacterDetailWindow/level_txt", " / 2");
    i.Press("CharacterDetailWindow/back_btn");
    i.Press("CardListWindow/back_btn");

    i.See("GuideUIWindow");
    i.Press("main02Window/StarEntry_btn_4");
    for (int card = 0; card < 3; ++card) i.Press(Str("CardDevelopWindow/develop_card_nilc[", card, "]/click_btn"));
    i.Press("CardUpgradeWindow/upgrade_btn");
    i.Press("CardUpgradeWindow/yes_btn");
    i.See("CardUpgradeWindow/success_panel");
    i.CantSee("GuideUIWindow");
}
