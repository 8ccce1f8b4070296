#include "game/development/CardUpgradeWindow.h"
#include "client/motion/AnimSystem.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/object/Log.h"
#include "engine/ui/ScrollView.h"
#include "game/development/CharacterDeveLop.h"
#include "game/development/QualityUp.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroCells.h"
#include "game/heroes/HeroEvents.h"
#include "game/heroes/HeroPortrait.h"
#include "game/player/LevelText.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character_card_quality.h"

using namespace proto;

namespace {
struct UICardAutoUpItem : UIBaseNilc {
    static constexpr std::string_view NamePath = "auto_up_nilc";
    UIHeroSlot old_nilc, material_1_nilc, material_2_nilc, new_nilc;
    Ref<Button> check_btn;
    Ref<Scenode> checked_img;
};
DESCRIBE(UICardAutoUpItem, old_nilc, material_1_nilc, material_2_nilc, new_nilc, check_btn, checked_img)

/// The hero at the present quality and at the next, with what that brings.
struct UIRaise_panel : UIBaseNilc {
    UIHeroSlot old_card_nilc, new_card_nilc;
    Ref<Scenode> arrow_big_img;
    UIHeroChanges changes_nilc;

    void Show(const HeroInfo& hero, int quality, const HeroValues& old, const HeroValues& now) const;
    void Enter() const;
};
DESCRIBE(UIRaise_panel, old_card_nilc, new_card_nilc, arrow_big_img, changes_nilc)

struct UICardUpgradeBG : UIBaseBG {};
struct UICardUpgradeRoot : UIBaseRoot {
    Ref<Scenode> card_chosed_nilc, empty_txt, Kavro_node;
    Ref<Image> large_card_frame_img, ssr_img, large_card_plus_img, large_card_camp_bg_img, large_card_camp_img;
    Ref<Text> card_name_txt, large_card_lv_txt;
    Ref<Button> large_card_btn, upgrade_btn, upgrade_in_one_btn, yes_btn, no_btn, black_bg_btn, auto_yes_btn,
        auto_no_btn;
    UIHeroSlot material_1_nilc, material_2_nilc;
    UIRaise_panel confirm_panel, success_panel;
    Ref<SkeletonGraphic> success_kavro;
    Ref<Scenode> success_hero_node, upgrade_in_one_panel, none_txt;
    Ref<ScrollView> upgrade_in_one_scrv;
};
DESCRIBE(UICardUpgradeRoot, card_chosed_nilc, empty_txt, Kavro_node, large_card_frame_img, ssr_img, large_card_plus_img,
         large_card_camp_bg_img, large_card_camp_img, card_name_txt, large_card_lv_txt, large_card_btn, upgrade_btn,
         upgrade_in_one_btn, yes_btn, no_btn, black_bg_btn, auto_yes_btn, auto_no_btn, material_1_nilc, material_2_nilc,
         confirm_panel, success_panel, success_kavro, success_hero_node, upgrade_in_one_panel, none_txt,
         upgrade_in_one_scrv)

struct CardUpgradeModel : UIBaseModel {
    enum class Panel { None, Confirm, Success, Auto };

    Shown<Panel> panel{this, Panel::None};
    HeroMap::Hero raised; // for the panel that celebrates
};
using Panel = CardUpgradeModel::Panel;

class CardUpgradeView : public UIBaseView<UICardUpgradeBG, UICardUpgradeRoot, CardUpgradeCtrl, CardUpgradeModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void DrawMainCard(const HeroInfo* main);
    void DrawSuccess();
    void Fill(const UICardAutoUpItem& row, const CardAutoItem& proposal) const;

    UIList<UICardAutoUpItem> m_uiList;
    int m_portrait = 0;
};

QualityUp& Up() { return QualityUp::Instance(); }
HeroMap::Hero Card(int64_t uuid) { return CharacterManager::GetCharacterByKey(uuid); }

int LimitOf(int quality) {
    const auto row = IconFeatures::GetHeroQuality(quality);
    return row ? static_cast<int>(row->limitlevel) : 0;
}

void UIRaise_panel::Show(const HeroInfo& hero, int quality, const HeroValues& old, const HeroValues& now) const {
    old_card_nilc.Show(hero, quality);
    new_card_nilc.Show(hero, quality + 1);
    changes_nilc.Show(old, now, LimitOf(quality), LimitOf(quality + 1));
}

