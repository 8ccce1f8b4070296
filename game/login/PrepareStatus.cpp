#include "client/platform/SDKManager.h"
#include "client/states/ApplicationStatusManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/update/HotupdateFlowItem.h"
#include "client/update/PreLoadResFlowItem.h"
#include "engine/device/Device.h"
#include "engine/device/Launch.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "game/login/GamePrepareFlowController.h"
#include "game/login/LoadingWindow.h"
#include "game/login/servers/GameServers.h"
#include "game/login/servers/SelectSeverController.h"
#include <algorithm>

namespace {
/// The steps in their order, and the progress when each is done.
const std::pair<std::string, float> Steps[] = {{TypeName<DownloadRegionServerListFlowItem>(), 0.1f},
                                               {TypeName<HotupdateFlowItem>(), 0.5f},
                                               {TypeName<PreLoadResFlowItem>(), 0.9f},
                                               {TypeName<SelectServerFlowItem>(), 1.0f}};

/// Finds the servers, updates the content and makes it ready; then the player may log in.
class PrepareStatus : public IApplicationStatus {
    bool ShowsInstalledContent() const override { return true; }
    void OnEnterStatus() override {
        GamePrepareFlowController::Init({Launch::Option("servers").value_or("")});
        SimpleFlowManager& flow = GamePrepareFlowController::FlowManager();
        flow.OnFinished.Add(*this, &PrepareStatus::GoOn);
        flow.GetFlowItem<HotupdateFlowItem>()->OnHotUpdateStatus = [this](const HotUpdateStatusInfo& info) {
            Show(TypeName<HotupdateFlowItem>(), info.m_loadState->progress);
            if (info.m_status == HotUpdateStatusEnum::NeedUpdateApplication) // that step never ends
                UIPromptPopWindow::Ask(LanguageManage::GetLang(10039), {}, {}, PromptPopType::nil);
        };
        flow.GetFlowItem<PreLoadResFlowItem>()->OnPreLoadProgressCallBack = [this](int done, int count, bool) {
            Show(TypeName<PreLoadResFlowItem>(), static_cast<float>(done) / static_cast<float>(std::max(count, 1)));
        };
        auto& servers = *flow.GetFlowItem<SelectServerFlowItem>();
        servers.OnSelectServerCompleted = GameServers::Choose;
        servers.OnSelectServerLocal = ChooseForDevelopers;
        m_progress = 0;
        // Without the window the update goes on all the same: it may bring a working one.
        Guard("loading", [this] { LoadingWindow::OpenWindow("MainLoginWindow", [this] { return m_progress; }); });
        GamePrepareFlowController::Start<DownloadRegionServerListFlowItem>();
    }
    void OnExitStatus() override {
        GamePrepareFlowController::FlowManager().OnFinished.Remove(*this, &PrepareStatus::GoOn);
    }

    /// Takes the first server. Developers may choose another one at the login screen.
    static void ChooseForDevelopers(const SelectServerFlowItem::ServerCallBack& choose) {
        const auto area = GamePrepareFlowController::FlowManager().GetVariable<GameServerAreaData>(
            DownloadRegionServerListFlowItem::P_GameServerAreaData);
        const auto take = [choose](const std::optional<std::vector<SelectNetworkData>>& servers) {
            choose(servers && !servers->empty() ? servers->front() : SelectNetworkData());
        };
        SelectSeverController::Start(area.m_SelectServerURL, Device::Facts().version, Device::Facts().platform,
                                     SDKManager::GetProperties("ChannelName", "GameCenter"), take);
    }

    void GoOn(const FlowItemBase& step, const std::string& error) {
        if (!error.empty()) {
            UIPromptPopWindow::Ask(LanguageManage::GetLang(10038), GamePrepareFlowController::RetryCurrenStatus,
                                   Engine::Quit);
            return;
        }
        const auto present = Find(step.Name());
        m_progress = present->second;
        if (present + 1 < std::end(Steps))
            GamePrepareFlowController::Start((present + 1)->first);
        else
            ApplicationStatusManager::EnterStatus("DemoStatus");
    }

    /// A step has come so far, from 0 to 1.
    void Show(const std::string& step, float part) {
        const auto present = Find(step);
        const float before = present == Steps ? 0 : (present - 1)->second;
        m_progress = before + (present->second - before) * part;
    }
    static const std::pair<std::string, float>* Find(const std::string& step) {
        return std::ranges::find(Steps, step, &std::pair<std::string, float>::first);
    }

    float m_progress = 0;
};
STATUS(PrepareStatus)
}
