#include "client/core/ApplicationStatusManager.h"
#include "client/core/GamePrepareFlowController.h"
#include "client/resources/HotupdateFlowItem.h"
#include "client/resources/PreLoadResFlowItem.h"
#include "engine/device/Launch.h"
#include <algorithm>

namespace {
/// Finds the servers, updates the content and makes it ready; then the player may log in. A step that fails ends it:
/// the log says why.
class PrepareStatus : public IApplicationStatus {
    void OnEnterStatus() override {
        OpenUI("LogoWindow");
        GamePrepareFlowController::Init({Launch::Option("servers").value_or("")});
        GamePrepareFlowController::FlowManager().OnFinished.Add(GoOn);
        GamePrepareFlowController::Start<DownloadRegionServerListFlowItem>();
    }
    void OnExitStatus() override { GamePrepareFlowController::FlowManager().OnFinished.Remove(GoOn); }

    static void GoOn(const FlowItemBase& step, const std::string& error) {
        if (!error.empty()) return;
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
