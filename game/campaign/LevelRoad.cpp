#include "game/campaign/LevelRoad.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/CommonUtil.h"
#include "client/values/Fill.h"
#include "engine/object/Log.h"
#include "game/MainGameManager.h"
#include "game/battle/BattleScene.h"
#include "game/campaign/CampaignEvents.h"
#include "game/campaign/GameLevel2Window.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/MissionRedDots.h"
#include "game/campaign/level_farmingWindow.h"
#include "game/campaign/older/GameLevelWindow.h"
#include "game/guide/GuideManager.h"
#include "game/login/LoadingWindow.h"
#include "game/player/AttributeManager.h"
#include "game/rewards/GetItemWindow.h"
#include "game/rewards/PlayerLvUpWindow.h"
#include "game/shop/CurrencyWindow.h"
#include "game/story/PlotManage.h"
#include "game/story/StoryEvents.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
constexpr const char* FormationWindow = "GetReadyWindow";
constexpr int ChestIsLocked = 20074;

struct State : OfLogin<State> {
    bool isChapterDue = false; // unless the player goes elsewhere before it comes
    bool isFormationReady = false;
    bool isOldChapter = false; // the story began on the older chapter screen, which comes back behind it
    CallBack<> closeBefore;    // what stands in the chapter screen's place
    std::shared_ptr<const GCOpenMissionStoryBuf> story; // that is told now
};
State& Road() { return State::Instance(); }
LevelChapterInformation& Campaign() { return LevelChapterInformation::Instance(); }

void CloseChapter() {
    CurrencyWindow::CloseWindow();
    GameLevel2Window::CloseWindow();
    GameLevelWindow::CloseWindow();
}

/// The server's line-up is there: the formation comes, behind a loading screen until its figures stand.
void EnterFormation() {
    Road().isFormationReady = false;
    float done = 0;
    LoadingWindow::OpenWindow(
        FormationWindow,
        [done]() mutable {
            done = Road().isFormationReady ? 1 : std::min(done + 0.1f, 0.8f);
            return std::optional(done);
        },
        "");
    BattleScene::Enter();
    UIManager::DestroyAllHideUI();
    UIManager::OpenGameUI(FormationWindow);
    CloseChapter();
}

void EndStory() {
    MainGameManager::Instance().gameStates = GameRunningStatus::NIL;
    Campaign().nowIndex = Campaign().NextIndex();
    const auto story = std::exchange(Road().story, nullptr);
    if (!story) return; // nobody was on the road: the story was chosen elsewhere
    Log::Warning("PlotReward:", story->ShortDebugString());
    if (std::exchange(Road().isOldChapter, false))
        GameLevelWindow::OpenWindow();
    else
        LevelRoad::ReturnToChapter();
    if (story->rewardinfo().ByteSizeLong() > 0) GetItemWindow::OpenWindow(story->rewardinfo());
    if (NetDataManage::Get<GCLevelUpBuf>()) PlayerLvUpWindow::OpenWindow();
}

void TellStory() {
    if (PlotManage::IsOpen()) return; // its reward came with the first answer
    const int story = Campaign().GetContent().story;
    if (story == 0) return;
    Road().story = NetDataManage::Get<GCOpenMissionStoryBuf>();
    const bool isTold = PlotManage::OpenPlot(1, Campaign().MissionStageId, story);
    Road().isOldChapter = UIManager::GetUI<GameLevelWindow>() != nullptr;
    CloseChapter();
    if (!isTold) EventFactoryClass::Broadcast(OP_SESSION_OVER_OK); // nothing to tell: it has ended at once
}

void ShowChapter() {
    const auto chapter = NetDataManage::Get<GCOpenMissionStageBuf>();
    if (!chapter || !Campaign().IsPresent(*chapter) || !std::exchange(Road().isChapterDue, false)) return;
    std::exchange(Road().closeBefore, {})();
    if (!UIManager::GetUI<GameLevelWindow>()) GameLevel2Window::OpenWindow(); // the older one asks while it is open
}

