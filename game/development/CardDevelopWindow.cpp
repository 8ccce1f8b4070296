#include "game/development/CardDevelopWindow.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManager.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/common/CommonUtil.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/development/CharacterDeveLop.h"
#include "game/development/Disenchant.h"
#include "game/development/HeroReset.h"
#include "game/development/QualityUp.h"
#include "game/development/SharedCrystal.h"
#include "game/guide/GuideEvents.h"
#include "game/heroes/HeroCells.h"
#include "game/heroes/HeroEvents.h"
#include "message/proto/hero_message_desc.pb.h"

namespace {
struct UICardDevelopItem : UIHeroSlot {
    static constexpr std::string_view NamePath = "develop_card_nilc";
    Ref<Scenode> lock_1_nilc, ok_nilc, RedDot;
};
DESCRIBE_MORE(UICardDevelopItem, UIHeroSlot, lock_1_nilc, ok_nilc, RedDot)

struct UICardDevelopBG : UIBaseBG {};
struct UICardDevelopRoot : UIBaseRoot {
    Ref<Toggle> upgrade_tgl, crystal_tgl, reset_tgl, disenchant_tgl;
    Ref<Scenode> card_list_panel, none_panel, RedDot;
    Ref<ScrollView> card_list_scrv;
    UICamp_buttons_nilc card_list_toggles;
    Ref<Button> back_btn;
};
DESCRIBE(UICardDevelopRoot, upgrade_tgl, crystal_tgl, reset_tgl, disenchant_tgl, card_list_panel, none_panel, RedDot,
         card_list_scrv, card_list_toggles, back_btn)

struct CardDevelopModel : UIBaseModel {
    Shown<bool> canRise{this}; // any hero; choosing a tab or a camp changes nothing
};

using Tab = CardDevelopTab;

class CardDevelopView : public UIBaseView<UICardDevelopBG, UICardDevelopRoot, CardDevelopCtrl, CardDevelopModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void Fill(const UICardDevelopItem& cell, int index) const;
    std::array<std::pair<Ref<Toggle>, Tab>, 4> Tabs() {
        return {{{Root().upgrade_tgl, Tab::OP_CARDDEVELOP_TAB_UPGRADE},
                 {Root().crystal_tgl, Tab::OP_CARDDEVELOP_TAB_CRYSTAL},
                 {Root().reset_tgl, Tab::OP_CARDDEVELOP_TAB_RESET},
                 {Root().disenchant_tgl, Tab::OP_CARDDEVELOP_TAB_DISENCHANT}}};
    }

    UIList<UICardDevelopItem> m_uiList;
};
}

class CardDevelopCtrl : public ScreenCtrl<CardDevelopModel, CardDevelopView> {
public:
    void OnToggleClicked(Tab tab) {
        if (tab != Cards().ShowUIType) ChangeShowUI(tab);
    }
    void OnCampToggleClicked(int camp);
    void OnClickCard(int64_t uuid);
    void OnClickBack();

private:
    void OnInit() override;
    void OnShow() override {
        Cards().ShowCampType = 0;
        ChangeShowUI(Tab::OP_CARDDEVELOP_TAB_UPGRADE);
        FreshRedDotView();
    }
    void OnClose() override {
        CloseTool();              // one may have come while the screen was leaving
        Cards().ShowCampType = 0; // the tutorial asks who can rise
        Cards().ShowUIType = Tab::OP_CARDDEVELOP_TAB_UPGRADE;
        Cards().FreshData();
    }
    void FreshRedDotView() {
        m_model.canRise = std::ranges::any_of(
            Cards().GetShowDic(), [](const HeroMap::Hero& hero) { return Cards().StateOf(hero->uuid()).RedPoint; });
    }
    void ChangeShowUI(Tab tab);
    void CloseTool();
    void ExecuteUpgrade(int64_t uuid);

    std::string m_showUI; // the tool beside the cards
};
SCREEN(CardDevelopWindow)

void CardDevelopCtrl::OnInit() {
    Listen(OP_CARD_QUALITY_UPOVER, &CardDevelopCtrl::FreshRedDotView);
    Listen(OP_GUIDE_FRESH_SORT, [this] {
        if (m_model.isOpen) Cards().FreshData();
    });
    Listen(OP_OPEN_CRYSTAL_PAENL, [this] {
        if (!m_model.isOpen || Cards().ShowUIType != Tab::OP_CARDDEVELOP_TAB_CRYSTAL || !m_showUI.empty()) return;
        m_showUI = "CrystalWindow";
        UIManager::OpenUIWindow(m_showUI);
    });
    Listen(OP_CARD_PROMPT, [](const std::string& text) { CommonUtil::ShowTip(text); });
}

