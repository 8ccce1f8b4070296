#include "game/campaign/LevelRoad.h"
#include "client/messaging/Requests.h"
#include "client/messaging/ServerMessages.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/CommonUtil.h"
#include "client/values/Fill.h"
#include "engine/object/Log.h"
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
#include "game/main/MainScreens.h"
#include "game/player/AttributeManager.h"
#include "game/rewards/GetItemWindow.h"
#include "game/story/PlotManage.h"
#include "game/story/StoryEvents.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
constexpr std::string_view FormationWindow = "GetReadyWindow";
constexpr int ChestIsLocked = 20074;

struct State : OfLogin<State> {
    bool isChapterDue = false; // unless the player goes elsewhere before it comes
    bool isFormationReady = false;
    bool isOldChapter = false; // the story began on the older chapter screen, which comes back behind it
    std::shared_ptr<const GCOpenMissionStoryBuf> story; // that is told now
};
State& Road() { return State::Instance(); }

/// Whether the player prepares a fight, fights or watches a story. Then an answer that comes too late neither leads him
/// away nor changes his enemies.
bool IsOccupied() { return UIManager::GetUI(FormationWindow) || BattleScene::IsThere() || PlotManage::IsOpen(); }

/// The server's line-up is there: the formation comes, behind a loading screen until its figures stand.
void EnterFormation() {
    Campaign().Play();
    LevelRoad::Arrive();
    Road().isFormationReady = false;
    float done = 0;
    LoadingWindow::OpenWindow(
        std::string(FormationWindow),
        [done]() mutable {
            done = Road().isFormationReady ? 1 : std::min(done + 0.1f, 0.8f);
            return std::optional(done);
        },
        "");
    BattleScene::Enter();
    UIManager::DestroyAllHideUI();
    UIManager::OpenGameUI(FormationWindow);
    MainScreens::Leave(FormationWindow);
}

/// Whether the chapter is complete with the mission that was played.
bool WasLast(const GCOpenMissionStageBuf& before) {
    const auto& missions = before.missioninfolist();
    const auto played = std::ranges::find(missions, Campaign().played, &MissionInfo::missionid);
    return played != missions.end() && played->missionstatus() == MISSION_STATUS_ATTACKABLE &&
           before.passmissioncount() + 1 == before.missiontotalcount();
}

bool LeaveChapter() {
    const auto before = NetDataManage::Get<GCOpenMissionStageBuf>();
    if (!before || !Campaign().IsPresent(*before) || !WasLast(*before)) return false;
    MainScreens::Leave("WorldMap2Window");
    WorldMap2Window::OpenWindow();
    if (const int next = Campaign().GetNextStage()) LevelRoad::OpenChapter(next);
    return true;
}

void EndStory() {
    Campaign().nowIndex = Campaign().NextIndex();
    const auto story = std::exchange(Road().story, nullptr);
    if (!story) return; // it doesn't belong to a mission: the story was chosen elsewhere
    Log::Warning("PlotReward:", MessageText(*story));
    if (std::exchange(Road().isOldChapter, false))
        GameLevelWindow::OpenWindow();
    else if (!LeaveChapter())
        LevelRoad::ReturnToChapter();
    GetItemWindow::OpenWindow(story->rewardinfo());
}

/// The server counts the story as told from now on. An occupied player only gets its reward, and may watch it later.
void TellStory() {
    const auto answer = NetDataManage::Get<GCOpenMissionStoryBuf>();
    if (IsOccupied()) return GetItemWindow::OpenWindow(answer->rewardinfo());
    Campaign().Play();
    LevelRoad::Arrive();
    const int story = Campaign().GetContent(Campaign().played).story;
    if (story == 0) return;
    Road().story = answer;
    const bool isTold = PlotManage::OpenPlot(1, Campaign().MissionStageId, story);
    Road().isOldChapter = UIManager::GetUI<GameLevelWindow>() != nullptr;
    MainScreens::Leave();
    if (!isTold) EventFactoryClass::Broadcast(OP_SESSION_OVER_OK); // nothing to tell: it has ended at once
}