void ShowChest() {
    if (const auto chest = NetDataManage::Get<GCDrawMissionStageRewardBuf>())
        GetItemWindow::OpenWindow(chest->rewardinfo());
}

void EndWaitForStory() {
    GameRunningStatus& status = MainGameManager::Instance().gameStates;
    if (status == GameRunningStatus::PLOT && !PlotManage::IsOpen()) status = GameRunningStatus::NIL;
}

/// The server didn't let the player into the mission, or its answer is lost.
void TurnBack() {
    if (!LevelRoad::IsOnWay()) EndWaitForStory();
}

const ServerMessages s_road{[] {
    Requests::Unanswered().Add(&TurnBack);
    EventFactoryClass::AddListener(OP_OPEN_MISSION_OK, EnterFormation);
    EventFactoryClass::AddListener(OP_MISSION_PLOT_OK, TellStory);
    EventFactoryClass::AddListener(OP_SESSION_OVER_OK, EndStory);
    EventFactoryClass::AddListener(OP_OPEN_MISSION_STAGE, ShowChapter);
    EventFactoryClass::AddListener(OP_MISSION_TREASURE_REWARD_OK, ShowChest);
    // The same event tells of the map, which is no harm: nobody is on the way to a formation then.
    EventFactoryClass::AddListener(OP_GC_ENTER_MISSION_STAGE_MAP, [] { Road().isFormationReady = true; });
}};
}

bool LevelRoad::IsOnWay() { return Requests::IsDue<CGOpenMissionBuf>(); }

void LevelRoad::Play() {
    const auto mission = Campaign().GetMissionData();
    PlayFor(mission ? mission->costpower() : 0);
}
void LevelRoad::PlayFor(int cost) {
    if (IsOnWay() || PlotManage::IsOpen()) return;
    if (AttributeManager::GetVitality().m_nowValue < cost) return Vitality::SendOpenBuyPowerDlgNet();
    const MissionContent mission = Campaign().GetContent();
    if (!mission.isFight && !mission.story) return;
    MissionRedDots::NewLevelRedDotOnClick();
    if (!mission.isFight) MainGameManager::Instance().gameStates = GameRunningStatus::PLOT;
    // At a key step of the tutorial the server does it when the guide ends.
    if (!GuideManager::Instance().IsKeyStep()) Campaign().SendOpenMission();
}

void LevelRoad::Sweep() {
    const auto mission = Campaign().GetMissionData();
    if (mission && mission->missionstatus() == MISSION_STATUS_PASSED)
        level_farmingWindow::OpenWindow();
    else
        CommonUtil::ShowMessageBox("当前关卡通过后即可扫荡");
}

void LevelRoad::OpenChapter(int stageId, CallBack<> close) {
    Road().isChapterDue = true;
    Road().closeBefore = std::move(close);
    Campaign().SendOpenMissionNet(stageId);
}
void LevelRoad::OpenChapter(CallBack<> close) { OpenChapter(Campaign().MissionStageId, std::move(close)); }

void LevelRoad::ReturnToChapter() {
    GameLevel2Window::OpenWindow();
    OpenChapter();
}

void LevelRoad::PressChest(int chest) {
    const auto chapter = NetDataManage::Get<GCOpenMissionStageBuf>();
    if (!chapter || chest >= chapter->missionstagerewardinfolist_size()) return;
    const MissionStageRewardInfo& box = chapter->missionstagerewardinfolist(chest);
    switch (box.rewardstatus()) {
    case REWARD_GETED: return CommonUtil::ShowMessageBox("当前奖励已领取");
    case REWARD_GETABLE: return Campaign().SendDrawMissionStageRewardNet(chest);
    default: CommonUtil::ShowMessageBox(Fill(LanguageManage::GetLang(ChestIsLocked), box.missionindex()));
    }
}

void LevelRoad::Arrive() {
    Road().isChapterDue = false;
    EndWaitForStory();
}
