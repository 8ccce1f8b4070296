#include "game/campaign/WorldMap2Window.h"
#include "client/ui/Screen.h"
#include "client/ui/UIManagerExpand.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "game/campaign/CampaignEvents.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/campaign/LevelRoad.h"
#include "game/campaign/MissionRedDots.h"
#include "game/guide/GuideManager.h"
#include "game/quests/TaskInfomation.h"
#include "game/shop/CurrencyWindow.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
struct UIChapter_btn : UIBaseNilc {
    Ref<Image> chapter_img, chapter_lock_img, now_img;
    Ref<Text> chapter_txt;
    Ref<Button> click_btn;
    Ref<Scenode> RedDot, new_img;
};
DESCRIBE(UIChapter_btn, chapter_img, chapter_lock_img, now_img, chapter_txt, click_btn, RedDot, new_img)

struct UILine_bg_img : UIBaseNilc {
    Ref<Image> line_img;
};
DESCRIBE(UILine_bg_img, line_img)

struct UIMode_btn : UIBaseNilc {
    Ref<Scenode> RedDot, new_img;
};
DESCRIBE(UIMode_btn, RedDot, new_img)

struct UIWorldMap2BG : UIBaseBG {};
struct UIWorldMap2Root : UIBaseRoot {
    Ref<Button> back_btn;
    UIMode_btn normal_btn, hard_btn;
    Ref<Scenode> ButtonPanel_nilc, normal_chosed_nilc, hard_chosed_nilc;
    UIChapter_btn chapter_1_btn, chapter_2_btn, chapter_3_btn, chapter_4_btn, chapter_5_btn;
    UILine_bg_img line_1_bg_img, line_2_bg_img, line_3_bg_img, line_4_bg_img, line_5_bg_img;
};
DESCRIBE(UIWorldMap2Root, back_btn, normal_btn, hard_btn, ButtonPanel_nilc, normal_chosed_nilc, hard_chosed_nilc,
         chapter_1_btn, chapter_2_btn, chapter_3_btn, chapter_4_btn, chapter_5_btn, line_1_bg_img, line_2_bg_img,
         line_3_bg_img, line_4_bg_img, line_5_bg_img)

struct WorldMap2Model : UIBaseModel {
    Received<GCEnterMissionStageMapBuf> map;

    /// So many chapters can be drawn: none until the map of the mode has come.
    int CountStages() const;
};

class WorldMap2View : public UIBaseView<UIWorldMap2BG, UIWorldMap2Root, WorldMap2Ctrl, WorldMap2Model> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void DrawChapter(UIChapter_btn& spot, const MissionStageInfo& stage);
};

/// A dot where something waits, the word "new" where a mission has come in reach.
template<class Marked> void Mark(const Marked& marked, std::optional<RedDotType> dot) {
    marked.RedDot->SetActive(dot == RedDotType::Dot);
    marked.new_img->SetActive(dot == RedDotType::New);
}

constexpr int Spots = 5;
std::array<UIChapter_btn*, Spots> SpotsOf(UIWorldMap2Root& root) {
    return {&root.chapter_1_btn, &root.chapter_2_btn, &root.chapter_3_btn, &root.chapter_4_btn, &root.chapter_5_btn};
}

int WorldMap2Model::CountStages() const {
    if (!map || !Campaign().IsPresent(*map)) return 0;
    return std::min({map->missionstageinfolist_size(), Campaign().CountChapters(), Spots});
}
}

class WorldMap2Ctrl : public ScreenCtrl<WorldMap2Model, WorldMap2View> {
public:
    void ChangeType(LevelType mode);
    void OpenGameLevelWindow(int index);
    void ReturnOnClick();

private:
    void OnShow() override;
    void OnReturn() override { Campaign().SendEnterMissionStageMapNet(); }
};
SCREEN(WorldMap2Window)

Ref<WorldMap2Window> WorldMap2Window::OpenWindow() {
    if (UIManager::GetUI<WorldMap2Window>())
        Campaign().SendEnterMissionStageMapNet(); // it asks by itself when it opens
    return ScreenWindow::OpenWindow();
}

void WorldMap2Window::Turn(LevelType mode) {
    const Ref<WorldMap2Window> map = UIManager::GetUI<WorldMap2Window>();
    if (map && (mode == LevelType::OP_ORDINARY || LevelChapterInformation::GetHardIsOpen()))
        map->InitCtrl().ChangeType(mode);
}

