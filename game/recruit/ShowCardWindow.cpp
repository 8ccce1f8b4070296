#include "game/recruit/ShowCardWindow.h"
#include "client/assets/ResourceManager.h"
#include "client/audio/AudioPlayManager.h"
#include "client/input/InputAcceptors.h"
#include "client/messaging/ServerMessages.h"
#include "client/motion/AnimSystem.h"
#include "client/time/DelayManager.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/CommonCards.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/input/Keys.h"
#include "engine/scene/Template.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/video/VideoPlayer.h"
#include "game/recruit/DrawCardManager.h"
#include "game/recruit/DrawCardWindow.h"
#include "game/recruit/RecruitEvents.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tables/character.h"
#include "tables/character_card_quality.h"

namespace {
constexpr const char* Tag = "recruit show";
constexpr float BottleTime = 0.7f, FlashTime = 0.9f, FilmTime = 2, PairTime = 0.15f;

struct UIStar_of_bottle : UIBaseNilc {
    static constexpr std::string_view NamePath = "recruit_star_nilc";
    Ref<Image> glow_img, star_img;
};
DESCRIBE(UIStar_of_bottle, glow_img, star_img)

struct Card : UICommon_cardEncapsulation {
    void OnInit() override { UIInitList(); }
};

struct UIShowCardBG : UIBaseBG {
    Ref<VideoPlayer> film_img;
    Ref<Scenode> film_shade_img; // over the film's last picture, so that cards stand out
};
DESCRIBE(UIShowCardBG, film_img, film_shade_img)
struct UIShowCardRoot : UIBaseRoot {
    Ref<Scenode> bottle_nilc, hint_txt, show_card_nilc;
    Ref<Animator> bottle_kavro;
    Ref<SkeletonGraphic> burst_kavro;
    Ref<Button> shake_btn, skip_btn, confirm_btn, draw_again_btn;
    Ref<Text> draw_txt;
    Ref<ScrollView> stars_scrv, draw_one_scrv, draw_ten_scrv;
};
DESCRIBE(UIShowCardRoot, bottle_nilc, hint_txt, show_card_nilc, bottle_kavro, burst_kavro, shake_btn, skip_btn,
         confirm_btn, draw_again_btn, draw_txt, stars_scrv, draw_one_scrv, draw_ten_scrv)

struct ShowCardModel : UIBaseModel {
    bool isFromPool = false;              // to which the player then returns; heroes from tokens come on any screen
    Shown<std::vector<int>> heroes{this}; // the best first
    enum class Act { Bottle, Flash, Film, Cards }; // the film begins with the flash
    Shown<Act> act{this, Act::Bottle};
    Shown<int> stars{this}, litStars{this}; // of the bottle
    Shown<int> cards{this};                 // that are turned by now
};

class ShowCardView : public UIBaseView<UIShowCardBG, UIShowCardRoot, ShowCardCtrl, ShowCardModel> {
public:
    void Shake();
    void TurnBottle() { Root().bottle_kavro->Play("ChangeView"); }
    void SendBottleAway() { Root().bottle_kavro->SetTrigger("leave"); }
    void Burst(const char* clip);
    void PlayVideo() { BG().film_img->Play(); }
    void StopVideo() { BG().film_img->Stop(); }
    void SetVideoClip(const char* name) { BG().film_img->SetClip(ResourceManager::Hold<VideoClip>(name)); }

private:
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void OnClose() override;
    void ShowCards();

    UIList<UIStar_of_bottle> m_stars;
    UIList<Card> m_one, m_ten;
};
}

class ShowCardCtrl : public ScreenCtrl<ShowCardModel, ShowCardView> {
public:
    void Present(const std::vector<int>& won, const CallBack<>& goOn) {
        m_won = won;
        m_goOn = goOn;
    }
    void Shake();
    void ShakeingEnd();
    void BreakVideo();
    void Confirm();

private:
    using Act = ShowCardModel::Act;
    void OnShow() override;
    void OnRefresh() override;
    void OnClose() override {
        DelayManager::Cancel(Tag);
        m_won.clear();
        m_goOn = {};
    }
    void InitData();
    void FillBottle();
    void CheckMoneyBack(int check);
    void ShowFilm();
    void ShowCards();
    void ShowPair();
    void After(float seconds, void (ShowCardCtrl::*next)()) { DelayManager::Call(Tag, seconds, {*this, next}); }

    std::vector<int> m_won; // heroes to show without the bottle
    CallBack<> m_goOn;
};
SCREEN(ShowCardWindow)

namespace {
const ServerMessages s_elsewhere{[] {
    EventFactoryClass::AddListener(OP_DRAWCARD_RETRUN, [] {
        if (!UIManager::GetUI<DrawCardWindow>() && !UIManager::GetUI<ShowCardWindow>()) ShowCardWindow::OpenWindow();
    });
}};
}

