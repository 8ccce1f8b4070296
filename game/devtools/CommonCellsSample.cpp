#include "client/ui/common/CommonCards.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/common/RewardCells.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/ui/components/TransformPlus.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

namespace {
struct UICommonCellsRoot : UIBaseScenode {
    Ref<ScrollView> card_scrv, head_scrv, item_scrv, hero_scrv;
    Ref<Button> ask_btn, tip_btn;
};
DESCRIBE(UICommonCellsRoot, card_scrv, head_scrv, item_scrv, hero_scrv, ask_btn, tip_btn)

constexpr int Heroes[] = {106, 203, 304, 407, 502, 601, 717, 805};
constexpr int Items[] = {1001, 1002, 1003, 1004, 1005};
constexpr int New = 3, Locked = 4;
int LevelOf(int index) { return index * 13 + 1; }

void FillCard(UICommon_cardEncapsulation& card, int index) {
    card.RefreshCard(Heroes[index]);
    card.RefreshPlus(Heroes[index]);
    card.card_level_txt->SetText(Str("Lv.", LevelOf(index)));
    card.occupation_txt->SetText(IconFeatures::GetHeroOccupation(Heroes[index]));
    TransformPlus::SetActive(card.new_bg_img, index == New);
}

void FillHead(UICommon_card_headEncapsulation& head, int index) {
    const int id = Heroes[index];
    head.card_name_txt->SetText(IconFeatures::GetHeroName(id));
    head.card_level_txt->SetText(Str(LevelOf(index)));
    head.head_art_img->SetPicture(IconFeatures::GetSpriteHeroAvatar(id));
    head.head_bg_img->SetPicture(IconFeatures::GetSpriteSmallFrameByHeroID(id));
    head.occupation_icon_img->SetPicture(IconFeatures::GetSpriteHeroProfessionicon(id));
    head.camp_icon_img->SetPicture(IconFeatures::GetSpriteHeroHaloByHeroId(id));
    head.plus_img->SetPicture(IconFeatures::GetSpriteCardIsSmallPlusByHeroID(id));
    TransformPlus::SetActive(head.plus_img, IconFeatures::GetCardIsPlusByHeroID(id));
    TransformPlus::SetActive(head.new_bg_img, index == New);
    TransformPlus::SetActive(head.lock_btn, index == Locked);
    head.UIInitList();
    head.stars.SetCount(IconFeatures::GetCardStarsByHeroID(id));
}

void FillItem(UIReward_item& item, int index) {
    item.reward_item_img->SetPicture(IconFeatures::GetSpriteArticle(Items[index]));
    item.reward_item_txt->SetText(Str(LevelOf(index) * 10));
}

void FillHero(UIReward_card& hero, int index) { hero.Show(Heroes[index]); }

/// Shows the cells and popups that many screens share.
class CommonCellsSample : public Component {
    void OnStart() override {
        UIBaseScenodeExpand::Init(m_root, Ref(Node()));
        Show(m_cards, m_root.card_scrv, FillCard, std::size(Heroes));
        Show(m_heads, m_root.head_scrv, FillHead, std::size(Heroes));
        Show(m_items, m_root.item_scrv, FillItem, std::size(Items));
        Show(m_heroes, m_root.hero_scrv, FillHero, 4);
        m_root.ask_btn->AddListenerOne([] {
            UIPromptPopWindow::Ask("花费50颗钻石，购买120点体力？", [] { CommonUtil::ShowTip("体力恢复了！"); });
        });
        m_root.tip_btn->AddListenerOne([] { CommonUtil::ShowTip("体力不足，先喝杯茶吧。"); });
    }
    template<class Cell>
    static void Show(UIList<Cell>& list, Ref<ScrollView> view, void (*fill)(Cell&, int), int count) {
        list.Init(view);
        list.RefreshChile = fill;
        list.SetCount(count);
    }

    UICommonCellsRoot m_root;
    UIList<UICommon_cardEncapsulation> m_cards;
    UIList<UICommon_card_headEncapsulation> m_heads;
    UIList<UIReward_item> m_items;
    UIList<UIReward_card> m_heroes;
};
COMPONENT(CommonCellsSample)
}