void WorldMap2Ctrl::OnShow() {
    LevelRoad::Arrive();
    CurrencyWindow::OpenWindow({CurrencyEnum::coin, CurrencyEnum::diamond, CurrencyEnum::energy});
    Listen(OP_MISSION_STAGE_MAP, [] {
        if (Campaign().IsHard()) GuideManager::Instance().CheckMainTiggerState(GuideManager::ScreenChanged);
    });
    Campaign().SendEnterMissionStageMapNet();
}

void WorldMap2Ctrl::ChangeType(LevelType mode) {
    if (mode == Campaign().type) return;
    LevelRoad::Arrive(); // no chapter of the other mode opens any more
    Campaign().type = mode;
    m_model.MakeDirty();
    Campaign().SendEnterMissionStageMapNet();
}

void WorldMap2Ctrl::OpenGameLevelWindow(int index) {
    if (index >= m_model.CountStages()) return CommonUtil::ShowMessageBox("可是没有这关呀");
    const MissionStageInfo& stage = m_model.map->missionstageinfolist(index);
    if (stage.missionstagestatus() == MISSION_STAGE_STATUS_LOCKED)
        return CommonUtil::ShowMessageBox("可是这关还没解锁呀");
    LevelRoad::OpenChapter(stage.missionstageid());
}

void WorldMap2Ctrl::ReturnOnClick() {
    if (LevelRoad::IsOnWay()) return;
    LevelRoad::Arrive();
    CurrencyWindow::CloseWindow();
    if (TaskInfomation::Instance().CheckNeedJumpToMainWindow("WorldMap2Window")) UIWIndowBaseExpand::Close();
    WorldMap2Window::CloseWindow();
}

void WorldMap2View::OnUIInitCompleted() {
    Root().back_btn->AddListenerOne([this] { Ctrl().ReturnOnClick(); });
    Root().normal_btn.asButton()->AddListenerOne([this] { Ctrl().ChangeType(LevelType::OP_ORDINARY); });
    Root().hard_btn.asButton()->AddListenerOne([this] { Ctrl().ChangeType(LevelType::OP_OPERATING); });
    for (int i = 0; i < Spots; ++i)
        SpotsOf(Root())[i]->click_btn->AddListenerOne([this, i] { Ctrl().OpenGameLevelWindow(i); });
}

void WorldMap2View::OnRefresh() {
    const bool isHard = Campaign().IsHard();
    Root().ButtonPanel_nilc->SetActive(LevelChapterInformation::GetHardIsOpen());
    Root().normal_chosed_nilc->SetActive(!isHard);
    Root().hard_chosed_nilc->SetActive(isHard);
    Mark(Root().normal_btn, MissionRedDots::GetMapRedDot(LevelType::OP_ORDINARY));
    Mark(Root().hard_btn, MissionRedDots::GetMapRedDot(LevelType::OP_OPERATING));

    const auto spots = SpotsOf(Root());
    UILine_bg_img* const lines[] = {&Root().line_1_bg_img, &Root().line_2_bg_img, &Root().line_3_bg_img,
                                    &Root().line_4_bg_img, &Root().line_5_bg_img};
    const int stages = Model().CountStages();
    for (int i = 0; i < Spots; ++i) {
        const bool isShown = i < stages;
        spots[i]->GObj().SetActive(isShown);
        lines[i]->GObj().SetActive(i + 1 < stages);
        if (!isShown) continue;
        const MissionStageInfo& stage = Model().map->missionstageinfolist(i);
        DrawChapter(*spots[i], stage);
        lines[i]->line_img->Node().SetActive(stage.missionstagestatus() == MISSION_STAGE_STATUS_PASSED);
    }
}

void WorldMap2View::DrawChapter(UIChapter_btn& spot, const MissionStageInfo& stage) {
    const bool isLocked = stage.missionstagestatus() == MISSION_STAGE_STATUS_LOCKED;
    spot.chapter_lock_img->Node().SetActive(isLocked);
    spot.chapter_img->SetGrey(isLocked);
    spot.now_img->Node().SetActive(stage.missionstagestatus() == MISSION_STAGE_STATUS_ENTERABLE);
    spot.chapter_img->SetPicture(Campaign().GetChapterIcon(stage.missionstageid()));
    spot.chapter_txt->SetText(Campaign().GetChapterName(stage.missionstageid()));
    Mark(spot, MissionRedDots::GetRedDot(stage.missionstageid()));
}