void ShowCardWindow::Present(const proto::RewardInfo& won, const CallBack<>& goOn) {
    if (won.herorewardlist().empty()) return goOn();
    OpenFilled(&ShowCardCtrl::Present, std::vector<int>(won.herorewardlist().begin(), won.herorewardlist().end()),
               goOn);
}

void ShowCardCtrl::OnShow() {
    m_model.isFromPool = static_cast<bool>(UIManager::GetUI<DrawCardWindow>());
    Listen(OP_DRAWCARD_CHECKMONEY_RETURN, &ShowCardCtrl::CheckMoneyBack);
    Listen(OP_DRAWCARD_RETRUN, &ShowCardCtrl::InitData);
    if (m_won.empty()) return InitData();
    m_model.heroes = m_won;
    m_model.cards = 0;
    ShowCards();
}

void ShowCardCtrl::InitData() {
    DelayManager::Cancel(Tag);
    m_view.StopVideo();
    m_model.act = Act::Bottle;
    m_model.heroes = Recruiting().SortedCards();
    m_model.stars = m_model.litStars = m_model.cards = 0;
    After(BottleTime, &ShowCardCtrl::FillBottle);
}

/// The bottle has at most ten stars, though tokens may bring more heroes.
void ShowCardCtrl::FillBottle() {
    m_model.stars = std::min(static_cast<int>(Recruiting().ShowCardList().size()), DrawCardManager::Ten);
}

void ShowCardCtrl::Shake() {
    if (m_model.act == Act::Bottle && m_model.stars > 0) m_view.Shake();
}

void ShowCardCtrl::ShakeingEnd() {
    if (m_model.act != Act::Bottle || m_model.stars == 0) return;
    const std::optional<int> stars = Recruiting().NextStars();
    // After the pattern's last shake, all stars are lit.
    m_model.litStars = stars ? std::min(m_model.litStars + *stars, *m_model.stars) : *m_model.stars;
    if (stars.value_or(0) > 0) EventFactoryClass::Broadcast(OP_DRAWCARD_SHAKEINGEND, *stars);
    if (m_model.litStars < m_model.stars) return;
    m_model.act = Act::Flash;
    m_view.SetVideoClip(m_model.stars == DrawCardManager::One ? "DrawCardOne" : "DrawCardTen");
    m_view.PlayVideo();
    m_view.SendBottleAway();
    After(FlashTime, &ShowCardCtrl::ShowFilm);
}

void ShowCardCtrl::ShowFilm() {
    m_model.act = Act::Film;
    After(FilmTime, &ShowCardCtrl::ShowCards);
}

/// Keys for trying out the parts of the show.
void ShowCardCtrl::OnRefresh() {
    if (Keys::IsPressedNow("J")) m_view.PlayVideo();
    if (Keys::IsPressedNow("P")) m_view.StopVideo();
    if (m_model.act != Act::Bottle) return;
    if (Keys::IsPressedNow("K")) m_view.Shake();
    if (Keys::IsPressedNow("B")) m_view.TurnBottle();
    if (!Keys::IsPressedNow("Q")) return;
    m_view.SendBottleAway();
    for (const float seconds : {1, 2})
        DelayManager::Call(Tag, seconds, {this, [this] {
                                              if (m_model.act == Act::Bottle) m_view.Burst("flash");
                                          }});
}

void ShowCardCtrl::ShowCards() {
    DelayManager::Cancel(Tag);
    m_model.act = Act::Cards;
    ShowPair();
}

void ShowCardCtrl::ShowPair() {
    const auto all = static_cast<int>(m_model.heroes->size());
    m_model.cards = std::min(m_model.cards + 2, all);
    if (m_model.cards < all) After(PairTime, &ShowCardCtrl::ShowPair);
}

void ShowCardCtrl::BreakVideo() {
    if (m_model.act != Act::Cards) ShowCards();
}

void ShowCardCtrl::CheckMoneyBack(int check) {
    if (check == DrawCardManager::CanDraw) return Recruiting().SendRecruitMsg();
    CommonUtil::ShowTip(check == DrawCardManager::LacksDiamonds ? "钻石不足" : "英雄列表已满");
}

void ShowCardCtrl::Confirm() {
    const CallBack<> goOn = std::exchange(m_goOn, {});
    if (m_model.isFromPool) DrawCardWindow::OpenWindow();
    ShowCardWindow::CloseWindow();
    goOn();
}

