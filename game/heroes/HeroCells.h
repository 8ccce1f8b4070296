#pragma once
#include "client/ui/common/CommonCards.h"
#include "game/heroes/HeroMap.h"
#include "game/heroes/HeroValues.h"
#include <array>

namespace proto {
class HeroInfo;
}

/// Hero cells as all lists of the player's heroes show them.
namespace HeroCells {
void Fill(UICommon_cardEncapsulation& card, const proto::HeroInfo& hero);
void Fill(UICommon_card_headEncapsulation& head, const proto::HeroInfo& hero);
/// The player's heroes whose row in the table "character" has that camp; `UICamp_buttons_nilc::All` means all.
HeroMap OfCamp(int camp);
}

struct UICamp_button_nilc : UIBaseNilc {
    Ref<Image> selected_img;
    Ref<Button> camp_btn;
};
DESCRIBE(UICamp_button_nilc, selected_img, camp_btn)

/// The buttons that choose among the camps; the first one shows all. A template has them by the piece "camp_buttons".
struct UICamp_buttons_nilc : UIBaseNilc {
    static constexpr int All = -1;

    UICamp_button_nilc camp_all_button_nilc, camp_1_button_nilc, camp_2_button_nilc, camp_3_button_nilc,
        camp_4_button_nilc, camp_5_button_nilc;

    void Init(const std::function<void(int camp)>& choose) const;
    void Select(int camp) const;

private:
    std::array<std::pair<const UICamp_button_nilc*, int>, 6> Buttons() const;
};
DESCRIBE(UICamp_buttons_nilc, camp_all_button_nilc, camp_1_button_nilc, camp_2_button_nilc, camp_3_button_nilc,
         camp_4_button_nilc, camp_5_button_nilc)

/// A place for a hero's head, by the piece "hero_slot".
struct UIHeroSlot : UIBaseNilc {
    Ref<Scenode> someone_nilc;
    Ref<Image> card_art_img, card_frame_img, card_camp_bg_img, card_camp_img, card_plus_img;
    Ref<Text> card_num_txt;
    Ref<Button> click_btn;

    /// Null leaves it empty. `number` stands in place of the level.
    void Show(const proto::HeroInfo* hero, const std::string& number = {}) const;
    /// As the hero would look at another quality.
    void Show(const proto::HeroInfo& hero, int quality, const std::string& number = {}) const;
};
DESCRIBE(UIHeroSlot, someone_nilc, card_art_img, card_frame_img, card_camp_bg_img, card_camp_img, card_plus_img,
         card_num_txt, click_btn)

struct UIHeroChange : UIBaseNilc {
    Ref<Text> num_txt, now_txt;
};
DESCRIBE(UIHeroChange, num_txt, now_txt)

/// What a hero was and is, or may become, row by row: the piece "hero_changes".
struct UIHeroChanges : UIBaseNilc {
    UIHeroChange lv_limit_nilc, power_nilc, life_nilc, attack_nilc, defend_nilc;

    /// The first row shows levels, or their limits.
    void Show(const HeroValues& old, const HeroValues& now, int oldLevel, int nowLevel) const;
    /// Each row takes so many seconds, and follows the one before it after so many.
    void SlideIn(float time, float between) const;
};
DESCRIBE(UIHeroChanges, lv_limit_nilc, power_nilc, life_nilc, attack_nilc, defend_nilc)
