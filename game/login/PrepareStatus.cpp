#include "client/states/ApplicationStatusManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/update/HotupdateFlowItem.h"
#include "client/update/PreLoadResFlowItem.h"
#include "engine/device/Launch.h"
#include "engine/object/Engine.h"
#include "game/login/GamePrepareFlowController.h"
#include <algorithm>

namespace {
/// Finds the servers, updates the content and makes it ready; then the player may log in.
class PrepareStatus : public IApplicationStatus {
    void OnEnterStatus() override {
        OpenUI("LogoWindow");
        GamePrepareFlowController::Init({Launch::Option("servers").value_or("")});
        GamePrepareFlowController::FlowManager().OnFinished.Add(GoOn);
        GamePrepareFlowController::FlowManager().GetFlowItem<HotupdateFlowItem>()->OnHotUpdateStatus =
            [](const HotUpdateStatusInfo& info) {
                if (info.m_status == HotUpdateStatusEnum::NeedUpdateApplication) // that step never ends
                    UIPromptPopWindow::Ask(LanguageManage::GetLang(10039), {}, {}, PromptPopType::nil);
            };
        GamePrepareFlowController::Start<DownloadRegionServerListFlowItem>();
    }
    void OnExitStatus() override { GamePrepareFlowController::FlowManager().OnFinished.Remove(GoOn); }

    static void GoOn(const FlowItemBase& step, const std::string& error) {
        if (!error.empty()) {
            UIPromptPopWindow::Ask(LanguageManage::GetLang(10038), GamePrepareFlowController::RetryCurrenStatus,
                                   Engine::Quit);
            return;
        }
        const std::string steps[] = {TypeName<DownloadRegionServerListFlowItem>(), TypeName<HotupdateFlowItem>(),
                                     TypeName<PreLoadResFlowItem>(), TypeName<SelectServerFlowItem>()};
        if (const auto next = std::ranges::find(steps, step.Name()) + 1; next < std::end(steps))
            GamePrepareFlowController::Start(*next);
        else
            ApplicationStatusManager::EnterStatus("DemoStatus", true);
    }
};
STATUS(PrepareStatus)
}