void UIRaise_panel::Enter() const {
    const auto fadeIn = [](const Ref<Scenode>& part, float delay) {
        AnimSystem::WixelAlpha({.target = part, .from = 0, .to = 1, .time = 0.25f, .delay = delay, .isChild = true});
    };
    fadeIn(old_card_nilc.GObj(), 0.1f);
    fadeIn(arrow_big_img, 0.4f);
    fadeIn(new_card_nilc.GObj(), 0.6f);
    changes_nilc.SlideIn(0.15f, 0.1f);
}
}

class CardUpgradeCtrl : public ScreenCtrl<CardUpgradeModel, CardUpgradeView> {
public:
    void Open(Panel panel) { m_model.panel = panel; }
    void OnClickCancel() {
        Up().IsAuto = false;
        Open(Panel::None);
    }
    void OnClickSure() {
        Up().SingleUpGrade();
        Open(Panel::None);
    }
    void OnclickAutoUpBtn() {
        Up().IsAuto = true;
        Up().AutoUpGrade();
    }

private:
    void OnInit() override;
    void OnShow() override {
        Open(Panel::None);
        m_filled = 0;
    }
    void OnChoose();
    void OpenSuccessPanel();

    int m_filled = 0; // of the three places, at most
};
SCREEN(CardUpgradeWindow)

void CardUpgradeCtrl::OnInit() {
    Listen(OP_CARD_UPGRADE_FRESHDATA, &CardUpgradeCtrl::OnChoose);
    Listen(OP_CARD_ADD_MATERIAL, &CardUpgradeCtrl::OnChoose);
    Listen(OP_CARD_QUALITY_CANUP, [this] {
        Up().IsAuto = false;
        Open(Panel::Confirm);
        GuideManager::Instance().CheckMainTiggerState(GuideManager::ScreenChanged);
    });
    Listen(OP_CARD_QUALITY_UPOVER, &CardUpgradeCtrl::OpenSuccessPanel);
}

/// Tells the tutorial when a place is filled for the first time. Changing the card in it doesn't count again.
void CardUpgradeCtrl::OnChoose() {
    if (!m_model.isOpen) return;
    const int filled = (Up().MainCardId != 0) + (Up().MaterialCardId1 != 0) + (Up().MaterialCardId2 != 0);
    for (; m_filled < filled; ++m_filled) GuideManager::Instance().CheckMainTiggerState(GuideManager::CardChosen);
}

void CardUpgradeCtrl::OpenSuccessPanel() {
    const HeroMap::Hero raised = Card(std::exchange(Up().risen, 0));
    if (std::exchange(Up().IsAuto, false)) {
        Open(Panel::None);
        CommonUtil::ShowTip("一键升品成功");
    } else if (raised) {
        m_model.raised = raised;
        Open(Panel::Success);
    }
    Cards().ResetCartItemData();
    EventFactoryClass::Broadcast(OP_CARD_UPGRADE_FRESHDATA);
}

void CardUpgradeView::OnUIInitCompleted() {
    Root().large_card_btn->AddListenerOne([] { Up().ChooseMainCard(Up().MainCardId); });
    Root().material_1_nilc.click_btn->AddListenerOne([] { Up().ChooseMaterialCardId(Up().MaterialCardId1); });
    Root().material_2_nilc.click_btn->AddListenerOne([] { Up().ChooseMaterialCardId(Up().MaterialCardId2); });
    Root().upgrade_btn->AddListenerOne([] { Up().ClickSingleUpGrade(); });
    Root().upgrade_in_one_btn->AddListenerOne([this] { Ctrl().Open(Panel::Auto); });
    Root().yes_btn->AddListenerOne([this] { Ctrl().OnClickSure(); });
    Root().auto_yes_btn->AddListenerOne([this] { Ctrl().OnclickAutoUpBtn(); });
    for (const auto& close : {Root().no_btn, Root().auto_no_btn, Root().black_bg_btn})
        close->AddListenerOne([this] { Ctrl().OnClickCancel(); });
    m_uiList.Init(Root().upgrade_in_one_scrv);
    m_uiList.SetUnlimitedList();
    m_uiList.RefreshChile = [this](const UICardAutoUpItem& row, int index) {
        if (const auto place = static_cast<size_t>(index); place < Up().autoList.size())
            Fill(row, Up().autoList[place]); // it may scroll between a change and the next frame
    };
}

