#include "game/development/CardDisenchantWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/ui/ScrollView.h"
#include "game/development/Disenchant.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroCells.h"

namespace {
struct UICardDisenChantItem : UIHeroSlot {
    static constexpr std::string_view NamePath = "disenchant_slot_nilc";
};
struct UICardDisenChantRewardItem : UIBaseNilc {
    static constexpr std::string_view NamePath = "disenchant_reward_nilc";
    Ref<Image> reward_item_img;
    Ref<Text> reward_item_txt;
};
DESCRIBE(UICardDisenChantRewardItem, reward_item_img, reward_item_txt)

struct UICardDisenchantBG : UIBaseBG {};
struct UICardDisenchantRoot : UIBaseRoot {
    Ref<ScrollView> disenchant_empt_scrv, disenchant_scrv, reward_scrv;
    Ref<Scenode> disenchant_confirm_nilc;
    Ref<Button> disenchant_btn, disenchant_in_one_btn, yes_btn, no_btn;
};
DESCRIBE(UICardDisenchantRoot, disenchant_empt_scrv, disenchant_scrv, reward_scrv, disenchant_confirm_nilc,
         disenchant_btn, disenchant_in_one_btn, yes_btn, no_btn)

struct CardDisenchantModel : UIBaseModel {
    Shown<bool> isAsking{this};
};

Disenchant& Release() { return Disenchant::Instance(); }

class CardDisenchantView
    : public UIBaseView<UICardDisenchantBG, UICardDisenchantRoot, CardDisenchantCtrl, CardDisenchantModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    UIList<UICardDisenChantItem> m_disenChantItems;
    UIList<UICardDisenChantRewardItem> m_preview, m_uiList; // beside the cards, and once more before they go
};
}

class CardDisenchantCtrl : public ScreenCtrl<CardDisenchantModel, CardDisenchantView> {
public:
    void OnClickDisenchantBtn() {
        if (Release().DisenchantList.empty()) return CommonUtil::ShowTip("请选择分解卡牌");
        Ask(true);
    }
    void OnClickSure() {
        Ask(false);
        Release().SendDisenchantCard();
    }
    void Ask(bool isAsking) { m_model.isAsking = isAsking; }

private:
    void OnShow() override { Ask(false); }
};
SCREEN(CardDisenchantWindow)

void CardDisenchantView::OnUIInitCompleted() {
    Root().disenchant_btn->AddListenerOne([this] { Ctrl().OnClickDisenchantBtn(); });
    Root().disenchant_in_one_btn->AddListenerOne([] { Release().FreshAutoDisenchantLIst(); });
    Root().no_btn->AddListenerOne([this] { Ctrl().Ask(false); });
    Root().yes_btn->AddListenerOne([this] { Ctrl().OnClickSure(); });
    m_disenChantItems.Init(Root().disenchant_empt_scrv);
    m_disenChantItems.RefreshChile = [](const UICardDisenChantItem& place, int index) {
        const int64_t uuid = Release().places.at(static_cast<size_t>(index));
        place.Show(CharacterManager::GetCharacterByKey(uuid).get());
        place.click_btn->AddListenerOne([uuid] { Release().ChooseDisenchantCard(uuid); });
    };
    m_preview.Init(Root().reward_scrv);
    m_uiList.Init(Root().disenchant_scrv);
}

void CardDisenchantView::OnRefresh() {
    m_disenChantItems.SetCount(static_cast<int>(Disenchant::DisenchantCount));
    Root().disenchant_confirm_nilc->SetActive(Model().isAsking);
    const auto reward = Release().RewardData();
    for (auto* list : {&m_preview, &m_uiList}) {
        list->RefreshChile = [&reward](const UICardDisenChantRewardItem& row, int index) {
            const auto& [currency, amount] = reward.at(static_cast<size_t>(index));
            row.reward_item_img->SetPicture(IconFeatures::GetSpriteCurrency(currency));
            row.reward_item_txt->SetText(Str(amount));
        };
        list->SetCount(static_cast<int>(reward.size()));
        list->RefreshChile = {};
    }
}
