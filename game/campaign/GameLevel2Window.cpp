#include "game/campaign/GameLevel2Window.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/values/Fill.h"
#include "engine/ui/ScrollView.h"
#include "game/campaign/CheckpointList.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "game/campaign/MissionRedDots.h"
#include "game/campaign/UIWay_nilc.h"
#include "game/campaign/WorldMap2Window.h"
#include "game/player/AttributeManager.h"
#include "game/rewards/RewardRow.h"
#include "game/shop/CurrencyWindow.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
constexpr int MissionTip = 20073, GoToWar = 20144, StartTheJourney = 20219, Passed = 10064, MayBring = 10065,
              HasBrought = 10069;

struct UIGameLevel2BG : UIBaseBG {
    Ref<Image> CG_img;
};
DESCRIBE(UIGameLevel2BG, CG_img)

struct UIGameLevel2Root : UIBaseRoot {
    Ref<Button> back_btn, play_btn, farming_btn, f_play_btn;
    Ref<Scenode> farming_nilc, vitality_nilc;
    Ref<Text> play_txt, f_play_txt, title_CN_txt, level_num_txt, level_desc_txt, vitality_num_txt, may_txt;
    Ref<ScrollView> level_scrv, reward_item_scrv;
    UIWay_nilc way_nilc;
};
DESCRIBE(UIGameLevel2Root, back_btn, play_btn, farming_btn, f_play_btn, farming_nilc, vitality_nilc, may_txt, play_txt,
         f_play_txt, title_CN_txt, level_num_txt, level_desc_txt, vitality_num_txt, level_scrv, reward_item_scrv,
         way_nilc)

struct GameLevel2Model : UIBaseModel {
    Received<GCOpenMissionStageBuf> stage;
};

class GameLevel2View : public UIBaseView<UIGameLevel2BG, UIGameLevel2Root, GameLevel2Ctrl, GameLevel2Model> {
public:
    /// The next drawing brings the chosen mission into view.
    void LookAtMission() { m_isElsewhere = true; }

private:
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void RefreshLevelChile(UILevel_cell_nilc& cell, int index);
    void DrawMission();

    CheckpointList m_checkList;
    bool m_isElsewhere = true;
    RewardRow m_rewards;
};

/// What the press on "play" does with the chosen mission.
std::string GetRunTxt() {
    const MissionContent mission = Campaign().GetContent();
    if (mission.isFight) return LanguageManage::GetLang(GoToWar);
    return mission.story ? LanguageManage::GetLang(StartTheJourney) : "";
}

/// What a locked mission waits for.
std::string WhatOpens(const MissionInfo& mission, int index) {
    const int level = Campaign().GetRequiredLevel(mission.missionid());
    if (AttributeManager::HumanLevel().m_level < level) return Fill(LanguageManage::Translate("Lv.{0}解锁"), level);
    if (index == 0) return LanguageManage::Translate("当前关卡未解锁");
    return Fill(LanguageManage::GetLang(MissionTip), Campaign().GetChapterName(), index);
}
}

class GameLevel2Ctrl : public ScreenCtrl<GameLevel2Model, GameLevel2View> {
public:
    void InitDataTwo();
    void Return();
    void IndexChangeOnClick(int index);
    void Play();

private:
    void OnShow() override { InitDataTwo(); }
    void OnReturn() override { Campaign().SendOpenMissionNet(Campaign().MissionStageId); }
};
SCREEN(GameLevel2Window)

Ref<GameLevel2Window> GameLevel2Window::OpenWindow() {
    CurrencyWindow::OpenWindow({CurrencyEnum::coin, CurrencyEnum::diamond, CurrencyEnum::energy});
    return OpenFilled(&GameLevel2Ctrl::InitDataTwo);
}
void GameLevel2Window::CloseWindow() {
    if (UIManager::GetUI<GameLevel2Window>()) CurrencyWindow::CloseWindow();
    ScreenWindow::CloseWindow();
}

/// The mission that comes next is chosen; in a chapter that is done, the first one.
void GameLevel2Ctrl::InitDataTwo() {
    LevelRoad::Arrive();
    if (!m_model.stage) return;
    const GCOpenMissionStageBuf& stage = *m_model.stage;
    int next = std::max(0, stage.passmissioncount());
    if (next == stage.missiontotalcount() || next >= stage.missioninfolist_size())
        next = 0;
    else if (stage.missioninfolist(next).missionstatus() == MISSION_STATUS_LOCKED)
        next = std::max(0, next - 1);
    Campaign().nowIndex = next;
    m_view.LookAtMission();
    m_model.MakeDirty();
}

void GameLevel2Ctrl::Return() {
    if (LevelRoad::IsOnWay()) return;
    GameLevel2Window::CloseWindow();
    WorldMap2Window::OpenWindow();
}

void GameLevel2Ctrl::IndexChangeOnClick(int index) {
    const MissionInfo& mission = m_model.stage->missioninfolist(index);
    if (mission.missionstatus() != MISSION_STATUS_LOCKED) {
        LevelRoad::Arrive();
        Campaign().nowIndex = index;
        return m_model.MakeDirty();
    }
    CommonUtil::ShowMessageBox(WhatOpens(mission, index));
}

