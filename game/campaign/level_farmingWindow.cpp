#include "game/campaign/level_farmingWindow.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/values/Fill.h"
#include "engine/ui/Slider.h"
#include "game/campaign/CampaignEvents.h"
#include "game/campaign/LevelChapterInformation.h"
#include "game/player/AttributeManager.h"
#include "game/player/PlayerEvents.h"
#include "tables/missions_hard_level.h"
#include <cmath>

namespace {
struct UILevel_farmingBG : UIBaseBG {
    Ref<Button> close_btn;
};
DESCRIBE(UILevel_farmingBG, close_btn)
struct UILevel_farmingRoot : UIBaseRoot {
    Ref<Button> add_btn, reduce_btn, start_farming_btn;
    Ref<Slider> num_slider;
    Ref<Text> diam_num_now_txt, diam_num_txt, control_num_txt;
};
DESCRIBE(UILevel_farmingRoot, add_btn, reduce_btn, start_farming_btn, num_slider, diam_num_now_txt, diam_num_txt,
         control_num_txt)

struct Level_farmingModel : UIBaseModel {
    Shown<int> NowCount{this, 1};
    int MaxCount = 1; // 0 once the day's sweeps are used up
    int OneVita = 0, MaxVita = 0;
    Shown<float> Value{this, 1}; // where the slider stands
};

class Level_farmingView
    : public UIBaseView<UILevel_farmingBG, UILevel_farmingRoot, Level_farmingCtrl, Level_farmingModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class Level_farmingCtrl : public ScreenCtrl<Level_farmingModel, Level_farmingView> {
public:
    void AddFrequency(int by) {
        Choose(m_model.NowCount + by);
        m_model.Value = static_cast<float>(m_model.NowCount) / static_cast<float>(std::max(1, m_model.MaxCount));
    }
    void SliderValueChange(float value) {
        if (value == m_model.Value) return; // it only shows what is set
        Choose(static_cast<int>(std::nearbyint(static_cast<float>(m_model.MaxCount) * value)));
        m_model.Value = value;
    }
    void SendNet();

private:
    void OnShow() override {
        for (const auto& change : {OP_OPEN_MISSION_STAGE, OP_CHANGE_VITALITY})
            Listen(change, &Level_farmingCtrl::Count);
        m_model.NowCount = 1;
        Count();
        OnReturn();
    }
    /// A new day may have begun, whose sweeps count anew.
    void OnReturn() override { Campaign().SendOpenMissionNet(Campaign().MissionStageId); }
    void Count();
    void Choose(int count) { m_model.NowCount = std::clamp(count, std::min(1, m_model.MaxCount), m_model.MaxCount); }
};
SCREEN(level_farmingWindow)

void Level_farmingCtrl::Count() {
    const auto row = Campaign().GetHardLevel();
    m_model.MaxVita = AttributeManager::GetVitality().m_nowValue;
    m_model.OneVita = row ? static_cast<int>(row->costpower) : 0;
    m_model.MaxCount = std::max(1, m_model.OneVita ? m_model.MaxVita / m_model.OneVita : 0);
    if (row && row->sweepinglimit)
        m_model.MaxCount =
            std::clamp(static_cast<int>(row->sweepinglimit) - Campaign().GetFarmingNum(), 0, m_model.MaxCount);
    AddFrequency(0);
}

void Level_farmingCtrl::SendNet() {
    if (m_model.MaxVita < m_model.NowCount * m_model.OneVita)
        CommonUtil::ShowMessageBox("当前体力不足");
    else
        Campaign().SendCleanMission(m_model.NowCount);
    level_farmingWindow::CloseWindow();
}

void Level_farmingView::OnUIInitCompleted() {
    BG().close_btn->AddListenerOne([] { level_farmingWindow::CloseWindow(); });
    Root().add_btn->AddListenerOne([this] { Ctrl().AddFrequency(1); });
    Root().reduce_btn->AddListenerOne([this] { Ctrl().AddFrequency(-1); });
    Root().start_farming_btn->AddListenerOne([this] { Ctrl().SendNet(); });
    Root().num_slider->Changed.Add([this](float value) { Ctrl().SliderValueChange(value); });
}

void Level_farmingView::OnRefresh() {
    Root().diam_num_now_txt->SetText(Fill("{0}", Model().NowCount * Model().OneVita));
    Root().diam_num_txt->SetText(Fill(" / {0}", Model().MaxVita));
    const bool isLeft = Model().MaxCount > 0;
    Root().control_num_txt->SetText(
        isLeft ? Fill(LanguageManage::Translate("数量 {0} / {1}"), *Model().NowCount, Model().MaxCount)
               : LanguageManage::Translate("今天的扫荡次数用完了"));
    Root().num_slider->SetValue(Model().Value);
    Root().start_farming_btn->SetInteractable(isLeft);
}
