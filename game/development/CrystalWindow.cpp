#include "game/development/CrystalWindow.h"
#include "client/texts/LanguageManage.h"
#include "client/time/Timer.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/values/Fill.h"
#include "engine/ui/ScrollView.h"
#include "game/development/SharedCrystal.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroCells.h"
#include "game/heroes/HeroEvents.h"
#include "game/heroes/HeroValues.h"
#include "game/player/AttributeManager.h"
#include "game/player/LevelText.h"
#include "message/proto/hero_message_desc.pb.h"

using namespace proto;

namespace {
struct UICrystalShareItem : UIHeroSlot {
    static constexpr std::string_view NamePath = "crystal_place_nilc";
    Ref<Scenode> empty_nilc, lock_1_nilc, lock_2_nilc, count_down_nilc;
    Ref<Text> cd_num_txt;
};
DESCRIBE_MORE(UICrystalShareItem, UIHeroSlot, empty_nilc, lock_1_nilc, lock_2_nilc, count_down_nilc, cd_num_txt)

struct UICrystalBagItem : UIHeroSlot {
    static constexpr std::string_view NamePath = "develop_card_nilc";
    Ref<Scenode> ok_nilc;
};
DESCRIBE_MORE(UICrystalBagItem, UIHeroSlot, ok_nilc)

struct UICrystalSigntcingItem : UIHeroSlot {
    static constexpr std::string_view NamePath = "disenchant_slot_nilc";
};

/// A hero at two levels: the hero's own, and the crystal's.
struct UILevels_panel : UIBaseNilc {
    UIHeroSlot old_card_nilc, new_card_nilc;

    void Show(const HeroInfo& hero, int old, int now) const {
        old_card_nilc.Show(&hero, LevelText(old));
        new_card_nilc.Show(&hero, LevelText(now));
    }
};
DESCRIBE(UILevels_panel, old_card_nilc, new_card_nilc)

struct UICrystalBG : UIBaseBG {};
struct UICrystalRoot : UIBaseRoot {
    Ref<ScrollView> example_scrv, crystal_scrv, select_card_scrv;
    Ref<Text> card_in_crystal_txt;
    Ref<Scenode> select_card_nilc, none_txt;
    UILevels_panel result_nilc, leave_crystal_nilc;
    Ref<Button> select_black_btn, select_shut_btn, select_yes_btn, result_black_btn, no_btn, yes_btn;
};
DESCRIBE(UICrystalRoot, example_scrv, crystal_scrv, select_card_scrv, card_in_crystal_txt, select_card_nilc, none_txt,
         result_nilc, leave_crystal_nilc, select_black_btn, select_shut_btn, select_yes_btn, result_black_btn, no_btn,
         yes_btn)

struct CrystalModel : UIBaseModel {
    enum class Panel { None, Pick, Remove, Result };

    Shown<Panel> panel{this, Panel::None};
    HeroMap::Hero hero; // whom the panel is about
};
using Panel = CrystalModel::Panel;

SharedCrystal& Crystal() { return SharedCrystal::Instance(); }

class CrystalView : public UIBaseView<UICrystalBG, UICrystalRoot, CrystalCtrl, CrystalModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void Fill(const UICrystalShareItem& cell, int index) const;

    UIList<UICrystalSigntcingItem> m_signtcingCard;
    UIList<UICrystalShareItem> m_uiList;
    UIList<UICrystalBagItem> m_bagUIList;
    HeroMap m_free;
};
}

class CrystalCtrl : public ScreenCtrl<CrystalModel, CrystalView> {
public:
    void OnClickPlace(int index);
    void OnCloseBagBtn() {
        Crystal().ChooseShareBagID = 0;
        Open(Panel::None);
    }
    void OnChooseShareItemBtn() {
        Open(Panel::None);
        m_isPlacing = true;
        Crystal().SendPutSharedCrystal();
    }
    void OnRemove() {
        Open(Panel::None);
        Crystal().SendRemoveSharedCrystal(m_model.hero->uuid());
    }
    void Open(Panel panel) { m_model.panel = panel; }

private:
    void OnInit() override;
    void OnShow() override {
        m_isPlacing = false;
        Open(Panel::None);
    }
    void OnReturn() override { SharedCrystal::SendOpenCrystalPanel(); }
    void FreshShareItemsInfo();
    void OpenConfirmChooseCardPanel();

    bool m_isPlacing = false;
};
SCREEN(CrystalWindow)

void CrystalCtrl::OnInit() {
    for (const auto& told : {OP_OPEN_CRYSTAL_PAENL, OP_FRESH_CRYSTAL_SHARE_ITEMINFO})
        Listen(told, &CrystalCtrl::FreshShareItemsInfo);
    Listen(OP_CRYSTAL_CONFIRM_CHOOSE_CARD, &CrystalCtrl::OpenConfirmChooseCardPanel);
    Listen(OP_OPEN_CRTSTAL_OPTION_PAENL, [this](const std::string& question) {
        if (m_model.isOpen) UIPromptPopWindow::AskForServer(question); // else the player has gone elsewhere meanwhile
    });
}

