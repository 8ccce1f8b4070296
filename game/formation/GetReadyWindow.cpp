/*
 * Lets the player put heroes against a mission's enemies on the battlefield itself, and starts the
 * fight from there. The model holds the heroes to choose from and the halo icons, while the
 * placement is kept by `Lineup()`, which the controller changes and the view reads back when it
 * refreshes. A tap on a card is broadcast as an event, a tap on a figure comes through `HeroDrag`,
 * and both end in `OnClickCard`. The lineup can't be set up before the battlefield is there, so
 * `OnRefresh` waits for it and then runs `Prepare` once per showing. Closing leaves the
 * battlefield unless the fight has taken it over.
 */
#include "game/formation/GetReadyWindow.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/motion/AnimSystem.h"
#include "client/platform/phone/BuryManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/lists/UIList.h"
#include "engine/scene/Camera.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/BattleScene.h"
#include "game/battle/WarWindow.h"
#include "game/campaign/CampaignEvents.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "game/formation/CampHaloWindow.h"
#include "game/formation/FormationEvents.h"
#include "game/formation/GetReadyManager.h"
#include "game/formation/HeroDrag.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "game/player/LevelText.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
// The cards cover the lower edge, so the battlefield stands higher until the fight begins.
constexpr Vec3 EyeWhilePlacing{0, -1.75f, -100}, EyeInFight{0, 0, -100};
// Both the moves and the wait in `ExitAnim` use this time, so the window goes just when they end.
constexpr float ExitSeconds = 0.5f;

/// The camps that the filter's buttons stand for, in their order.
constexpr std::array<int, 6> CampOfButton{0, SUN_CAMP, STARS_CAMP, MOON_CAMP, DARK_NIGHT_CAMP, WHITE_HIGHT_CAMP};

struct UIGetReadyCardItem : UIBaseNilc {
    static constexpr std::string_view NamePath = "getready_card_nilc";
    Ref<Text> level_txt;
    Ref<Image> head_img, frame_img, camp_bg_img, camp_img;
    Ref<Scenode> choose_nilc, lock_nilc;
    Ref<Button> click_btn;
};
DESCRIBE(UIGetReadyCardItem, level_txt, head_img, frame_img, camp_bg_img, camp_img, choose_nilc, lock_nilc, click_btn)

struct UIGetReadyRoot : UIBaseRoot {
    Ref<Button> back_btn, ready_btn, camp_btn, hero_campHalo, enemy_campHalo, select_camp_btn;
    Ref<Image> hero_halo_img, enemy_halo_img, camp_selected_img;
    Ref<Scenode> top_nilc, cards_nilc, list_nilc, all_txt, places_nilc, none_panel;
    Ref<ScrollView> card_scrv;
    Ref<Text> level_txt, chapter_txt, hero_power_txt, monster_power_txt;
};
DESCRIBE(UIGetReadyRoot, top_nilc, cards_nilc, back_btn, ready_btn, camp_btn, hero_campHalo, enemy_campHalo,
         select_camp_btn, hero_halo_img, enemy_halo_img, camp_selected_img, list_nilc, all_txt, places_nilc, none_panel,
         card_scrv, level_txt, chapter_txt, hero_power_txt, monster_power_txt)

struct GetReadyModel : UIBaseModel {
    // Starts as an empty map, not as null, because the view asks for its size before `Prepare` has
    // filled it.
    std::shared_ptr<const HeroMap> heroes = std::make_shared<HeroMap>(); // to choose from
    Shown<bool> isChoosingCamp{this};
    Shown<std::string> heroHalo{this}, enemyHalo{this};
};

class GetReadyView : public UIBaseView<UIBaseBG, UIGetReadyRoot, GetReadyCtrl, GetReadyModel> {
public:
    // Public because the controller steps it and makes it let go.
    HeroDrag hand;

private:
    void OnUIInitCompleted() override;
    void OnShow() override;
    void OnRefresh() override;
    void FillCard(UIGetReadyCardItem& card, int index);

