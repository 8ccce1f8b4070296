#include "game/heroes/CharacterDetailWindow.h"
#include "client/messaging/Requests.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/components/EventTriggerListener.h"
#include "client/ui/components/TransformPlus.h"
#include "client/values/Fill.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/ui/ScrollView.h"
#include "game/cards/CardListWindow.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroCells.h"
#include "game/heroes/HeroEvents.h"
#include "game/heroes/HeroLevelPanels.h"
#include "game/heroes/HeroLevelUp.h"
#include "game/heroes/HeroPortrait.h"
#include "game/heroes/SkillTipsWindow.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"
#include "tables/skillconfig.h"

using namespace proto;

namespace {
struct UICharacterDetailBG : UIBaseBG {};
struct UICharacterDetailRoot : UIBaseRoot {
    Ref<Text> card_name_txt, occupation_txt, level_txt, power_txt, upgrade_txt;
    UIHeroChange life_attributes_infor_nilc, defend_attributes_infor_nilc, attack_attributes_infor_nilc,
        speed_attributes_infor_nilc;
    UICost_nilc coin_nilc, exp_nilc, dust_nilc;
    Ref<Image> ssr_img, plus_img, camp_img, occupation_img;
    Ref<ScrollView> stars_scrv;
    Ref<Scenode> Kavro_node, resource;
    Ref<SkeletonGraphic> raise_kavro;
    Ref<Button> skill_1, skill_2, skill_3, skill_4;
    Ref<Button> left_arrow_btn, right_arrow_btn, back_btn, upgrade_btn;
    UIBreakthrough_panel breakthrough_panel;
    UILevel_up_panel level_up_panel;
};
DESCRIBE(UICharacterDetailRoot, card_name_txt, occupation_txt, level_txt, power_txt, upgrade_txt,
         life_attributes_infor_nilc, defend_attributes_infor_nilc, attack_attributes_infor_nilc,
         speed_attributes_infor_nilc, coin_nilc, exp_nilc, dust_nilc, ssr_img, plus_img, camp_img, occupation_img,
         stars_scrv, Kavro_node, resource, raise_kavro, skill_1, skill_2, skill_3, skill_4, left_arrow_btn,
         right_arrow_btn, back_btn, upgrade_btn, breakthrough_panel, level_up_panel)

struct CharacterDetailModel : UIBaseModel {
    enum class Panel { None, Confirm, Result };

    Shown<HeroMap::Hero> hero{this};
    Shown<Panel> panel{this, Panel::None};
    Shown<bool> isAhead{this}; // a held press shows more than the server has confirmed
};
using Panel = CharacterDetailModel::Panel;

class CharacterDetailView
    : public UIBaseView<UICharacterDetailBG, UICharacterDetailRoot, CharacterDetailCtrl, CharacterDetailModel> {
public:
    void Celebrate();

private:
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void DrawHero(const characterCSVData& row);
    void DrawSkills(const characterCSVData& row);

    UIList<UIStar_nilc> m_stars;
    int m_portrait = 0;
    Panel m_panel = Panel::None;
};

HeroLevelUp& LevelUp() { return HeroLevelUp::Instance(); }
}

class CharacterDetailCtrl : public ScreenCtrl<CharacterDetailModel, CharacterDetailView> {
public:
    void Page(int by);
    void OnClickDown();
    void OnClickUp();
    void OnClickUpgrade();
    void OnClickBreakBtn();
    void ClosePanel() { m_model.panel = Panel::None; }
    void OnClickBack();

private:
    static constexpr float EndTime = 0.15f; // between the steps of a held press

    void OnInit() override;
    void OnShow() override;
    void OnRefresh() override;
    void OnClose() override { m_upLevel = false; }
    void OnFreshCardInfo();
    void OnIntoBreakThrough(int level);
    void OnLevelUpFail(MaterialType lacking);
    void AtLevelLimit();
    void CountClick();
    int64_t Uuid() const { return (*m_model.hero)->uuid(); }
    int Level() const { return (*m_model.hero)->level(); }

