#include "game/campaign/older/GameLevelWindow.h"
#include "client/audio/AudioPlayManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/values/Fill.h"
#include "engine/ui/ScrollView.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "game/campaign/UIWay_nilc.h"
#include "game/campaign/older/ScrollViewOrvessaEffect.h"
#include "game/shop/CurrencyWindow.h"
#include "message/proto/mission_message_desc.pb.h"
#include "tables/missions_hard_level.h"

using namespace proto;

namespace {
struct UIGameLevelBG : UIBaseBG {
    Ref<Image> chapter_img;
};
DESCRIBE(UIGameLevelBG, chapter_img)

struct UIGameLevelRoot : UIBaseRoot {
    Ref<Button> return_btn, combat_btn, farming_btn;
    Ref<Scenode> farming_mask_img;
    Ref<ScrollView> level_scroll_view;
    Ref<Text> level_name_txt, chapter_txt, consume_now_txt, farming_consume_now_txt, reward_now_txt, reward_max_txt;
    UIWay_nilc way_nilc;
};
DESCRIBE(UIGameLevelRoot, return_btn, combat_btn, farming_btn, farming_mask_img, level_scroll_view, level_name_txt,
         chapter_txt, consume_now_txt, farming_consume_now_txt, reward_now_txt, reward_max_txt, way_nilc)

struct GameLevelModel : UIBaseModel {
    Received<GCOpenMissionStageBuf> stage;
    int costPower = 0; // of the mission that came to the middle last
};

class GameLevelView : public UIBaseView<UIGameLevelBG, UIGameLevelRoot, GameLevelCtrl, GameLevelModel> {
public:
    void LookAtFirst() { m_missions.SetIndexNow(0); }
    void DrawMission();

private:
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void RefreshLevelItem(UILevel_item_chile& cell, int index);

    ScrollViewOrvessaEffect m_missions;
};
}

class GameLevelCtrl : public ScreenCtrl<GameLevelModel, GameLevelView> {
public:
    /// The first mission comes to the middle.
    void BeginAnew() {
        Campaign().nowIndex = 0;
        m_view.LookAtFirst();
    }
    void IndexNowChang(int index);

private:
    void OnShow() override;
};
SCREEN(GameLevelWindow)

Ref<GameLevelWindow> GameLevelWindow::OpenWindow(int stageId) {
    CurrencyWindow::OpenWindow({CurrencyEnum::coin, CurrencyEnum::diamond, CurrencyEnum::energy});
    const Ref<GameLevelWindow> window = ScreenWindow::OpenWindow();
    LevelRoad::OpenChapter(stageId ? stageId : Campaign().MissionStageId);
    return window;
}

void GameLevelCtrl::OnShow() {
    LevelRoad::Arrive();
    BeginAnew();
    m_model.MakeDirty();
}

void GameLevelCtrl::IndexNowChang(int index) {
    Campaign().nowIndex = index;
    const auto mission = Campaign().GetMissionData();
    m_model.costPower = mission ? mission->costpower() : 0;
    m_view.DrawMission();
}

void GameLevelView::OnUIInitCompleted() {
    AudioPlayManager::StopMusic2D(0);
    Root().return_btn->AddListenerOne([] {
        if (LevelRoad::IsOnWay()) return;
        UIWIndowBaseExpand::Close();
        GameLevelWindow::CloseWindow();
    });
    Root().combat_btn->AddListenerOne([this] { LevelRoad::PlayFor(Model().costPower); });
    Root().farming_btn->AddListenerOne(LevelRoad::Sweep);
    Root().way_nilc.OnChest = LevelRoad::PressChest;
    m_missions.InitUI(Root().level_scroll_view, 189, 180, 0, 200);
    m_missions.RefreshChile = [this](UILevel_item_chile& cell, int index) { RefreshLevelItem(cell, index); };
    m_missions.indexNowChang = [this](int index) { Ctrl().IndexNowChang(index); };
}

void GameLevelView::OnRefresh() {
    DrawMission();
    if (!Model().stage) return;
    BG().chapter_img->SetPicture(Campaign().GetChapterBackground());
    Root().level_name_txt->SetText(Campaign().GetChapterNoText(Campaign().MissionStageId));
    const std::string about = Campaign().GetChapterDesc();
    Root().chapter_txt->SetText(
        Campaign().IsHard() && !about.empty() ? Fill(LanguageManage::Translate("{0} # 困难"), about) : about);
    const GCOpenMissionStageBuf& stage = *Model().stage;
    Root().reward_now_txt->SetText(Str(stage.passmissioncount()));
    Root().reward_max_txt->SetText(Fill(" / {0}", stage.missiontotalcount()));
    Root().way_nilc.Show(stage);
    // Those that are passed, and the next one.
    const int passed = stage.passmissioncount(),
              count = std::min(passed + (passed < stage.missiontotalcount()), stage.missioninfolist_size());
    if (m_missions.IndexNow() >= count) Ctrl().BeginAnew(); // another chapter has come
    m_missions.SetCount(count);
}

void GameLevelView::DrawMission() {
    Root().consume_now_txt->SetText(Fill("x {0}", Model().costPower));
    Root().farming_btn->Node().SetActive(Campaign().IsHard());
    const auto mission = Campaign().GetMissionData();
    Root().farming_mask_img->SetActive(!mission || mission->missionstatus() != MISSION_STATUS_PASSED);
    const auto row = Campaign().GetHardLevel();
    Root().farming_consume_now_txt->SetText(Fill("x {0}", row ? row->costpower : 0));
}

void GameLevelView::RefreshLevelItem(UILevel_item_chile& cell, int index) {
    if (index >= Model().stage->missioninfolist_size()) return; // a shorter chapter has come, and isn't drawn yet
    const MissionInfo& mission = Model().stage->missioninfolist(index);
    const MissionStatus status = mission.missionstatus();
    const bool isLocked = status == MISSION_STATUS_LOCKED, isNow = index == m_missions.IndexNow(),
               isStory = mission.missiontype() == MISSION_TYPE_STORY;
    cell.plate_tgl->SetInteractable(!isLocked);
    cell.plate_tgl->SetOn(isNow && !isLocked);
    cell.plot_bg_img->SetActive(isStory);
    cell.battle_bg_img->SetActive(!isStory);
    cell.prompt_txt->SetText(Campaign().GetMissionName(mission.missionid()));
    cell.lock_txt->SetText(
        isLocked ? Fill(LanguageManage::Translate("Lv.{0}解锁"), Campaign().GetRequiredLevel(mission.missionid()))
                 : "");
    cell.prompt_obj_01->SetActive(status == MISSION_STATUS_ATTACKABLE && !isStory);
    cell.prompt_obj_img->SetActive(status == MISSION_STATUS_PASSED || status == MISSION_STATUS_PASSED_STORY);

    const char* note = status == MISSION_STATUS_PASSED_STORY                     ? "已通关，可重复阅读"
                       : status == MISSION_STATUS_PASSED && !Campaign().IsHard() ? "已通关，不可重复挑战"
                                                                                 : "";
    cell.prompt_reward_obj_txt->SetText(LanguageManage::Translate(note));
    cell.layers.Show(*note ? RewardInfo::default_instance() : mission.rewardinfo());
}