    UIList<UIGetReadyCardItem> m_cards;
};
}

class GetReadyCtrl : public ScreenCtrl<GetReadyModel, GetReadyView> {
public:
    void OnClickCard(int64_t uuid);
    void ToggleCamps() { m_model.isChoosingCamp = !m_model.isChoosingCamp; }
    void ChooseCamp(int camp);
    void OnReadyClick();
    void OnBackClick();
    bool IsFighting() const { return m_isFighting; }

private:
    void OnInit() override;
    void OnShow() override;
    void OnRefresh() override;
    void OnClose() override;
    void Prepare();
    void Tell(std::string_view mark, std::string_view action) const;

    // Set by `Prepare`. Until then clicks on the ready button and news about heroes are ignored.
    bool m_isReady = false;    // both sides stand
    // Has to be set before the window closes: `ExitAnim` and `OnClose` both decide by it.
    bool m_isFighting = false; // the battlefield is left to the fight
};
SCREEN(GetReadyWindow)

void GetReadyCtrl::OnInit() {
    Listen(OP_EMBATTLE_CLICK_ITEM, &GetReadyCtrl::OnClickCard);
    for (const auto& told : {OP_RECIEW_CARD_DATA, OP_HERO_FRESH_INFO})
        Listen(told, [this] {
            // The listeners are there from `OnInit` on, so news can come while the window is
            // closed or the battlefield isn't set up. Nothing is lost by skipping it, as `Prepare`
            // asks for the heroes anew.
            if (!m_model.isOpen || !m_isReady) return;
            Lineup().ForgetWhoIsGone();
            m_model.heroes = Lineup().FreshShowDic();
        });
    Listen(OP_EMBATTLE_FRESH_HERO_HALOSTATE, [this](const std::string& icon) { m_model.heroHalo = icon; });
    Listen(OP_EMBATTLE_FRESH_ENEMY_HALOSTATE, [this](const std::string& icon) { m_model.enemyHalo = icon; });
}

/// Into a fight the eye rises from the cards, which sink as fast.
Routine GetReadyWindow::ExitAnim() {
    const Ref<Camera> eye = Camera::Main();
    // Going back has no animation, only going into a fight.
    if (!eye || !InitCtrl().IsFighting()) co_return;
    constexpr InterpType Curve = InterpType::OutQuad;
    AnimSystem::Move({.target = eye->Node(), .to = EyeInFight, .time = ExitSeconds, .curve = Curve});
    // The cards sink by 240 and the top part rises by 170. `GetReadyView::OnShow` puts both back
    // to zero for the next time.
    for (const auto& [part, way] : {std::pair("cards_nilc", -240.f), std::pair("top_nilc", 170.f)})
        AnimSystem::WixelMove(
            {.target = Node().FindDeep(part), .from = Vec3(), .to = {0, way, 0}, .time = ExitSeconds, .curve = Curve});
    // The moves aren't awaited themselves, so the routine waits for their length.
    const Seconds rest(ExitSeconds);
    co_await rest;
}

void GetReadyCtrl::OnShow() {
    // The flags still hold what the last showing left. A stale `m_isReady` would keep `Prepare`
    // from running for the new battlefield.
    m_isReady = m_isFighting = false;
    m_model.isChoosingCamp = false;
}

void GetReadyCtrl::OnRefresh() {
    m_view.hand.Step();
    // Asked again at each refresh, since the battlefield may arrive later than the window.
    if (!m_isReady && BattleScene::IsThere()) Prepare();
}

void GetReadyCtrl::OnClose() {
    // Has to come before leaving: letting go puts the hero back on its place and turns off the
    // light there, and both belong to the battlefield.
    m_view.hand.LetGo();
    if (!m_isFighting) BattleScene::Leave();
}