void CardUpgradeView::OnRefresh() {
    const HeroMap::Hero main = Card(Up().MainCardId);
    DrawMainCard(main.get());
    Root().material_1_nilc.Show(Card(Up().MaterialCardId1).get());
    Root().material_2_nilc.Show(Card(Up().MaterialCardId2).get());
    Root().material_2_nilc.GObj().SetActive(Up().MaterialCardId2 != QualityUp::NotNeeded);

    const Panel panel = Model().panel;
    Root().confirm_panel.GObj().SetActive(panel == Panel::Confirm);
    Root().success_panel.GObj().SetActive(panel == Panel::Success);
    Root().upgrade_in_one_panel->SetActive(panel == Panel::Auto);
    if (panel == Panel::Auto) {
        Root().none_txt->SetActive(Up().autoList.empty());
        m_uiList.SetCount(static_cast<int>(Up().autoList.size()));
    }
    if (!Model().panel.IsNew()) return;
    if (panel == Panel::Confirm && main)
        Root().confirm_panel.Show(*main, main->quality(), HeroValues::Of(*main), Up().preview);
    if (panel == Panel::Success) DrawSuccess();
}

void CardUpgradeView::DrawMainCard(const HeroInfo* main) {
    Root().card_chosed_nilc->SetActive(main != nullptr);
    Root().empty_txt->SetActive(main == nullptr);
    if (!main) return;
    Root().large_card_lv_txt->SetText(LevelText(main->level()));
    if (std::exchange(m_portrait, main->templateid()) != main->templateid())
        HeroPortrait::Show(*Root().Kavro_node, main->templateid());
    Root().large_card_frame_img->SetPicture(IconFeatures::GetSpriteHeroQuality(main->quality()));
    const bool isPlus = IconFeatures::GetCardIsPlus(main->quality());
    Root().large_card_plus_img->Node().SetActive(isPlus);
    if (isPlus) Root().large_card_plus_img->SetPicture(IconFeatures::GetSpriteCardIsBigPlus(main->quality()));
    Root().large_card_camp_bg_img->SetPicture(IconFeatures::GetSpriteHeroFrame(main->quality()));
    Root().large_card_camp_img->SetPicture(IconFeatures::GetSpriteHeroHalo(main->camptype()));
    Root().ssr_img->SetPicture(IconFeatures::GetSpriteQualityIcon(main->quality()));
    Root().card_name_txt->SetText(IconFeatures::GetHeroName(main->templateid()));
}

void CardUpgradeView::DrawSuccess() {
    const HeroInfo& hero = *Model().raised;
    Root().success_panel.Show(hero, hero.quality() - 1, Up().old, HeroValues::Of(hero));
    Root().success_panel.Enter();
    HeroPortrait::Show(*Root().success_hero_node, hero.templateid());
    AnimSystem::WixelAlpha({.target = Root().success_hero_node, .from = 0, .to = 1, .time = 1, .isChild = true});
    Root().success_kavro->Play("in");
}

void CardUpgradeView::Fill(const UICardAutoUpItem& row, const CardAutoItem& proposal) const {
    const HeroMap::Hero main = Card(proposal.MainCardId);
    const HeroMap::Hero material1 = Card(proposal.MaterialId1), material2 = Card(proposal.MaterialId2);
    if (!main || !material1 || !material2) return Log::Error("数据冲突 iD:", proposal.MainCardId);
    const auto show = [](const UIHeroSlot& slot, const HeroInfo& hero, int quality) {
        slot.Show(hero, quality, Str("Lv", hero.level()));
    };
    show(row.old_nilc, *main, main->quality());
    show(row.material_1_nilc, *material1, material1->quality());
    show(row.material_2_nilc, *material2, material2->quality());
    show(row.new_nilc, *main, main->quality() + 1);
    row.checked_img->SetActive(proposal.IsChoosed);
    row.check_btn->AddListenerOne([tick = row.checked_img, uuid = proposal.MainCardId] {
        const auto kept = std::ranges::find(Up().autoList, uuid, &CardAutoItem::MainCardId);
        if (kept == Up().autoList.end()) return Log::Error("数据冲突 iD:", uuid);
        kept->IsChoosed = !kept->IsChoosed;
        tick->SetActive(kept->IsChoosed);
    });
}
