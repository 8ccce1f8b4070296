#pragma once
#include "client/ui/UIBaseScenode.h"

/// What a hero's small card shows, wherever one is won.
struct UIHeroPictures : UIBaseNilc {
    Ref<Image> card_art_img, card_frame_img, card_camp_bg_img, card_camp_img;

    /// A row of the table character.
    void Show(int hero) const;
};
DESCRIBE(UIHeroPictures, card_art_img, card_frame_img, card_camp_bg_img, card_camp_img)

/// A hero among rewards.
struct UIReward_card : UIHeroPictures {
    static constexpr std::string_view NamePath = "reward_card";
    Ref<Button> card_click_btn;
};
DESCRIBE_MORE(UIReward_card, UIHeroPictures, card_click_btn)

/// An item, a currency or experience among rewards, and how much of it.
struct UIReward_item : UIBaseNilc {
    static constexpr std::string_view NamePath = "reward_item";
    Ref<Image> reward_item_bg, reward_item_img;
    Ref<Text> reward_item_txt;
    Ref<Button> click_btn;
    Ref<Scenode> got_nilc; // says that the player has it already
};
DESCRIBE(UIReward_item, reward_item_bg, reward_item_img, reward_item_txt, click_btn, got_nilc)
