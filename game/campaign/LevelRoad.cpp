#include "game/campaign/LevelRoad.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/CommonUtil.h"
#include "engine/object/Log.h"
#include "game/MainGameManager.h"
#include "game/battle/BattleScene.h"
#include "game/campaign/CampaignEvents.h"
#include "game/campaign/GameLevel2Window.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/MissionRedDots.h"
#include "game/campaign/WorldMap2Window.h"
#include "game/campaign/level_farmingWindow.h"
#include "game/campaign/older/GameLevelWindow.h"
#include "game/guide/GuideManager.h"
#include "game/login/LoadingWindow.h"
#include "game/main/MainEvents.h"
#include "game/player/AttributeManager.h"
#include "game/rewards/GetItemWindow.h"
#include "game/rewards/PlayerLvUpWindow.h"
#include "game/story/PlotManage.h"
#include "game/story/StoryEvents.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
constexpr const char* FormationWindow = "GetReadyWindow";

struct State : OfLogin<State> {
    bool isChapterDue = false; // unless the player goes elsewhere before it comes
    bool isFormationReady = false;
    bool isOldChapter = false; // the story began on the older chapter screen, which comes back behind it
    CallBack<> closeBefore;    // what stands in the chapter screen's place
};
State& Road() { return State::Instance(); }
LevelChapterInformation& Campaign() { return LevelChapterInformation::Instance(); }

void CloseChapter() {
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
    const auto story = NetDataManage::Get<GCOpenMissionStoryBuf>();
    Log::Warning("PlotReward:", story ? story->ShortDebugString() : "");
    if (story) NetDataManage::Clear<GCOpenMissionStoryBuf>();
    Campaign().nowIndex = Campaign().NextIndex();
    if (story && story->storyid() != 0 && !UIManager::GetUI<GameLevel2Window>()) {
        if (story->rewardinfo().ByteSizeLong() > 0) GetItemWindow::OpenWindow(story->rewardinfo());
        if (NetDataManage::Get<GCLevelUpBuf>()) PlayerLvUpWindow::OpenWindow();
        if (std::exchange(Road().isOldChapter, false))
            GameLevelWindow::OpenWindow();
        else
            LevelRoad::OpenChapter();
    }
}

void TellStory() {
    if (PlotManage::IsOpen()) return; // "play" was pressed twice
    const int story = Campaign().GetContent().story;
    if (story == 0) return;
    const bool isTold = PlotManage::OpenPlot(1, Campaign().MissionStageId, story);
    Road().isOldChapter = UIManager::GetUI<GameLevelWindow>() != nullptr;
    CloseChapter();
    if (!isTold) EventFactoryClass::Broadcast(OP_SESSION_OVER_OK); // nothing to tell: it has ended at once
}

void ShowChapter() {
    if (!std::exchange(Road().isChapterDue, false)) return;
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
    Login::Returned().Add(&TurnBack);
    On<GCSystemMessageBuf>(TurnBack);
    EventFactoryClass::AddListener(OP_OPEN_MISSION_OK, EnterFormation);
    EventFactoryClass::AddListener(OP_MISSION_PLOT_OK, TellStory);
    EventFactoryClass::AddListener(OP_SESSION_OVER_OK, EndStory);
    EventFactoryClass::AddListener(OP_OPEN_MISSION_STAGE, ShowChapter);
    EventFactoryClass::AddListener(OP_MISSION_TREASURE_REWARD_OK, ShowChest);
    // The same event tells of the map, which is no harm: nobody is on the way to a formation then.
    EventFactoryClass::AddListener(OP_UPDATE_TIME, [] { Road().isFormationReady = true; });
}};
}

bool LevelRoad::IsOnWay() { return Requests::IsDue<CGOpenMissionBuf>(); }

void LevelRoad::Play() {
    const auto mission = Campaign().GetMissionData();
    PlayFor(mission ? mission->costpower() : 0);
}
void LevelRoad::PlayFor(int cost) {
    if (IsOnWay()) return;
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

void LevelRoad::Arrive() {
    Road().isChapterDue = false;
    EndWaitForStory();
}
