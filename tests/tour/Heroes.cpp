#include "practice/Heroes.h"
#include "practice/Bag.h"
#include "practice/Player.h"
#include "tests/tour/Tour.h"

namespace {
/// Heroes of all camps and qualities, and enough to raise them.
void Company(practice::Player& me) {
    auto& all = me.Of<practice::Heroes>().all;
    all.clear();
    const std::pair<int, int> rows[] = {{106, 24}, {1204, 21}, {405, 18}, {304, 15}, {805, 12}, {704, 10},
                                        {203, 9},  {1103, 9},  {502, 8},  {602, 5},  {1002, 3}, {1302, 1},
                                        {104, 1},  {104, 1},   {304, 1},  {202, 1},  {202, 1},  {202, 1}};
    for (const auto& [row, level] : rows) all.push_back({.uuid = me.NewUuid(), .row = row, .level = level});
    me.Of<practice::Profile>().level = 12;
    me.Of<practice::Profile>().currency[practice::Gold] = 60'000;
    me.Of<practice::Profile>().currency[practice::HeroExperience] = 40'000;
    me.Of<practice::Profile>().currency[practice::Diamonds] = 300;
    me.Of<practice::Bag>().items[1007] = 20;
}
}

TOUR(HeroesAreChosenByTheirCamps) {
    i.Enter(Company);
    i.Press("main02Window/CardEntry_btn_3");
    i.See("CardListWindow/add_txt");
    i.Wait(1);
    i.Shoot("heroes");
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
    i.Press("CharacterDetailWindow/skill_2");
    i.See("SkillTipsWindow/skill_name_txt");
    i.Wait(0.5f);
    i.Shoot("skill");
    i.Touch({40, 40});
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
    i.Press("CharacterDetailWindow/back_btn");
    i.See("CardListWindow");
}