void CrystalCtrl::OnClickPlace(int index) {
    const CrystalShareState& place = Crystal().shareItemState.at(static_cast<size_t>(index));
    const bool isNext = Crystal().IsNext(index);
    if (place.Lock1 && !isNext) return CommonUtil::ShowTip("<color=#FF5B45>着啥急~前面儿还没开呢...</color>");
    Crystal().ChooseShareIndex = index;
    m_isPlacing = false;
    if (isNext) return SharedCrystal::SendBuySharedCrystalItem();
    if (place.CountDown) return Crystal().SendKillShareCD();
    m_model.hero = CharacterManager::GetCharacterByKey(place.CardID);
    Open(m_model.hero ? Panel::Remove : Panel::Pick);
}

void CrystalCtrl::FreshShareItemsInfo() {
    // Other places change as well, and the server may not have let the hero in.
    if (!m_isPlacing || !Crystal().Holds(Crystal().ChooseShareBagID)) return;
    m_isPlacing = false;
    m_model.hero = CharacterManager::GetCharacterByKey(std::exchange(Crystal().ChooseShareBagID, 0));
    if (m_model.hero) Open(Panel::Result);
}

void CrystalCtrl::OpenConfirmChooseCardPanel() {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(Crystal().ChooseShareBagID);
    if (!hero) return;
    UIPromptPopWindow::Ask(::Fill(LanguageManage::GetLang(60913), IconFeatures::GetHeroName(hero->templateid())), {},
                           {this, [this] {
                                Crystal().ChooseShareBagID = 0;
                                m_model.MakeDirty();
                            }});
}

void CrystalView::OnUIInitCompleted() {
    for (const Ref<Button>& out : {Root().select_black_btn, Root().select_shut_btn})
        out->AddListenerOne([this] { Ctrl().OnCloseBagBtn(); });
    Root().select_yes_btn->AddListenerOne([this] { Ctrl().OnChooseShareItemBtn(); });
    Root().yes_btn->AddListenerOne([this] { Ctrl().OnRemove(); });
    for (const auto& close : {Root().no_btn, Root().result_black_btn})
        close->AddListenerOne([this] { Ctrl().Open(Panel::None); });

    m_signtcingCard.Init(Root().example_scrv);
    m_signtcingCard.RefreshChile = [](const UICrystalSigntcingItem& cell, int index) {
        const HeroMap::Hero hero =
            CharacterManager::GetCharacterByKey(Crystal().SigntchingCards.at(static_cast<size_t>(index)));
        cell.Show(hero.get(), hero ? Str(hero->level()) : "");
    };
    m_uiList.Init(Root().crystal_scrv);
    m_uiList.RefreshChile = [this](const UICrystalShareItem& cell, int index) { Fill(cell, index); };
    m_bagUIList.Init(Root().select_card_scrv);
    m_bagUIList.SetUnlimitedList();
    m_bagUIList.RefreshChile = [this](const UICrystalBagItem& cell, int index) {
        const HeroMap::Hero hero = m_free[static_cast<size_t>(index)];
        cell.Show(hero.get(), Str(hero->level()));
        cell.ok_nilc->SetActive(hero->uuid() == Crystal().ChooseShareBagID);
        cell.click_btn->AddListenerOne([uuid = hero->uuid()] { Crystal().CheckCrystalBagHero(uuid); });
    };
}

void CrystalView::OnRefresh() {
    constexpr size_t Examples = 6;
    m_signtcingCard.SetCount(static_cast<int>(std::min(Crystal().SigntchingCards.size(), Examples)));
    m_uiList.SetCount(static_cast<int>(Crystal().shareItemState.size()));
    Root().card_in_crystal_txt->SetText(Str(Crystal().ShareCount(), " / ", AttributeManager::Crystal().m_nowLattice));

    const Panel panel = Model().panel;
    Root().select_card_nilc->SetActive(panel == Panel::Pick);
    Root().leave_crystal_nilc.GObj().SetActive(panel == Panel::Remove);
    Root().result_nilc.GObj().SetActive(panel == Panel::Result);
    const HeroMap::Hero& hero = Model().hero;
    if (panel == Panel::Pick) {
        m_free = Crystal().CrystalBagItems();
        m_bagUIList.SetCount(static_cast<int>(m_free.size()));
        Root().none_txt->SetActive(m_free.empty());
    } else if (panel == Panel::Remove) {
        Root().leave_crystal_nilc.Show(*hero, FightingLevel(*hero), hero->level());
    } else if (panel == Panel::Result) {
        Root().result_nilc.Show(*hero, hero->level(), FightingLevel(*hero));
    }
}

void CrystalView::Fill(const UICrystalShareItem& cell, int index) const {
    const CrystalShareState& place = Crystal().shareItemState.at(static_cast<size_t>(index));
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(place.CardID);
    cell.Show(hero.get(), hero ? Str(FightingLevel(*hero)) : "");
    const bool isNext = Crystal().IsNext(index);
    cell.lock_1_nilc->SetActive(place.Lock1 && !isNext);
    cell.lock_2_nilc->SetActive(isNext);
    cell.count_down_nilc->SetActive(place.CountDown);
    cell.empty_nilc->SetActive(!place.Lock1 && !hero && !place.CountDown);
    if (place.timer)
        place.timer->text = cell.cd_num_txt;
    else
        cell.cd_num_txt->SetText("00:00:00");
    cell.click_btn->AddListenerOne([this, index] { Ctrl().OnClickPlace(index); });
}
