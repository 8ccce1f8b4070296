#include "game/campaign/LevelRoad.h"
#include "client/messaging/ServerMessages.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/CommonUtil.h"
#include "engine/object/Clock.h"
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
#include "message/proto/player_message_desc.pb.h"

using namespace proto;

namespace {
constexpr const char* FormationWindow = "GetReadyWindow";

enum class Kind { None, Fight, Story, Chapter };
struct State {
    Kind due = Kind::None; // what the server was asked for last, until it answers
    double asked = 0;      // at which time
    bool isFormationReady = false;
    bool isOldChapter = false; // the story began on the older chapter screen, which comes back behind it
    CallBack<> closeBefore;    // what stands in the chapter screen's place
};
State& Road() { return Service<State>(); }
void WaitFor(Kind kind) {
    Road().due = kind;
    Road().asked = Clock::UnscaledTime();
}
LevelChapterInformation& Campaign() { return LevelChapterInformation::Instance(); }

void CloseChapter() {
    GameLevel2Window::CloseWindow();
    GameLevelWindow::CloseWindow();
}

/// The server's line-up is there: the formation comes, behind a loading screen until its figures stand.
void EnterFormation() {
    Road().due = Kind::None;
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
    Road().due = Kind::None;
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
    Road().due = Kind::None;
    std::exchange(Road().closeBefore, {})();
    if (!UIManager::GetUI<GameLevelWindow>()) GameLevel2Window::OpenWindow(); // the older one asks while it is open
}

void ShowChest() {
    if (const auto chest = NetDataManage::Get<GCDrawMissionStageRewardBuf>())
        GetItemWindow::OpenWindow(chest->rewardinfo());
}

/// Answers may have been lost with the link. A chapter is asked for again: there may be no screen to do that from.
void ComeBack(const GCPlayerReconnectionBuf&) {
    const bool isChapterDue = Road().due == Kind::Chapter;
    LevelRoad::Arrive();
    if (UIManager::GetUI<WorldMap2Window>()) Campaign().SendEnterMissionStageMapNet(); // it may be empty still
    if (isChapterDue) LevelRoad::OpenChapter(std::exchange(Road().closeBefore, {}));
}

/// The server doesn't let the player into the mission: no other answer comes.
void TurnBack(const GCSystemMessageBuf& message) {
    if (message.content() == MISSION_NOT_ENTER_LANG_TYPE ||
        message.content() == MISSION_NOT_ENTER_WITHOUT_POWER_LANG_TYPE)
        LevelRoad::Arrive();
}

const ServerMessages s_road{[] {
    On<GCPlayerReconnectionBuf>(ComeBack);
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

bool LevelRoad::IsOnWay() {
    constexpr double Patience = 5; // seconds; what takes longer may never come
    return Road().due != Kind::None && Clock::UnscaledTime() - Road().asked < Patience;
}

void LevelRoad::Play() {
    const auto mission = Campaign().GetMissionData();
    PlayFor(mission ? mission->costpower() : 0);
}
void LevelRoad::PlayFor(int cost) {
    if (Road().due == Kind::Fight && IsOnWay()) return;
    if (AttributeManager::GetVitality().m_nowValue < cost) return Vitality::SendOpenBuyPowerDlgNet();
    const MissionContent mission = Campaign().GetContent();
    const Kind kind = mission.isFight ? Kind::Fight : mission.story ? Kind::Story : Kind::None;
    if (kind == Kind::None) return;
    MissionRedDots::NewLevelRedDotOnClick();
    WaitFor(kind);
    if (kind == Kind::Story) MainGameManager::Instance().gameStates = GameRunningStatus::PLOT;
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
    Road().closeBefore = std::move(close);
    WaitFor(Kind::Chapter);
    Campaign().SendOpenMissionNet(stageId);
}
void LevelRoad::OpenChapter(CallBack<> close) { OpenChapter(Campaign().MissionStageId, std::move(close)); }

void LevelRoad::Arrive() {
    Road().due = Kind::None;
    GameRunningStatus& status = MainGameManager::Instance().gameStates;
    if (status == GameRunningStatus::PLOT && !PlotManage::IsOpen()) status = GameRunningStatus::NIL;
}
