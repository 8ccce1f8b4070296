#include "game/cards/CardListWindow.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/time/DelayManager.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroCells.h"
#include "game/heroes/HeroEvents.h"
#include "game/player/AttributeManager.h"
#include "message/proto/hero_message_desc.pb.h"

namespace {
struct UICardListBG : UIBaseBG {};
struct UICardListRoot : UIBaseRoot {
    UICamp_buttons_nilc LeftPanel;
    Ref<Button> back_btn;
    Ref<Toggle> switch_toggle;
    Ref<Text> add_txt;
    Ref<Scenode> horizontal_list_Panel, vertical_list_Panel, none_panel, arrow1_img, arrow2_img;
    Ref<ScrollView> horizontal_scrv, vertical_scrv;
};
DESCRIBE(UICardListRoot, LeftPanel, back_btn, switch_toggle, add_txt, horizontal_list_Panel, vertical_list_Panel,
         none_panel, arrow1_img, arrow2_img, horizontal_scrv, vertical_scrv)

struct CardListModel : UIBaseModel {
    int camp = UICamp_buttons_nilc::All;
    Shown<HeroMap> heros{this};
    Shown<bool> displayMode{this}; // heads instead of large cards
};

class CardListView : public UIBaseView<UICardListBG, UICardListRoot, CardListCtrl, CardListModel> {
public:
    void LRPromptButRefresh();

private:
    void OnUIInitCompleted() override;
    void OnShow() override;
    void OnRefresh() override;
    template<class Cell> void InitList(UIList<Cell>& list, const Ref<ScrollView>& view);

    UIList<UICommon_cardEncapsulation> horizontalList;
    UIList<UICommon_card_headEncapsulation> m_verticalList;
};
}

class CardListCtrl : public ScreenCtrl<CardListModel, CardListView> {
public:
    void RefreshBagData(int camp);
    void LRPromptButRefresh() { m_view.LRPromptButRefresh(); }
    void SwitchToggleChange(bool heads) { m_model.displayMode = heads; }
    void OpenCardDetails(int64_t uuid);
    void ReturnOnClick();

private:
    void OnShow() override;
    void NeedSortNext();
};
SCREEN(CardListWindow)

namespace {
const ScriptFunctions s_functions{"CardListWindow", {{"LRPromptButRefresh", [] {
                                                          const Ref<CardListWindow> window =
                                                              UIManager::GetUI<CardListWindow>();
                                                          if (window) window->InitCtrl().LRPromptButRefresh();
                                                      }}}};
}

void CardListCtrl::OnShow() {
    Listen(OP_RECIEW_CARD_DATA, [this] { RefreshBagData(m_model.camp); });
    RefreshBagData(UICamp_buttons_nilc::All);
    if (!GuideManager::Instance().HeroOf(13)) return;
    // The tutorial points at a card, which has to stand in its place first.
    DelayManager::Call(UnscaledSeconds(0.1f), {*this, &CardListCtrl::NeedSortNext});
}

void CardListCtrl::NeedSortNext() {
    if (!m_model.heros->empty()) GuideManager::Instance().CheckMainTiggerState(GuideManager::ScreenChanged);
}

void CardListCtrl::RefreshBagData(int camp) {
    HeroMap& all = CharacterManager::GetCharacterList();
    if (const int guided = GuideManager::Instance().HeroOf(13)) {
        all.SortForGuide(guided);
    } else {
        all.SortByID();
        all.SortByQuality();
        all.SortByLevel();
    }
    m_model.camp = camp;
    m_model.heros = HeroCells::OfCamp(camp);
}

void CardListCtrl::OpenCardDetails(int64_t uuid) {
    CharacterManager::FreshNewCards(uuid);
    CharacterManager::Instance().OpenCharacterDetailWindow(m_model.heros, uuid);
    CardListWindow::CloseWindow();
}

void CardListCtrl::ReturnOnClick() {
    UIWIndowBaseExpand::Close();
    CardListWindow::CloseWindow();
}

template<class Cell> void CardListView::InitList(UIList<Cell>& list, const Ref<ScrollView>& view) {
    list.Init(view);
    list.SetUnlimitedList();
    list.RefreshChile = [this](Cell& cell, int index) {
        const proto::HeroInfo& hero = *(*Model().heros)[static_cast<size_t>(index)];
        HeroCells::Fill(cell, hero);
        cell.click_btn->AddListenerOne([this, uuid = hero.uuid()] { Ctrl().OpenCardDetails(uuid); });
    };
}

void CardListView::OnUIInitCompleted() {
    Root().LeftPanel.Init([this](int camp) { Ctrl().RefreshBagData(camp); });
    Root().back_btn->AddListenerOne([this] { Ctrl().ReturnOnClick(); });
    Root().switch_toggle->Changed.Add([this](bool heads) { Ctrl().SwitchToggleChange(heads); });
    InitList(horizontalList, Root().horizontal_scrv);
    InitList(m_verticalList, Root().vertical_scrv);
}

void CardListView::OnShow() {
    for (const auto& list : {Root().horizontal_scrv, Root().vertical_scrv}) list->SetPosition({0, 1});
}

void CardListView::OnRefresh() {
    const int count = static_cast<int>(Model().heros->size());
    const bool heads = Model().displayMode;
    Root().add_txt->SetText(
        Str(CharacterManager::GetCharacterList().size(), AttributeManager::GetCardBackpackLmitString()));
    Root().horizontal_list_Panel->SetActive(!heads);
    Root().vertical_list_Panel->SetActive(heads);
    Root().none_panel->SetActive(count == 0);
    Root().LeftPanel.Select(Model().camp);
    const auto show = [&](auto& list) {
        list.SetChoice(Model().camp);
        list.SetCount(count);
    };
    heads ? show(m_verticalList) : show(horizontalList);
}

/// Shows on which sides the row of large cards goes on.
void CardListView::LRPromptButRefresh() {
    const ScrollView& list = *Root().horizontal_scrv;
    const bool isLong = list.Content()->Size().x > UIRect::Get(list.Node()).Size().x;
    const float part = list.Position().x;
    constexpr float Hardly = 0.001f;
    Root().arrow1_img->SetActive(isLong && part > Hardly);
    Root().arrow2_img->SetActive(isLong && part < 1 - Hardly);
}
