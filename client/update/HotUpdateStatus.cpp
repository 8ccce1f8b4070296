#include "client/data/ConfigManager.h"
#include "client/states/ApplicationStatusManager.h"
#include "client/update/HotUpdateManager.h"
#include "engine/object/Log.h"

namespace {
/// Updates the content and nothing else, then goes on to the login.
class HotUpdateStatus : public IApplicationStatus {
    bool ShowsInstalledContent() const override { return true; }
    void OnEnterStatus() override {
        HotUpdateManager::StartHotUpdate(URLManager::GetURL("HotUpdateURL").value_or(""), &HotUpdate);
    }
    static void HotUpdate(const HotUpdateStatusInfo& info) {
        using enum HotUpdateStatusEnum;
        Log::Info("HotUpdate status ", EnumName(info.m_status), " progress ", info.m_loadState->progress);
        if (info.isFailed) Log::Error("HotUpdate isFailed==>", EnumName(info.m_status));
        if (info.m_status != UpdateSuccess && info.m_status != NoUpdate) return;
        Log::Info("执行完没？。。。。。。");
        ApplicationStatusManager::EnterStatus("DemoStatus", true);
    }
};
STATUS(HotUpdateStatus)
}