void ShowChapter() {
    if (!std::exchange(Road().isChapterDue, false)) return;
    if (UIManager::GetUI<GameLevelWindow>()) return; // the older one asks while it is open
    if (!UIManager::GetUI<GameLevel2Window>()) MainScreens::Leave();
    GameLevel2Window::OpenWindow();
}

void ShowChest() {
    if (const auto chest = NetDataManage::Get<GCDrawMissionStageRewardBuf>())
        GetItemWindow::OpenWindow(chest->rewardinfo());
}

const ServerMessages s_road{[] {
    On<GCOpenMissionBuf>([] { EventFactoryClass::Broadcast(OP_OPEN_MISSION_OK); },
                         [](const GCOpenMissionBuf&) { return !IsOccupied(); });
    On<GCOpenMissionStoryBuf>(OP_MISSION_PLOT_OK);
    EventFactoryClass::AddListener(OP_OPEN_MISSION_OK, EnterFormation);
    EventFactoryClass::AddListener(OP_MISSION_PLOT_OK, TellStory);
    EventFactoryClass::AddListener(OP_SESSION_OVER_OK, EndStory);
    EventFactoryClass::AddListener(OP_OPEN_MISSION_STAGE, ShowChapter);
    EventFactoryClass::AddListener(OP_MISSION_TREASURE_REWARD_OK, ShowChest);
    // The map brings this event too. That does no harm: no formation is awaited then.
    EventFactoryClass::AddListener(OP_GC_ENTER_MISSION_STAGE_MAP, [] { Road().isFormationReady = true; });
}};
}

bool LevelRoad::IsOnWay() { return Requests::IsDue<CGOpenMissionBuf>(); }

void LevelRoad::Play() {
    const auto mission = Campaign().GetMissionData();
    PlayFor(mission ? mission->costpower() : 0);
}
void LevelRoad::PlayFor(int cost) {
    const bool isOutdated = Requests::IsDue<CGOpenMissionStageBuf>(); // he may see a mission that is over
    if (IsOnWay() || isOutdated || PlotManage::IsOpen()) return;
    if (AttributeManager::GetVitality().m_nowValue < cost) return Vitality::SendOpenBuyPowerDlgNet();
    const MissionContent mission = Campaign().GetContent();
    if (!mission.isFight && !mission.story) return;
    MissionRedDots::NewLevelRedDotOnClick();
    // At a key step of the tutorial the server does it when the guide ends.
    if (!GuideManager::Instance().IsKeyStep()) Campaign().SendOpenMission();
}

void LevelRoad::Sweep() {
    const auto mission = Campaign().GetMissionData();
    switch (mission ? mission->missionstatus() : MISSION_STATUS_LOCKED) {
    case MISSION_STATUS_PASSED:
        Arrive(); // the next mission would be chosen by itself
        level_farmingWindow::OpenWindow();
        break;
    case MISSION_STATUS_PASSED_STORY: CommonUtil::ShowMessageBox("故事不能扫荡，只能再听一遍。"); break;
    default: CommonUtil::ShowMessageBox("当前关卡通过后即可扫荡");
    }
}

void LevelRoad::OpenChapter(int stageId) {
    Road().isChapterDue = true;
    Campaign().SendOpenMissionNet(stageId);
}
void LevelRoad::OpenChapter() { OpenChapter(Campaign().MissionStageId); }

void LevelRoad::GoOn() {
    if (LeaveChapter()) return;
    if (UIManager::GetUI<GameLevel2Window>()) // a result that came late lies over it
        UIManager::CloseAllUI(UIType::Normal, {"GameLevel2Window"});
    OpenChapter();
}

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

void LevelRoad::Arrive() { Road().isChapterDue = false; }
