#include "game/battle/results/War_winWindow.h"
#include "client/motion/AnimSystem.h"
#include "client/replay/RandomService.h"
#include "client/time/DelayManager.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonCards.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/object/Clock.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/results/ExperienceClimb.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "game/heroes/HeroPortrait.h"
#include "game/player/AttributeManager.h"
#include "game/player/CurrencyExpand.h"
#include "game/player/LevelText.h"
#include "game/recruit/ShowCardWindow.h"
#include "game/rewards/PlayerLvUpWindow.h"
#include "game/rewards/RewardRow.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
constexpr float RewardsAfter = 1;

struct UIWar_winBG : UIBaseBG {
    Ref<Image> bg_img;
};
DESCRIBE(UIWar_winBG, bg_img)

struct UIWar_winRoot : UIBaseRoot {
    Ref<Scenode> rewardPanel, resultPanel, role_kavro_nilc, title_txt;
    Ref<SkeletonGraphic> win_kavro;
    Ref<ScrollView> reward_scrv, cards_scrv;
    Ref<Button> return_btn, return2_btn;
    Ref<Text> player_name_txt, player_lv_num_txt, player_exp_num_txt;
    Ref<Image> player_exp_img;
};
DESCRIBE(UIWar_winRoot, rewardPanel, resultPanel, role_kavro_nilc, title_txt, win_kavro, reward_scrv, cards_scrv,
         return_btn, return2_btn, player_name_txt, player_lv_num_txt, player_exp_num_txt, player_exp_img)

enum class Page { None, Rewards, Result };

struct War_winModel : UIBaseModel {
    std::shared_ptr<const GCMissionBattleReportBuf> report;
    Shown<Page> page{this};

    const auto& Fighters() const { return report->battlereportrecordinfo().fightunitinfoinitialattackers(); }
};

class War_winView : public UIBaseView<UIWar_winBG, UIWar_winRoot, War_winCtrl, War_winModel> {
public:
    void ShowExperience(const ExperienceClimb::Step& step);
    void AllowLeaving() { Root().return2_btn->Node().SetActive(true); }

private:
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void ShowRewards();
    void GrowRewards();

    UIList<UIReward_item> m_rewards;
    UIList<UICommon_cardEncapsulation> m_cards;
};
}

class War_winCtrl : public ScreenCtrl<War_winModel, War_winView> {
public:
    void Next();

private:
    void OnShow() override;
    void OnRefresh() override;
    void OnClose() override { m_model.page = Page::None; }
    void ShowResult();
    void StartClimbing();

    std::vector<ExperienceClimb::Step> m_climb; // while the bar fills
    float m_climbed = 0;                        // for so many seconds
    bool m_hasRisen = false;                    // to another level
};
SCREEN(War_winWindow)

void War_winCtrl::OnShow() {
    m_climb.clear();
    m_model.report = NetDataManage::Get<GCMissionBattleReportBuf>();
    if (!m_model.report) m_model.report = std::make_shared<GCMissionBattleReportBuf>(); // nothing to show
    m_model.page = Page::Rewards;
}

void War_winCtrl::Next() {
    if (m_model.page == Page::Result) return LevelRoad::GoOn();
    ShowCardWindow::Present(m_model.report->rewardinfo(), {*this, &War_winCtrl::ShowResult});
}

void War_winCtrl::ShowResult() {
    m_model.page = Page::Result;
    StartClimbing();
}

void War_winCtrl::StartClimbing() {
    int64_t gain = 0;
    for (const ExpInfo& exp : m_model.report->rewardinfo().exprewardlist()) gain = exp.value();
    const HumanLevel now = AttributeManager::HumanLevel();
    const auto risen = NetDataManage::Get<GCLevelUpBuf>();
    m_hasRisen = gain != 0 && risen && risen->oldlv() != risen->curlv();
    if (m_hasRisen)
        m_climb = ExperienceClimb::Steps(risen->oldlv(), risen->oldexp(), gain, risen->curlv(), risen->curexp());
    else
        m_climb =
            ExperienceClimb::Steps(now.m_level, std::max<int64_t>(now.m_exp - gain, 0), gain, now.m_level, now.m_exp);
    if (gain == 0) m_climb = {m_climb.back()};
    m_climbed = 0;
}