    int m_level = 0; // of the shown hero, as the player knows it
    bool m_upLevel = false, m_isLongClick = false;
    float m_pointTime = 0;
    int m_clickCount = 0;
    double m_lastClick = 0;
};
SCREEN(CharacterDetailWindow)

void CharacterDetailCtrl::OnInit() {
    Listen(OP_HERO_FRESH_VIEW, [this] { m_model.isAhead = true; });
    Listen(OP_HERO_FRESH_INFO, &CharacterDetailCtrl::OnFreshCardInfo);
    Listen(OP_RECIEW_CARD_DATA, &CharacterDetailCtrl::OnFreshCardInfo);
    Listen(OP_HERO_LEVELUP_FAIL, &CharacterDetailCtrl::OnLevelUpFail);
    Listen(OP_HERO_BREAK_THROUGH, &CharacterDetailCtrl::OnIntoBreakThrough);
    Listen(OP_HERO_LEVEL_LIMIT, &CharacterDetailCtrl::AtLevelLimit);
}

void CharacterDetailCtrl::OnShow() {
    ClosePanel();
    Page(0);
}

void CharacterDetailCtrl::Page(int by) {
    LevelUp().isConfirm = false;
    int64_t& chosen = CharacterManager::Instance().ChooseUUID;
    const HeroMap& shown = CharacterManager::Instance().m_showList;
    if (shown.empty()) {
        if (!CharacterManager::GetCharacterList().empty()) Log::Error("获取数据有误 ID：", chosen);
        return;
    }
    const auto place = std::ranges::find(shown, chosen, [](const HeroMap::Hero& hero) { return hero->uuid(); });
    const int count = static_cast<int>(shown.size());
    m_model.hero = shown[static_cast<size_t>((place - shown.begin() + by + count) % count)];
    m_model.isAhead = false;
    m_level = Level();
    chosen = Uuid();
}

void CharacterDetailCtrl::OnFreshCardInfo() {
    if (!m_model.isOpen || !*m_model.hero) return;
    if (!CharacterManager::GetCharacterByKey(Uuid())) return OnClickBack(); // another device has let it go
    m_model.isAhead = false;
    if (std::exchange(m_level, Level()) >= Level()) return; // the news is of another one
    m_view.Celebrate();
    if (std::exchange(LevelUp().isConfirm, false)) m_model.panel = Panel::Result;
}

// A tap asks for one level.

void CharacterDetailCtrl::OnClickUpgrade() {
    if (m_isLongClick || !*m_model.hero) return;
    if (!HeroLevelUp::CheckLevelLimit(Uuid(), Level())) return AtLevelLimit();
    if (HeroLevelUp::IsConfirm(Level())) return OnIntoBreakThrough(Level());
    if (!LevelUp().CheckLevelUpData(Level(), false)) return;
    CommonUtil::ShowTip(LanguageManage::GetLang(20251));
    if (GuideManager::Instance().IsKeyStep()) return; // the server does it when the guide ends
    LevelUp().SendHeroLevelUp(Uuid(), Level() + 1);
    CountClick();
}

/// Who taps again and again learns that the button can be held.
void CharacterDetailCtrl::CountClick() {
    constexpr int Many = 3;
    const double now = Clock::Time();
    m_clickCount = now - std::exchange(m_lastClick, now) < 1 ? m_clickCount + 1 : 1;
    if (m_clickCount < Many) return;
    m_clickCount = 0;
    CommonUtil::ShowTip("长按可连续升级");
}

// A held press goes on from level to level.

void CharacterDetailCtrl::OnClickDown() {
    if (!*m_model.hero) return;
    m_pointTime = 0;
    m_isLongClick = false;
    LevelUp().uplevel = Level();
    LevelUp().FreshBudget();
    m_upLevel = !GuideManager::Instance().IsKeyStep(); // there it is one level, however long he presses
}

