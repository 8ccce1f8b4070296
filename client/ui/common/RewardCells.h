#pragma once
#include "client/ui/UIBaseScenode.h"

/// A hero among rewards.
struct UIReward_card : UIBaseNilc {
    static constexpr std::string_view NamePath = "reward_card";
    Ref<Image> card_art_img, card_frame_img, card_camp_bg_img, card_camp_img;
    Ref<Button> card_click_btn;
};
DESCRIBE(UIReward_card, card_art_img, card_frame_img, card_camp_bg_img, card_camp_img, card_click_btn)

/// An item, a currency or experience among rewards, and how much of it.
struct UIReward_item : UIBaseNilc {
    static constexpr std::string_view NamePath = "reward_item";
    Ref<Image> reward_item_bg, reward_item_img;
    Ref<Text> reward_item_txt;
    Ref<Button> click_btn;
    Ref<Scenode> got_nilc; // says that the player has it already
};
DESCRIBE(UIReward_item, reward_item_bg, reward_item_img, reward_item_txt, click_btn, got_nilc)