void GetReadyCtrl::Prepare() {
    // Set first, so that the next refresh doesn't set the sides up a second time.
    m_isReady = true;
    if (const Ref<Camera> eye = Camera::Main()) eye->Node().SetLocalPosition(EyeWhilePlacing);
    Lineup().ReFreshGetReadyData();
    m_model.heroes = Lineup().FreshShowDic();
    // Powers and places are kept in `Lineup()`, outside the model, so the redraw is asked for by
    // hand.
    m_model.MakeDirty();
    GuideManager::Instance().CheckMainTiggerState(GuideManager::ScreenChanged);
    GetReadyManager::ShowMap();
    EventFactoryClass::Broadcast(OP_GC_ENTER_MISSION_STAGE_MAP);
    Tell("pve_array", "open");
}

// The order of the questions matters. A placed hero leaves even when the team is full. A hero
// whose twin is placed is told so before the places are counted: with a full team the tip is
// `TwinIsPlaced`, not `NoPlaceLeft`.
void GetReadyCtrl::OnClickCard(int64_t uuid) {
    const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid);
    if (Lineup().IsPlaced(uuid))
        Lineup().RemoveRoleOutDic(uuid);
    else if (hero && Lineup().GetItemState(*hero).isLocked)
        CommonUtil::ShowTip(LanguageManage::GetLang(GetReadyManager::TwinIsPlaced));
    else if (Lineup().CountPlaced() < TeamPlaces)
        Lineup().AddRoleToDic(uuid);
    else
        CommonUtil::ShowTip(LanguageManage::GetLang(GetReadyManager::NoPlaceLeft));
}

void GetReadyCtrl::ChooseCamp(int camp) {
    // Has to be set before the list is made, because `FreshShowDic` picks the heroes by it. It is
    // kept in `Lineup()`, so the choice isn't undone by closing the window.
    Lineup().ChooseCampType = camp;
    m_model.isChoosingCamp = false;
    m_model.heroes = Lineup().FreshShowDic();
}

void GetReadyCtrl::OnReadyClick() {
    if (!m_isReady) return;
    // Refused before anything is changed, so the player can go on placing.
    if (Lineup().CountPlaced() == 0) return CommonUtil::ShowTip(LanguageManage::GetLang(GetReadyManager::Nobody));
    // A hero still in the air returns to its place before the fight begins, and the finger has no
    // more hold on it.
    m_view.hand.LetGo();
    Lineup().BeginFight();
    if (!GuideManager::Instance().IsKeyStep()) Tell("pve_array", "open");
    m_isFighting = true;
    // The view hides the touch areas once `IsFighting` is true, so it has to draw once more.
    m_model.MakeDirty();
    GetReadyWindow::CloseWindow();
    WarWindow::OpenWindow();
    Tell("pve_array_start", "click");
}

// `m_isFighting` is still false here, so `OnClose` leaves the battlefield.
void GetReadyCtrl::OnBackClick() {
    GetReadyWindow::CloseWindow();
    LevelRoad::ReturnToChapter();
}

void GetReadyCtrl::Tell(std::string_view mark, std::string_view action) const {
    // The template ids in the order of the places, with "|" between them. Places whose hero isn't
    // found are skipped without a gap: 101, nobody, 205 gives "101|205", so the text doesn't tell
    // who stood where.
    std::string team;
    for (const int64_t uuid : Lineup().GetNodeObjs())
        if (const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(uuid))
            team += Str(team.empty() ? "" : "|", hero->templateid());
    BuryManager::Send("game_event", mark,
                      {{"action", std::string(action)}, {"id", Str(Campaign().played)}, {"content", team}});
}