void CharacterDetailCtrl::OnRefresh() {
    // Once nothing is due any more, the hero is as the server says: it may have refused.
    if (m_model.isAhead && !m_upLevel && !Requests::IsDue<CGHeroLeveUpBuf>()) m_model.isAhead = false;
    if (!m_upLevel) return;
    m_pointTime += Clock::Delta();
    if (m_pointTime < EndTime) return;
    m_pointTime = 0;
    m_isLongClick = true;
    LevelUp().LevelUpDataChange(Uuid());
}

void CharacterDetailCtrl::OnClickUp() {
    if (std::exchange(m_upLevel, false) && m_isLongClick) LevelUp().SendHeroLevelUp(Uuid(), LevelUp().uplevel);
}

void CharacterDetailCtrl::OnLevelUpFail(MaterialType lacking) {
    m_upLevel = false;
    switch (lacking) {
    case MaterialType::OP_CHARACTER_EXP: return CommonUtil::ShowTip("所需经验不足");
    case MaterialType::OP_CHARACTER_GOLD: return CommonUtil::ShowTip("所需金币不足");
    case MaterialType::OP_CHARACTER_ELSE:
        return CommonUtil::ShowTip(Fill(LanguageManage::Translate("所需{0}不足"), HeroLevelUp::GetMyItemName(Level())));
    }
}

void CharacterDetailCtrl::AtLevelLimit() {
    m_upLevel = false;
    Log::Error("等级已达上限"); // the button says so already
}

// A breakthrough is confirmed first.

void CharacterDetailCtrl::OnIntoBreakThrough(int level) {
    if (!LevelUp().CheckLevelUpData(level, false)) return;
    LevelUp().uplevel = level;
    LevelUp().BudgetPower(Uuid(), level + 1);
    m_model.panel = Panel::Confirm;
}

void CharacterDetailCtrl::OnClickBreakBtn() {
    ClosePanel();
    if (!HeroLevelUp::CheckLevelLimit(Uuid(), Level())) return AtLevelLimit();
    if (LevelUp().CheckLevelUpData(Level(), false)) LevelUp().SendHeroLevelUp(Uuid(), Level() + 1);
}

void CharacterDetailCtrl::OnClickBack() {
    CardListWindow::OpenWindow();
    CharacterDetailWindow::CloseWindow();
}

void CharacterDetailView::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([this] { Ctrl().OnClickBack(); });
    Root().left_arrow_btn->AddListenerOne([this] { Ctrl().Page(-1); });
    Root().right_arrow_btn->AddListenerOne([this] { Ctrl().Page(1); });
    Root().breakthrough_panel.no_btn->AddListenerOne([this] { Ctrl().ClosePanel(); });
    Root().breakthrough_panel.yes_btn->AddListenerOne([this] { Ctrl().OnClickBreakBtn(); });
    Root().level_up_panel.black_bg_btn->AddListenerOne([this] { Ctrl().ClosePanel(); });
    EventTriggerListener& press = EventTriggerListener::Get(Root().upgrade_btn->Node());
    press.onDown = [this](Scenode&) { Ctrl().OnClickDown(); };
    press.onUp = [this](Scenode&) { Ctrl().OnClickUp(); };
    press.onClick = [this](Scenode&) { Ctrl().OnClickUpgrade(); };
    Root().raise_kavro->Completed.Add([this](const std::string&, int) { Root().raise_kavro->Node().SetActive(false); });
    m_stars.Init(Root().stars_scrv);
}

void CharacterDetailView::Celebrate() {
    Root().raise_kavro->Node().SetActive(true);
    Root().raise_kavro->Play("in");
    for (const Ref<SkeletonGraphic>& figure : Root().Kavro_node->GetInChildren<SkeletonGraphic>(false)) {
        figure->Play("win");
        figure->Queue("idle", true);
    }
}

