#pragma once
#include "client/ui/common/CommonCards.h"
#include <array>

namespace proto {
class HeroInfo;
}

/// Hero cells as all lists of the player's heroes show them.
namespace HeroCells {
void Fill(UICommon_cardEncapsulation& card, const proto::HeroInfo& hero);
void Fill(UICommon_card_headEncapsulation& head, const proto::HeroInfo& hero);
/// The camp that the table "character" gives the hero.
int CampOf(const proto::HeroInfo& hero);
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