void GetReadyView::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([this] { Ctrl().OnBackClick(); });
    Root().ready_btn->AddListenerOne([this] { Ctrl().OnReadyClick(); });
    Root().camp_btn->AddListenerOne([] { campWindow::OpenWindow(); });
    // The halo is read when the button is clicked, so the window shows the team as it is then.
    Root().hero_campHalo->AddListenerOne([] { CampHaloWindow::OpenWindow(Lineup().Heroes().halo); });
    Root().enemy_campHalo->AddListenerOne([] { CampHaloWindow::OpenWindow(Lineup().Enemies().halo); });
    Root().select_camp_btn->AddListenerOne([this] { Ctrl().ToggleCamps(); });
    for (size_t i = 0; i < CampOfButton.size(); ++i)
        Root().list_nilc->Get(Str("camp_btn_", i)).Get<Button>()->AddListenerOne([this, camp = CampOfButton[i]] {
            Ctrl().ChooseCamp(camp);
        });
    m_cards.Init(Root().card_scrv);
    m_cards.SetUnlimitedList();
    m_cards.RefreshChile = [this](UIGetReadyCardItem& card, int index) { FillCard(card, index); };
    hand.Init(Root().places_nilc);
    // Whoever can be touched on the battlefield is placed, so in `OnClickCard` this tap takes the
    // hero out.
    hand.Touched = [this](int64_t hero) { Ctrl().OnClickCard(hero); };
}

void GetReadyView::OnShow() {
    // Undoes the shift that `ExitAnim` leaves behind after a fight was begun.
    for (const Ref<Scenode>& part : {Root().cards_nilc, Root().top_nilc}) part->SetLocalPosition({});
}

void GetReadyView::OnRefresh() {
    Root().level_txt->SetText(Campaign().GetMissionName(Campaign().played));
    Root().chapter_txt->SetText(Campaign().GetChapterName());
    Root().hero_power_txt->SetText(Str(Lineup().Heroes().power));
    Root().monster_power_txt->SetText(Str(Lineup().Enemies().power));
    // The halo's icon comes as a number in a text. Where it is no number, such as before the first
    // event, the picture stays as it was.
    const auto show = [](Image& image, const std::string& icon) {
        if (const auto number = ParseNumber<int>(icon)) image.SetPicture(TexturePackerHelper::GetSprite(*number));
    };
    show(*Root().hero_halo_img, *Model().heroHalo);
    show(*Root().enemy_halo_img, *Model().enemyHalo);

    const int camp = Lineup().ChooseCampType;
    Root().list_nilc->SetActive(Model().isChoosingCamp);
    // While the camps are listed or the fight runs, the figures can't be touched.
    Root().places_nilc->SetActive(!Model().isChoosingCamp && !Ctrl().IsFighting());
    Root().all_txt->SetActive(camp == 0);
    Root().camp_selected_img->Node().SetActive(camp != 0);
    if (camp != 0) Root().camp_selected_img->SetPicture(IconFeatures::GetSpriteHeroHalo(camp));

    // Only a chosen camp can be reported as empty; for 0 the list is just left blank.
    Root().none_panel->SetActive(camp != 0 && Model().heroes->empty());
    m_cards.SetChoice(camp);
    m_cards.SetCount(static_cast<int>(Model().heroes->size()));
    // Heroes may have come, gone or changed places since the last refresh, so the touch areas are
    // laid out again.
    hand.Arrange();
}

void GetReadyView::FillCard(UIGetReadyCardItem& card, int index) {
    // The index is within the map because `SetCount` was given its size.
    const HeroInfo& hero = *(*Model().heroes)[static_cast<size_t>(index)];
    const int id = hero.templateid();
    card.level_txt->SetText(LevelText(hero.level()));
    card.head_img->SetPicture(IconFeatures::GetSpriteHeroAvatar(id));
    card.camp_img->SetPicture(IconFeatures::GetSpriteHeroHaloByHeroId(id));
    card.frame_img->SetPicture(IconFeatures::GetSpriteSmallFrame(hero.quality()));
    card.camp_bg_img->SetPicture(IconFeatures::GetSpriteHeroFrame(hero.quality()));
    const GetReadyManager::CardState state = Lineup().GetItemState(hero);
    card.choose_nilc->SetActive(state.isChosen);
    card.lock_nilc->SetActive(state.isLocked);
    // The click carries the uuid and not the index, so it still means the same hero after the list
    // has been sorted or filtered anew.
    card.click_btn->AddListenerOne(
        [uuid = hero.uuid()] { EventFactoryClass::Broadcast(OP_EMBATTLE_CLICK_ITEM, uuid); });
}
