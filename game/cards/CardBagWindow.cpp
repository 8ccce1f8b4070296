#include "game/cards/CardBagWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/ui/ScrollView.h"
#include "game/cards/CardBagExtendWindow.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroCells.h"
#include "game/heroes/HeroEvents.h"
#include "game/main/MainScreens.h"
#include "game/player/AttributeManager.h"
#include "game/shop/Shop03VerWindow.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"

namespace {
struct UICardBagBG : UIBaseBG {};
struct UICardBagRoot : UIBaseRoot {
    Ref<Button> back_btn, add_card_plus_btn, coin_plus_btn;
    Ref<Text> add_card_now_txt, add_card_num_txt, coin_num_txt, diam_num_txt;
    UICamp_buttons_nilc BottomPanel;
    Ref<ScrollView> card_bag_scrv;
    Ref<Scenode> null_prompt_nilc;
};
DESCRIBE(UICardBagRoot, back_btn, add_card_plus_btn, coin_plus_btn, add_card_now_txt, add_card_num_txt, coin_num_txt,
         diam_num_txt, BottomPanel, card_bag_scrv, null_prompt_nilc)

struct CardBagModel : UIBaseModel {
    int camp = UICamp_buttons_nilc::All;
    Received<proto::GCOpenBuyHeroCapacityNumDlgBuf> places; // that the server offers
    Shown<HeroMap> Heros{this};
};

class CardBagView : public UIBaseView<UICardBagBG, UICardBagRoot, CardBagCtrl, CardBagModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    UIList<UICommon_cardEncapsulation> uIList;
};
}

class CardBagCtrl : public ScreenCtrl<CardBagModel, CardBagView> {
public:
    void RefreshBagData(int camp) {
        CharacterManager::GetCharacterList().SortByLevel();
        m_model.camp = camp;
        m_model.Heros = HeroCells::OfCamp(camp);
    }
    void OpenCardDetails(int64_t uuid) {
        CharacterManager::Instance().OpenCharacterDetailWindow(m_model.Heros, uuid);
        CardBagWindow::CloseWindow();
    }
    /// From the shop, the player comes back to the main screen.
    void OpenShop() {
        Shop03VerWindow::OpenWindow();
        CardBagWindow::CloseWindow();
    }
    void ReturnOnClick() {
        UIWIndowBaseExpand::Close();
        CardBagWindow::CloseWindow();
    }

private:
    void OnShow() override {
        Listen(OP_RECIEW_CARD_DATA, [this] { RefreshBagData(m_model.camp); });
        MainScreens::Leave("CardBagWindow");
        RefreshBagData(UICamp_buttons_nilc::All);
    }
};
SCREEN(CardBagWindow)

void CardBagView::OnUIInitCompleted() {
    Root().BottomPanel.Init([this](int camp) { Ctrl().RefreshBagData(camp); });
    Root().back_btn->AddListenerOne([this] { Ctrl().ReturnOnClick(); });
    Root().add_card_plus_btn->AddListenerOne([] { CardBagExtendWindow::OpenWindow(); });
    Root().coin_plus_btn->AddListenerOne([this] { Ctrl().OpenShop(); });
    uIList.Init(Root().card_bag_scrv);
    uIList.SetUnlimitedList();
    uIList.RefreshChile = [this](UICommon_cardEncapsulation& cell, int index) {
        const proto::HeroInfo& hero = *(*Model().Heros)[static_cast<size_t>(index)];
        cell.RefreshCard(hero.templateid());
        cell.RefreshPlus(hero.templateid());
        cell.occupation_txt->SetText(IconFeatures::GetHeroOccupation(hero.templateid()));
        cell.card_level_txt->SetText(Str("Lv.", hero.level()));
        cell.new_bg_img->Node().SetActive(false);
        cell.click_btn->AddListenerOne([this, uuid = hero.uuid()] { Ctrl().OpenCardDetails(uuid); });
    };
}

void CardBagView::OnRefresh() {
    Root().coin_num_txt->SetText(AttributeManager::GetGoldCoin().GetCurrencyStr());
    Root().diam_num_txt->SetText(AttributeManager::GetDiamond().GetCurrencyStr());
    Root().add_card_now_txt->SetText(Str(CharacterManager::GetCharacterList().size()));
    Root().add_card_num_txt->SetText(AttributeManager::GetCardBackpackLmitString());
    Root().add_card_plus_btn->Node().SetActive(static_cast<bool>(Model().places));
    Root().BottomPanel.Select(Model().camp);
    Root().null_prompt_nilc->SetActive(Model().Heros->empty());
    uIList.SetChoice(Model().camp);
    uIList.SetCount(static_cast<int>(Model().Heros->size()));
}
