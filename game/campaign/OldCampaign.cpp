#include "game/campaign/OldCampaign.h"
#include "client/messaging/ServerMessages.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/values/Fill.h"
#include "engine/ui/ScrollView.h"
#include "game/campaign/CampaignEvents.h"
#include "game/campaign/CheckpointList.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
LevelChapterInformation& Campaign() { return LevelChapterInformation::Instance(); }

struct UIOldCampaignBG : UIBaseBG {};

struct UIWorldMapRoot : UIBaseRoot {
    Ref<Button> statue_btn, tree_btn, castle_btn, house_btn, back_btn, normal_btn, hard_btn;
    Ref<Scenode> status_bg_nilc;
};
DESCRIBE(UIWorldMapRoot, statue_btn, tree_btn, castle_btn, house_btn, back_btn, normal_btn, hard_btn, status_bg_nilc)

struct WorldMapModel : UIBaseModel {
    Received<GCEnterMissionStageMapBuf> map{this};
};

class WorldMapView : public UIBaseView<UIOldCampaignBG, UIWorldMapRoot, WorldMapCtrl, WorldMapModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};

struct UIGameLevelRoot : UIBaseRoot {
    Ref<Button> return_btn, combat_btn, farming_btn;
    Ref<ScrollView> level_scrv;
    Ref<Text> level_name_txt, mission_txt, consume_now_txt, reward_now_txt;
    Ref<Image> reward_img;
};
DESCRIBE(UIGameLevelRoot, return_btn, combat_btn, farming_btn, level_scrv, level_name_txt, mission_txt, consume_now_txt,
         reward_now_txt, reward_img)

struct GameLevelModel : UIBaseModel {
    Received<GCOpenMissionStageBuf> stage{this};
};

class GameLevelView : public UIBaseView<UIOldCampaignBG, UIGameLevelRoot, GameLevelCtrl, GameLevelModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void ChooseMiddle();

    CheckpointList m_missions;
};
}

class WorldMapCtrl : public ScreenCtrl<WorldMapModel, WorldMapView> {
public:
    void ChangeType(LevelType type) {
        Campaign().type = type;
        Campaign().SendEnterMissionStageMapNet();
    }

private:
    void OnShow() override { Campaign().SendEnterMissionStageMapNet(); }
};
SCREEN(WorldMapWindow)

void WorldMapView::OnUIInitCompleted() {
    Root().normal_btn->AddListenerOne([this] { Ctrl().ChangeType(LevelType::OP_ORDINARY); });
    Root().hard_btn->AddListenerOne([this] { Ctrl().ChangeType(LevelType::OP_OPERATING); });
    Root().back_btn->AddListenerOne([] {
        UIWIndowBaseExpand::Close();
        WorldMapWindow::CloseWindow();
    });
}

void WorldMapView::OnRefresh() {
    Root().status_bg_nilc->SetActive(Campaign().type == LevelType::OP_OPERATING);
    int index = 0;
    for (const Ref<Button>& place : {Root().statue_btn, Root().tree_btn, Root().castle_btn, Root().house_btn}) {
        const int i = index++;
        const bool isThere = Model().map && i < Model().map->missionstageinfolist_size();
        const bool isOpen =
            isThere && Model().map->missionstageinfolist(i).missionstagestatus() != MISSION_STAGE_STATUS_LOCKED;
        place->SetInteractable(isOpen);
        place->Node().Get<Image>()->SetTint(isOpen ? Color{} : Color{0.5f, 0.5f, 0.5f, 1});
        if (!isOpen) continue;
        place->AddListenerOne([stage = Model().map->missionstageinfolist(i).missionstageid()] {
            Campaign().InitIndex();
            LevelRoad::OpenChapter(stage, WorldMapWindow::CloseWindow);
        });
    }
}

class GameLevelCtrl : public ScreenCtrl<GameLevelModel, GameLevelView> {
public:
    void Choose(int index) {
        if (Campaign().nowIndex == index) return;
        Campaign().nowIndex = index;
        m_model.MakeDirty();
    }

private:
    void OnShow() override {
        LevelRoad::Arrive();
        Campaign().nowIndex = 0;
        m_model.MakeDirty();
    }
};
SCREEN(GameLevelWindow)

void GameLevelView::OnUIInitCompleted() {
    Root().return_btn->AddListenerOne([] {
        UIWIndowBaseExpand::Close();
        GameLevelWindow::CloseWindow();
    });
    Root().combat_btn->AddListenerOne(LevelRoad::Play);
    Root().farming_btn->AddListenerOne(LevelRoad::Sweep);
    Root().level_scrv->Moved.Add([this](Vec2) { ChooseMiddle(); });
    m_missions.InitComponent(Root().level_scrv);
    m_missions.RefreshChile = [this](UILevel_cell_nilc& cell, int index) {
        const MissionInfo& mission = Model().stage->missioninfolist(index);
        const bool isLocked = mission.missionstatus() == MISSION_STATUS_LOCKED, isNow = index == Campaign().nowIndex;
        const bool isStory = mission.missiontype() == MISSION_TYPE_STORY;
        cell.chosed_nilc->SetActive(isNow);
        cell.complete_nilc->SetActive(!isLocked);
        cell.lock_nilc->SetActive(isLocked);
        for (const auto& icon : {cell.complete_icon_plot_img, cell.chosed_icon_plot_img, cell.lock_icon_plot_img})
            icon->SetActive(isStory);
        for (const auto& icon : {cell.complete_icon_war_img, cell.chosed_icon_war_img, cell.lock_icon_war_img})
            icon->SetActive(!isStory);
        cell.RedDot->SetActive(false);
        cell.war_complete_txt->SetText("");
        const std::string name = Campaign().GetMissionName(mission.missionid());
        cell.chosed_title_txt->SetText(isNow ? name : "");
        cell.name_txt->SetText(isNow ? "" : name);
        cell.click_btn->AddListenerOne([this, index] { Ctrl().Choose(index); }); // a short list can't be moved
    };
}

void GameLevelView::ChooseMiddle() {
    const Rect view = Root().level_scrv->Viewport().Area();
    const Scenode& viewport = Root().level_scrv->Viewport().Node();
    int middle = 0;
    float nearest = INFINITY;
    for (int i = 0; i < m_missions.Count(); ++i) {
        const float away = std::abs(viewport.ToLocal(m_missions.GetChile(i)->GObj().Position()).y - view.Center().y);
        if (away < nearest) nearest = away, middle = i;
    }
    if (m_missions.Count() > 0) Ctrl().Choose(middle);
}

void GameLevelView::OnRefresh() {
    Root().level_name_txt->SetText(Campaign().GetChapterName());
    Root().farming_btn->Node().SetActive(Campaign().type == LevelType::OP_OPERATING);
    if (!Model().stage) return;
    const GCOpenMissionStageBuf& stage = *Model().stage;
    // Those that are passed, and the next one.
    const int shown = stage.passmissioncount() + (stage.passmissioncount() < stage.missiontotalcount());
    m_missions.SetCount(std::min(shown, stage.missioninfolist_size()));
    const auto mission = Campaign().GetMissionData();
    Root().mission_txt->SetText(Campaign().GetMissionName());
    Root().consume_now_txt->SetText(Fill("x {0}", mission ? mission->costpower() : 0));
    Root().reward_now_txt->SetText(Str(stage.passmissioncount(), " / ", stage.missiontotalcount()));
    Root().reward_img->SetFillAmount(static_cast<float>(stage.passmissioncount()) /
                                     static_cast<float>(std::max(1, stage.missiontotalcount())));
}
