#include "game/development/CardResetWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "game/development/HeroReset.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroCells.h"
#include "game/heroes/HeroPortrait.h"
#include "game/player/AttributeManager.h"
#include "game/player/LevelText.h"
#include "message/proto/hero_message_desc.pb.h"

namespace {
struct UICardResetBG : UIBaseBG {};
struct UICardResetRoot : UIBaseRoot {
    Ref<Scenode> reset_detail_nilc, reset_confirm_nilc, empty_txt, Kavro_node;
    Ref<Image> large_card_frame_img;
    UIHeroSlot card_head_nilc;
    Ref<Text> card_name_txt, large_card_lv_txt, coin_num_txt, exp_num_txt, diamond_txt;
    Ref<Button> large_card_btn, reset_btn, yes_btn, no_btn;
};
DESCRIBE(UICardResetRoot, reset_detail_nilc, reset_confirm_nilc, empty_txt, Kavro_node, large_card_frame_img,
         card_head_nilc, card_name_txt, large_card_lv_txt, coin_num_txt, exp_num_txt, diamond_txt, large_card_btn,
         reset_btn, yes_btn, no_btn)

struct CardResetModel : UIBaseModel {
    Shown<int64_t> asked{this}; // about which hero; 0 for none
};

constexpr int ConsumeDiamond = 20;
HeroReset& Reset() { return HeroReset::Instance(); }

class CardResetView : public UIBaseView<UICardResetBG, UICardResetRoot, CardResetCtrl, CardResetModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    int m_portrait = 0;
};
}

class CardResetCtrl : public ScreenCtrl<CardResetModel, CardResetView> {
public:
    void Ask(int64_t hero) { m_model.asked = hero; }
    void OnClickYesBtn() {
        Ask(0);
        if (AttributeManager::GetDiamond().amount < ConsumeDiamond)
            return CommonUtil::ShowTip("就20钻，抠搜的...可怜可怜孩子，充点儿吧~");
        Reset().CGResetCard();
    }

private:
    void OnShow() override { Ask(0); }
};
SCREEN(CardResetWindow)

void CardResetView::OnUIInitCompleted() {
    Root().large_card_btn->AddListenerOne([] { Reset().ChooseResetCard(Reset().ChooseResetCardID); });
    Root().reset_btn->AddListenerOne([this] { Ctrl().Ask(Reset().ChooseResetCardID); });
    Root().no_btn->AddListenerOne([this] { Ctrl().Ask(0); });
    Root().yes_btn->AddListenerOne([this] { Ctrl().OnClickYesBtn(); });
}

void CardResetView::OnRefresh() {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(Reset().ChooseResetCardID);
    Root().reset_detail_nilc->SetActive(hero != nullptr);
    Root().empty_txt->SetActive(hero == nullptr);
    Root().reset_confirm_nilc->SetActive(hero && Model().asked == hero->uuid());
    if (!hero) return;
    if (std::exchange(m_portrait, hero->templateid()) != hero->templateid())
        HeroPortrait::Show(*Root().Kavro_node, hero->templateid());
    Root().large_card_frame_img->SetPicture(IconFeatures::GetSpriteHeroQuality(hero->quality()));
    Root().card_head_nilc.Show(hero.get(), LevelText(1));
    Root().card_name_txt->SetText(IconFeatures::GetHeroName(hero->templateid()));
    Root().large_card_lv_txt->SetText(Str(hero->level()));
    Root().coin_num_txt->SetText(Str(HeroReset::GetResetCoin(*hero)));
    Root().exp_num_txt->SetText(Str(HeroReset::GetResetExp(*hero)));
    Root().diamond_txt->SetText(Str(ConsumeDiamond, " / ", AttributeManager::GetDiamond().amount));
}