void ShowCardView::OnUIInitCompleted() {
    Root().shake_btn->AddListenerOne([this] { Ctrl().Shake(); });
    Root().shake_btn->Node().GetOrAdd<DragAcceptor>().m_OnDrag.Add([this](const PointerEvent&) { Ctrl().Shake(); });
    Root().skip_btn->AddListenerOne([this] { Ctrl().BreakVideo(); });
    Root().confirm_btn->AddListenerOne([this] { Ctrl().Confirm(); });
    Root().draw_again_btn->AddListenerOne([] { Recruiting().CheckMoney(Recruiting().Count()); });
    m_stars.Init(Root().stars_scrv);
    Root().bottle_kavro->Node().Get<SkeletonGraphic>()->Passed.Add(
        [this](const std::string&) { Ctrl().ShakeingEnd(); });
    m_stars.RefreshChile = [this](UIStar_of_bottle& star, int index) {
        static constexpr std::array Colors{Color{0.45f, 1, 0.6f}, Color{0.4f, 0.75f, 1}, Color{1, 0.72f, 0.25f}};
        const auto hero = IconFeatures::GetHeroData(Recruiting().ShowCardList()[index]);
        const int quality = hero ? std::clamp(static_cast<int>(hero->qualityId), 1, 3) : 1;
        const bool isLit = index < Model().litStars, wasLit = star.glow_img->Node().IsActive();
        star.glow_img->SetTint(Colors[quality - 1]);
        star.glow_img->Node().SetActive(isLit);
        star.star_img->SetPicture(ResourceManager::loadSprite(isLit ? "star" : "star_off"));
        if (isLit && !wasLit)
            AnimSystem::Scale({.target = star.GObj(),
                               .from = Vec3{2, 2, 1},
                               .to = {1, 1, 1},
                               .time = 0.3f,
                               .curve = InterpType::OutBack});
    };
    for (UIList<Card>* cards : {&m_one, &m_ten}) {
        cards->Init(cards == &m_one ? Root().draw_one_scrv : Root().draw_ten_scrv);
        cards->RefreshChile = [this](Card& card, int index) { card.RefreshCard(Model().heroes->at(index)); };
    }
}

void ShowCardView::Shake() {
    Animator& bottle = *Root().bottle_kavro;
    if (bottle.Current() == "shake" || bottle.Next() == "shake") return;
    bottle.CrossFade("shake", 0.1f);
    AudioPlayManager::PlaySFX2D("recruit_shake", {.volumeScale = 0.8f});
}

void ShowCardView::Burst(const char* clip) {
    Root().burst_kavro->Node().SetActive(true);
    Root().burst_kavro->Play(clip);
}

void ShowCardView::OnRefresh() {
    using Act = ShowCardModel::Act;
    const Act act = Model().act;
    Root().bottle_nilc->SetActive(act == Act::Bottle || act == Act::Flash);
    Root().hint_txt->SetActive(act == Act::Bottle && Model().stars > 0);
    Root().skip_btn->Node().SetActive(act != Act::Cards);
    Root().show_card_nilc->SetActive(act == Act::Cards);
    Root().draw_again_btn->Node().SetActive(Model().isFromPool);
    m_stars.SetCount(Model().stars);
    if (Model().act.IsNew()) {
        const bool isFilmed = act == Act::Cards && BG().film_img->Time() > 0;
        BG().film_shade_img->SetActive(isFilmed);
        if (isFilmed) AnimSystem::WixelAlpha({.target = BG().film_shade_img, .from = 0, .to = 1, .time = 0.3f});
        Root().burst_kavro->Node().SetActive(false);
        if (act == Act::Flash) {
            Burst("flash");
            AudioPlayManager::PlaySFX2D("recruit_light"); // the film has no sound of its own
        }
        if (act == Act::Cards) Burst("in");
    }
    ShowCards();
}

void ShowCardView::ShowCards() {
    const bool isOne = Model().heroes->size() == 1;
    UIList<Card>& cards = isOne ? m_one : m_ten;
    (isOne ? m_ten : m_one).SetCount(0);
    const int before = cards.Count();
    cards.SetCount(Model().cards > 0 ? static_cast<int>(Model().heroes->size()) : 0);
    if (cards.Count() > before) Layout::RunNow(cards.Scv()->Node()), cards.Scv()->SetPosition({0, 1});
    Root().draw_txt->SetText(Str(Recruiting().Price(Recruiting().Count())));
    // All are there from the first on, so that none has to move; but each is seen only once it is turned.
    for (int i = before; i < cards.Count(); ++i) cards.GetChile(i)->GObj().SetLocalScale({0, 1, 1});
    for (int i = 0; i < Model().cards; ++i) {
        Scenode& cell = cards.GetChile(i)->GObj();
        if (cell.LocalScale().x > 0) continue;
        const auto quality = IconFeatures::GetHeroQualityByHeroId(Model().heroes->at(i));
        AnimSystem::Scale(
            {.target = cell, .from = Vec3{0, 1, 1}, .to = {1, 1, 1}, .time = 0.25f, .curve = InterpType::OutBack});
        if (!quality) continue;
        for (const std::string& effect : {quality->Id > 1 ? quality->frame_effect : "", quality->card_light})
            if (!effect.empty()) ResourceManager::Hold<Template>(effect)->Create(cell);
    }
}

void ShowCardView::OnClose() {
    StopVideo();
    m_one.SetCount(0);
    m_ten.SetCount(0);
}
