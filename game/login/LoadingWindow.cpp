#include "game/login/LoadingWindow.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/motion/AnimSystem.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "client/time/DelayManager.h"
#include "client/time/StagelBehaviour.h"
#include "client/ui/Screen.h"
#include "client/ui/common/UILoading.h"
#include "client/values/Fill.h"
#include "client/values/MathPlus.h"
#include "engine/object/Guard.h"
#include "game/player/AttributeManager.h"
#include "tables/client_LoadingShowTemplateVO.h"
#include "tables/client_ShowPicPoolTemplateVO.h"
#include "tables/client_TipsPoolTemplateVO.h"

namespace {
struct LoadingModel : UIBaseModel {
    Shown<int> index{this}; // in the table of pictures and tips
    Shown<float> loadNum{this};
};

class LoadingView : public UIBaseView<UILoadingBG, UILoadingRoot, LoadingCtrl, LoadingModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class LoadingCtrl : public ScreenCtrl<LoadingModel, LoadingView> {
public:
    void SetData(const std::string& target, const LoadingWindow::Progress& progress,
                 const std::optional<std::string>& cameraKey);

private:
    static constexpr const char* CallCloseLoad = "CallCloseLoad";

    void OnRefresh() override;
    void OnClose() override { StopLoading(); }
    void StopLoading();
    Routine Load(LoadingWindow::Progress progress);
    void Jump();

    std::string m_target;
    std::optional<std::string> m_cameraKey;
    RunningRoutine m_loading;
    bool m_isOnItsWay = false; // until the target is about to open
};
SCREEN(LoadingWindow)

Ref<LoadingWindow> LoadingWindow::OpenWindow(const std::string& target, const Progress& progress,
                                             const std::optional<std::string>& cameraKey) {
    return OpenFilled(&LoadingCtrl::SetData, target, progress, cameraKey);
}

namespace {
/// One of those for the player's level; 0 when there is none.
int ChooseShow() {
    const int level = AttributeManager::HumanLevel().m_level;
    std::vector<int> fitting;
    for (const auto& show : DataBasePlus::GetDicInt<client_LoadingShowTemplateVOCSVData>())
        if (show.levelMin <= level && level <= show.levelMax) fitting.push_back(show.Id);
    return fitting.empty() ? 0 : fitting[FloatPlus::Ram()() % fitting.size()];
}
}

void LoadingCtrl::SetData(const std::string& target, const LoadingWindow::Progress& progress,
                          const std::optional<std::string>& cameraKey) {
    StopLoading();
    m_target = target;
    m_cameraKey = cameraKey;
    m_model.index = ChooseShow();
    m_model.loadNum = 0;
    m_isOnItsWay = true;
    m_loading = StagelBehaviourRuntime::Instance().StartRoutine(Load(progress));
}

void LoadingCtrl::StopLoading() {
    m_isOnItsWay = false;
    m_loading.Stop();
    DelayManager::Cancel(CallCloseLoad);
}

Routine LoadingCtrl::Load(LoadingWindow::Progress progress) {
    if (!progress) {
        Log::Error("加载事件空的");
        m_model.loadNum = 1;
        co_return;
    }
    while (const std::optional<float> done = progress()) {
        m_model.loadNum = std::min(*done, 1.0f);
        co_await NextFrame();
    }
}

void LoadingCtrl::OnRefresh() {
    if (!m_isOnItsWay || m_model.loadNum < 1) return;
    m_isOnItsWay = false;
    m_loading.Stop();
    DelayManager::Call(CallCloseLoad, 0.1f, {*this, &LoadingCtrl::Jump});
}

void LoadingCtrl::Jump() {
    Guard(m_target, [this] { UIManager::OpenGameUI(m_target, m_cameraKey); });
    LoadingWindow::CloseWindow();
}

void LoadingView::OnUIInitCompleted() {
    const auto turn = [](const Ref<Image>& hand, float seconds) {
        AnimSystem::Rotate(
            {.target = hand->Node(), .from = Vec3(), .to = {0, 0, -360}, .time = seconds, .repeat = RepeatType::Loop});
    };
    turn(Root().pointer1_img, 60);
    turn(Root().pointer2_img, 5);
}

void LoadingView::OnRefresh() {
    const auto shows = DataBasePlus::GetDicInt<client_LoadingShowTemplateVOCSVData>();
    if (const auto* show = shows.Find(Model().index)) {
        const auto pictures = DataBasePlus::GetDicInt<client_ShowPicPoolTemplateVOCSVData>();
        const auto tips = DataBasePlus::GetDicInt<client_TipsPoolTemplateVOCSVData>();
        Root().star_img->SetPicture(TexturePackerHelper::GetSprite(pictures.At(show->BGPoolID).BackID));
        Root().infor_txt->SetText(LanguageManage::GetLang(tips.At(show->TipsPoolID).tipsID));
    }
    Root().decoration1_img->SetFillAmount(Model().loadNum);
    Root().loading_txt->SetText(Fill(LanguageManage::GetLang(20261), static_cast<int>(Model().loadNum * 100)));
}
