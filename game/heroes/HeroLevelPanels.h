#pragma once
#include "game/heroes/HeroCells.h"

class SkeletonGraphic;

// What the screen of a hero shows of a raise by levels.

struct UICost_nilc : UIBaseNilc {
    Ref<Image> icon_img;
    Ref<Text> num_txt;
};
DESCRIBE(UICost_nilc, icon_img, num_txt)

/// What the step from a level takes.
struct HeroLevelCosts {
    const UICost_nilc &coin, &exp, &dust;

    /// Of what the player has, or of a held press's budget.
    void Show(int level, bool isBudget) const;
};

/// Asks whether a breakthrough is worth its price.
struct UIBreakthrough_panel : UIBaseNilc {
    Ref<Scenode> title_bg_img, panel_img, gains_nilc, cost_nilc, buttons_nilc;
    Ref<Text> life_txt, attack_txt, defend_txt;
    UIHeroChange power_nilc;
    UICost_nilc coin_nilc, exp_nilc, dust_nilc;
    Ref<Button> yes_btn, no_btn;

    void Show(const proto::HeroInfo& hero) const;
    void Enter() const;
};
DESCRIBE(UIBreakthrough_panel, title_bg_img, panel_img, gains_nilc, cost_nilc, buttons_nilc, life_txt, attack_txt,
         defend_txt, power_nilc, coin_nilc, exp_nilc, dust_nilc, yes_btn, no_btn)

/// What a breakthrough has brought.
struct UILevel_up_panel : UIBaseNilc {
    UIHeroChanges changes_nilc;
    Ref<SkeletonGraphic> burst_kavro;
    Ref<Button> black_bg_btn;

    void Show(const proto::HeroInfo& hero) const;
};
DESCRIBE(UILevel_up_panel, changes_nilc, burst_kavro, black_bg_btn)