void War_winCtrl::OnRefresh() {
    if (m_climb.empty()) return;
    const auto step = static_cast<size_t>(m_climbed / ExperienceClimb::StepSeconds);
    m_view.ShowExperience(m_climb[std::min(step, m_climb.size() - 1)]);
    m_climbed += Clock::UnscaledDelta();
    if (step < m_climb.size()) return;
    m_climb.clear();
    m_view.AllowLeaving();
    if (m_hasRisen) PlayerLvUpWindow::OpenWindow();
}

void War_winView::OnUIInitCompleted() {
    m_rewards.Init(Root().reward_scrv);
    m_rewards.RefreshChile = [this](UIReward_item& cell, int index) {
        RewardRow::Fill(cell, Model().report->rewardinfo(), index);
    };
    m_cards.Init(Root().cards_scrv);
    m_cards.RefreshChile = [this](UICommon_cardEncapsulation& card, int index) {
        const FightUnitInfo& hero = Model().Fighters()[index];
        card.RefreshCard(hero.templateid());
        card.card_level_txt->SetText(LevelText(hero.level()));
        card.new_bg_img->Node().SetActive(false);
        card.plus_img->Node().SetActive(false);
    };
    Root().return_btn->AddListenerOne([this] { Ctrl().Next(); });
    Root().return2_btn->AddListenerOne([this] { Ctrl().Next(); });
}

void War_winView::OnRefresh() {
    const Page page = Model().page;
    if (page == Page::None) return;
    BG().bg_img->SetPicture(Campaign().GetChapterBackground());
    Root().rewardPanel->SetActive(page == Page::Rewards);
    Root().resultPanel->SetActive(page == Page::Result);
    if (!Model().page.IsNew()) return;
    if (page == Page::Rewards) return ShowRewards();
    Root().return2_btn->Node().SetActive(false);
    Root().player_name_txt->SetText(AttributeManager::Name());
    m_cards.SetCount(Model().Fighters().size());
    RewardRow::Fit(*Root().cards_scrv, m_cards.Count());
}

void War_winView::ShowRewards() {
    const RewardInfo& reward = Model().report->rewardinfo();
    m_rewards.SetCount(reward.itemrewardlist_size() + reward.currencyrewardlist_size());
    RewardRow::Fit(*Root().reward_scrv, m_rewards.Count());
    Root().reward_scrv->Node().SetActive(false);
    Root().return_btn->Node().SetActive(false);

    if (const auto& team = Model().Fighters(); !team.empty()) {
        // A replay's number may lie outside.
        const int any = std::clamp(RandomService::Range(0, team.size()), 0, team.size() - 1);
        HeroPortrait::Show(*Root().role_kavro_nilc, team[any].templateid());
        for (const auto& figure : Root().role_kavro_nilc->GetInChildren<SkeletonGraphic>()) figure->Play("win", true);
    }
    constexpr Vec3 Aside{430, 0, 0};
    Root().role_kavro_nilc->SetLocalPosition(Aside);
    AnimSystem::WixelMove({.target = Root().role_kavro_nilc, .from = Aside, .to = {}, .time = 0.45f});
    Root().win_kavro->Play("in");
    AnimSystem::Scale({.target = Root().title_txt,
                       .from = Vec3{2.2f, 2.2f, 1},
                       .to = {1, 1, 1},
                       .time = 0.3f,
                       .curve = InterpType::OutQuad});
    AnimSystem::WixelAlpha({.target = Root().title_txt, .from = 0, .to = 1, .time = 0.2f});
    DelayManager::Call(UnscaledSeconds(RewardsAfter), {this, [this] { GrowRewards(); }});
}

void War_winView::GrowRewards() {
    float delay = 0;
    for (const auto& cell : m_rewards.GetChileren()) {
        AnimSystem::Scale(
            {.target = cell->GObj(), .from = Vec3{0, 0, 1}, .to = {1, 1, 1}, .time = 0.2f, .delay = delay});
        delay += 0.1f;
    }
    Root().reward_scrv->Node().SetActive(true);
    Root().return_btn->Node().SetActive(true);
}

void War_winView::ShowExperience(const ExperienceClimb::Step& step) {
    const auto amount = [](int64_t value) {
        return CurrencyExpand::GetCurrencyStr(static_cast<int32_t>(std::clamp<int64_t>(value, 0, INT32_MAX)));
    };
    Root().player_exp_img->SetFillAmount(step.Fill());
    Root().player_exp_num_txt->SetText(Str(amount(step.experience), " / ", amount(step.need)));
    Root().player_lv_num_txt->SetText(LevelText(step.level));
}
