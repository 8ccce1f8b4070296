#pragma once
#include "client/ui/lists/UIList.h"

/// One star of a hero's row of stars.
struct UIStar_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "star_nilc";
    Ref<Image> star_1_light_img;
};
DESCRIBE(UIStar_nilc, star_1_light_img)

/// The large card of a hero.
struct UICommon_card_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "common_card_nilc";
    Ref<Image> cards_img, cards_frame_img, top_frame_img;
    Ref<Image> quality_bg_img, quality_icon_img, plus_img, camp_bg_img, camp_icon_img, occupation_icon_img, new_bg_img;
    Ref<Text> card_name_txt, card_level_txt, occupation_txt;
    Ref<ScrollView> star_card_scrv;
    Ref<Button> lock_btn, click_btn;
};
DESCRIBE(UICommon_card_nilc, cards_img, cards_frame_img, top_frame_img, quality_bg_img, quality_icon_img, plus_img,
         camp_bg_img, camp_icon_img, occupation_icon_img, new_bg_img, card_name_txt, card_level_txt, occupation_txt,
         star_card_scrv, lock_btn, click_btn)

/// The same, which fills itself from a hero's template. The screen itself sets level, profession and "new".
struct UICommon_cardEncapsulation : UICommon_card_nilc {
    UIList<UIStar_nilc> stars;

    void UIInitList() { stars.Init(star_card_scrv); }
    void RefreshCard(int id);
    /// The badge of half a grade more.
    void RefreshPlus(int id);
};

/// A hero's head in a list.
struct UICommon_card_head_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "common_card_head_nilc";
    Ref<Image> head_art_img, head_bg_img, plus_img, camp_bg_img, camp_icon_img, occupation_icon_img, new_bg_img;
    Ref<Text> card_name_txt, card_level_txt;
    Ref<ScrollView> result_card_scrv;
    Ref<Button> lock_btn, click_btn;
};
DESCRIBE(UICommon_card_head_nilc, head_art_img, head_bg_img, plus_img, camp_bg_img, camp_icon_img, occupation_icon_img,
         new_bg_img, card_name_txt, card_level_txt, result_card_scrv, lock_btn, click_btn)

/// The same with its stars.
struct UICommon_card_headEncapsulation : UICommon_card_head_nilc {
    UIList<UIStar_nilc> stars;

    void UIInitList() { stars.Init(result_card_scrv); }
};