void GameLevel2Ctrl::Play() {
    // The first mission of a chapter is chosen even while it is locked.
    const auto mission = Campaign().GetMissionData();
    if (mission && mission->missionstatus() == MISSION_STATUS_LOCKED) return IndexChangeOnClick(Campaign().nowIndex);
    LevelRoad::Play();
}

void GameLevel2View::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([this] { Ctrl().Return(); });
    for (const auto& play : {Root().play_btn, Root().f_play_btn}) play->AddListenerOne([this] { Ctrl().Play(); });
    Root().farming_btn->AddListenerOne(LevelRoad::Sweep);
    m_checkList.InitComponent(Root().level_scrv);
    m_checkList.RefreshChile = [this](UILevel_cell_nilc& cell, int index) { RefreshLevelChile(cell, index); };
    m_rewards.Init(Root().reward_item_scrv);
    Root().way_nilc.OnChest = LevelRoad::PressChest;
}

void GameLevel2View::OnRefresh() {
    if (!Model().stage) return;
    BG().CG_img->SetPicture(Campaign().GetChapterBackground());
    Root().title_CN_txt->SetText(Campaign().GetChapterName());
    const GCOpenMissionStageBuf& stage = *Model().stage;
    const bool isNew = m_checkList.Count() != stage.missioninfolist_size();
    m_checkList.SetCount(stage.missioninfolist_size());
    if (std::exchange(m_isElsewhere, false) || isNew) m_checkList.ControlPosition(Campaign().nowIndex);
    DrawMission();
    Root().way_nilc.Show(stage);
}

void GameLevel2View::DrawMission() {
    const auto mission = Campaign().GetMissionData();
    const MissionStatus status = mission ? mission->missionstatus() : MISSION_STATUS_LOCKED;
    const bool canPlay = Campaign().IsHard()
                             ? mission != nullptr
                             : status == MISSION_STATUS_ATTACKABLE || status == MISSION_STATUS_PASSED_STORY;
    Root().play_btn->Node().SetActive(!Campaign().IsHard() && canPlay);
    Root().farming_nilc->SetActive(Campaign().IsHard());
    Root().vitality_nilc->SetActive(canPlay && mission->costpower() > 0);
    Root().vitality_num_txt->SetText(Str(" ", mission ? mission->costpower() : 0));
    (Campaign().IsHard() ? Root().f_play_txt : Root().play_txt)->SetText(GetRunTxt());
    Root().level_num_txt->SetText(Campaign().GetMissionName());
    const bool isOver = !canPlay && status == MISSION_STATUS_PASSED;
    Root().level_desc_txt->SetText(canPlay || !mission ? ""
                                   : isOver            ? LanguageManage::Translate("已通关，不可重复挑战")
                                                       : WhatOpens(*mission, Campaign().nowIndex));

    const bool hasBrought = isOver || status == MISSION_STATUS_PASSED_STORY; // all that it ever will
    const RewardInfo& reward = mission ? mission->rewardinfo() : RewardInfo::default_instance();
    Root().may_txt->SetText(reward.ByteSizeLong() > 0 ? LanguageManage::GetLang(hasBrought ? HasBrought : MayBring)
                                                      : "");
    m_rewards.Show(reward);
    for (const auto& thing : m_rewards.Things().GetChileren()) thing->got_nilc->SetActive(hasBrought);
}

void GameLevel2View::RefreshLevelChile(UILevel_cell_nilc& cell, int index) {
    const MissionInfo& mission = Model().stage->missioninfolist(index);
    const MissionStatus status = mission.missionstatus();
    const bool isLocked = status == MISSION_STATUS_LOCKED, isChosen = index == Campaign().nowIndex,
               isStory = mission.missiontype() == MISSION_TYPE_STORY;
    cell.chosed_nilc->SetActive(isChosen);
    cell.complete_nilc->SetActive(!isLocked);
    cell.lock_nilc->SetActive(isLocked);
    const bool isPassed = status == MISSION_STATUS_PASSED || status == MISSION_STATUS_PASSED_STORY;
    cell.war_complete_txt->SetText(isPassed ? LanguageManage::GetLang(Passed) : "");
    for (const auto& icon : {cell.complete_icon_plot_img, cell.chosed_icon_plot_img, cell.lock_icon_plot_img})
        icon->SetActive(isStory);
    for (const auto& icon : {cell.complete_icon_war_img, cell.chosed_icon_war_img, cell.lock_icon_war_img})
        icon->SetActive(!isStory);
    const std::string name = Campaign().GetMissionName(mission.missionid());
    cell.chosed_title_txt->SetText(isChosen ? name : "");
    cell.name_txt->SetText(isChosen ? "" : name);
    cell.RedDot->SetActive(MissionRedDots::GetNewLevelRedDot(mission.missionid()));
    cell.click_btn->AddListenerOne([this, index] { Ctrl().IndexChangeOnClick(index); });
}