void CardDevelopCtrl::ChangeShowUI(Tab tab) {
    CloseTool();
    Cards().ShowUIType = tab;
    Cards().ResetCartItemData();
    Cards().FreshData();
    switch (tab) {
    case Tab::OP_CARDDEVELOP_TAB_UPGRADE: m_showUI = "CardUpgradeWindow"; break;
    case Tab::OP_CARDDEVELOP_TAB_RESET: m_showUI = "CardResetWindow"; break;
    case Tab::OP_CARDDEVELOP_TAB_DISENCHANT: m_showUI = "CardDisenchantWindow"; break;
    case Tab::OP_CARDDEVELOP_TAB_CRYSTAL: return SharedCrystal::SendOpenCrystalPanel(); // it opens on the answer
    }
    UIManager::OpenUIWindow(m_showUI);
}

void CardDevelopCtrl::CloseTool() { UIManager::CloseGameUI(std::exchange(m_showUI, {})); }

void CardDevelopCtrl::OnCampToggleClicked(int camp) {
    Cards().ShowCampType = camp == UICamp_buttons_nilc::All ? 0 : camp;
    Cards().FreshData();
}

void CardDevelopCtrl::OnClickCard(int64_t uuid) {
    switch (Cards().ShowUIType) {
    case Tab::OP_CARDDEVELOP_TAB_UPGRADE: return ExecuteUpgrade(uuid);
    case Tab::OP_CARDDEVELOP_TAB_RESET: return HeroReset::Instance().ChooseResetCard(uuid);
    case Tab::OP_CARDDEVELOP_TAB_DISENCHANT: return Disenchant::Instance().ChooseDisenchantCard(uuid);
    case Tab::OP_CARDDEVELOP_TAB_CRYSTAL: break;
    }
}

void CardDevelopCtrl::ExecuteUpgrade(int64_t uuid) {
    QualityUp& up = QualityUp::Instance();
    const HeroMap::Hero hero = Cards().GetShowDic().Find(uuid);
    if (!hero) return; // gone since the cell was drawn
    if (!QualityUp::CanRise(*hero)) return CommonUtil::ShowTip(LanguageManage::GetLang(20256));
    if (Cards().StateOf(uuid).Lock1) return CommonUtil::ShowTip(LanguageManage::GetLang(20257));
    if (up.MainCardId && up.MainCardId != uuid)
        up.ChooseMaterialCardId(uuid);
    else
        up.ChooseMainCard(uuid);
}

void CardDevelopCtrl::OnClickBack() {
    Cards().ResetCartItemData();
    UIWIndowBaseExpand::Close();
    CloseTool();
    CardDevelopWindow::CloseWindow();
}

void CardDevelopView::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([this] { Ctrl().OnClickBack(); });
    Root().card_list_toggles.Init([this](int camp) { Ctrl().OnCampToggleClicked(camp); });
    for (const auto& [toggle, tab] : Tabs())
        toggle->Changed.Add([this, tab = tab](bool isOn) {
            if (isOn) Ctrl().OnToggleClicked(tab);
        });
    m_uiList.Init(Root().card_list_scrv);
    m_uiList.SetUnlimitedList();
    m_uiList.RefreshChile = [this](const UICardDevelopItem& cell, int index) { Fill(cell, index); };
}

void CardDevelopView::OnRefresh() {
    constexpr int Places = 16; // are there even for fewer cards
    const HeroMap& shown = Cards().GetShowDic();
    for (const auto& [toggle, tab] : Tabs()) toggle->SetOn(tab == Cards().ShowUIType);
    Root().card_list_toggles.Select(Cards().ShowCampType ? Cards().ShowCampType : UICamp_buttons_nilc::All);
    Root().card_list_panel->SetActive(Cards().ShowUIType != Tab::OP_CARDDEVELOP_TAB_CRYSTAL);
    Root().none_panel->SetActive(shown.empty());
    Root().RedDot->SetActive(Model().canRise);
    constexpr int Camps = 100;
    m_uiList.SetChoice(static_cast<int>(Cards().ShowUIType) * Camps + Cards().ShowCampType);
    m_uiList.SetCount(std::max(Places, static_cast<int>(shown.size())));
}

void CardDevelopView::Fill(const UICardDevelopItem& cell, int index) const {
    const HeroMap& shown = Cards().GetShowDic();
    const HeroMap::Hero hero = static_cast<size_t>(index) < shown.size() ? shown[static_cast<size_t>(index)] : nullptr;
    const CardItemState state = hero ? Cards().StateOf(hero->uuid()) : CardItemState();
    cell.Show(hero.get(), hero ? Str(hero->level()) : "");
    cell.lock_1_nilc->SetActive(state.Lock1);
    cell.ok_nilc->SetActive(state.Ok);
    cell.RedDot->SetActive(state.RedPoint && !state.Lock1);
    cell.click_btn->AddListenerOne([this, uuid = hero ? hero->uuid() : 0] {
        if (uuid) Ctrl().OnClickCard(uuid);
    });
}
