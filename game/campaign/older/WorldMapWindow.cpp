#include "game/campaign/older/WorldMapWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
struct UIWorldMapBG : UIBaseBG {};

struct UIWorldMapRoot : UIBaseRoot {
    Ref<Button> statue_btn, tree_btn, castle_btn, house_btn, back_btn, normal_btn, hard_btn;
    Ref<Scenode> status_bg_nilc, status_btn_nilc;
};
DESCRIBE(UIWorldMapRoot, statue_btn, tree_btn, castle_btn, house_btn, back_btn, normal_btn, hard_btn, status_bg_nilc,
         status_btn_nilc)

struct WorldMapModel : UIBaseModel {
    Received<GCEnterMissionStageMapBuf> map;
};

class WorldMapView : public UIBaseView<UIWorldMapBG, UIWorldMapRoot, WorldMapCtrl, WorldMapModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class WorldMapCtrl : public ScreenCtrl<WorldMapModel, WorldMapView> {
public:
    void ChangeType(LevelType type) {
        LevelRoad::Arrive(); // no chapter of the other mode opens any more
        Campaign().type = type;
        m_model.MakeDirty();
        Campaign().SendEnterMissionStageMapNet();
    }

private:
    void OnShow() override {
        LevelRoad::Arrive();
        Campaign().SendEnterMissionStageMapNet();
    }
    void OnReturn() override { Campaign().SendEnterMissionStageMapNet(); }
};
SCREEN(WorldMapWindow)

void WorldMapView::OnUIInitCompleted() {
    Root().normal_btn->AddListenerOne([this] { Ctrl().ChangeType(LevelType::OP_ORDINARY); });
    Root().hard_btn->AddListenerOne([this] { Ctrl().ChangeType(LevelType::OP_OPERATING); });
    Root().back_btn->AddListenerOne([] {
        if (LevelRoad::IsOnWay()) return;
        UIWIndowBaseExpand::Close();
        WorldMapWindow::CloseWindow();
    });
}

void WorldMapView::OnRefresh() {
    Root().status_btn_nilc->SetActive(Campaign().type != LevelType::OP_NIL);
    Root().status_bg_nilc->SetActive(Campaign().IsHard());
    int index = 0;
    for (const Ref<Button>& place : {Root().statue_btn, Root().tree_btn, Root().castle_btn, Root().house_btn}) {
        const int i = index++;
        const bool isThere =
            Model().map && Campaign().IsPresent(*Model().map) && i < Model().map->missionstageinfolist_size();
        const bool isOpen =
            isThere && Model().map->missionstageinfolist(i).missionstagestatus() != MISSION_STAGE_STATUS_LOCKED;
        place->SetInteractable(isOpen);
        if (!isOpen) continue;
        place->AddListenerOne(
            [stage = Model().map->missionstageinfolist(i).missionstageid()] { LevelRoad::OpenChapter(stage); });
    }
}