void CharacterDetailView::OnRefresh() {
    const HeroMap::Hero& hero = Model().hero;
    if (!hero) return;
    const auto row = IconFeatures::GetHeroData(hero->templateid());
    if (!row) return Log::Error("配置表读取有误 Id:", hero->templateid());
    DrawHero(*row);
    DrawSkills(*row);

    const HeroLevelUp& press = LevelUp();
    const bool isAhead = Model().isAhead;
    const int level = isAhead ? press.uplevel : hero->level();
    const HeroValues now = isAhead ? press.preview : HeroValues::Of(*hero);
    const bool canRise = HeroLevelUp::CheckLevelLimit(hero->uuid(), level);
    const HeroValues next =
        (canRise ? HeroValues::Of(*hero, level + 1, static_cast<int>(row->qualityId)) : std::nullopt).value_or(now);
    const auto show = [](const UIHeroChange& value, int is, int becomes) {
        value.num_txt->SetText(Str(is));
        value.now_txt->SetText(becomes > is ? Str("+", becomes - is) : "");
    };
    Root().level_txt->SetText(Str(" / ", level));
    Root().power_txt->SetText(Str(now.Power));
    show(Root().life_attributes_infor_nilc, now.Hp, next.Hp);
    show(Root().defend_attributes_infor_nilc, now.Defend, next.Defend);
    show(Root().attack_attributes_infor_nilc, now.Attack, next.Attack);
    const int speed = HeroValues::Of(*hero).Speed;
    show(Root().speed_attributes_infor_nilc, speed, speed);

    Root().resource->SetActive(canRise);
    HeroLevelCosts{Root().coin_nilc, Root().exp_nilc, Root().dust_nilc}.Show(level, isAhead);
    Root().upgrade_txt->SetText(LanguageManage::GetLang(!canRise                        ? 60940
                                                        : HeroLevelUp::IsConfirm(level) ? 60938
                                                                                        : 60937));

    const Panel panel = Model().panel, before = std::exchange(m_panel, panel);
    Root().breakthrough_panel.GObj().SetActive(panel == Panel::Confirm);
    Root().level_up_panel.GObj().SetActive(panel == Panel::Result);
    if (panel == Panel::Confirm) Root().breakthrough_panel.Show(*hero); // whose last levels may come only now
    if (panel == before) return;
    if (panel == Panel::Confirm) Root().breakthrough_panel.Enter();
    if (panel == Panel::Result) Root().level_up_panel.Show(*hero);
}

void CharacterDetailView::DrawHero(const characterCSVData& row) {
    const int id = row.Id;
    if (std::exchange(m_portrait, id) == id) return;
    HeroPortrait::ShowPhoto(*Root().Kavro_node, row.ex_anim_photo1);
    Root().card_name_txt->SetText(IconFeatures::GetHeroName(id));
    Root().occupation_txt->SetText(IconFeatures::GetHeroOccupation(id));
    Root().occupation_img->SetPicture(IconFeatures::GetSpriteHeroProfessionicon(id));
    Root().camp_img->SetPicture(IconFeatures::GetSpriteHeroHaloByHeroId(id));
    Root().ssr_img->SetPicture(IconFeatures::GetSpriteQualityIconByHeroID(id));
    Root().plus_img->Node().SetActive(IconFeatures::GetCardIsPlusByHeroID(id));
    m_stars.SetCount(IconFeatures::GetCardStarsByHeroID(id));
}

void CharacterDetailView::DrawSkills(const characterCSVData& row) {
    const std::pair<Ref<Button>, uint32_t> skills[] = {{Root().skill_1, row.normalskillid},
                                                       {Root().skill_2, row.powerskillid},
                                                       {Root().skill_3, row.battlestartskillId},
                                                       {Root().skill_4, row.highskillid}};
    for (const auto& [button, id] : skills) {
        const auto skill = DataBasePlus::GetDicInt<skillconfigCSVData>().Find(static_cast<int>(id));
        button->Node().SetActive(skill != nullptr);
        if (!skill) continue;
        button->Node().Get<Image>()->SetPicture(
            IconFeaturesExpand::GetSpriteByTPacker(ParseNumber<int>(skill->skillicon).value_or(0)));
        button->AddListenerOne([id = skill->Id] { SkillTipsWindow::OpenWindow(id); });
    }
}
