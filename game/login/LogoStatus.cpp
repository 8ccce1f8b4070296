#include "client/states/ApplicationStatusManager.h"
#include "client/time/DelayManager.h"
#include "engine/device/Launch.h"
#include "engine/object/Guard.h"

namespace {
/// The game's name over the dark sea, before anything else.
class LogoStatus : public IApplicationStatus {
    bool ShowsInstalledContent() const override { return true; }
    void OnEnterStatus() override {
        // Without the window the update goes on all the same: it may bring a working one.
        Guard("logo", [this] { OpenUI("LogoWindow"); });
        const std::string next = Launch::Option("servers") ? "PrepareStatus" : "DemoStatus";
        DelayManager::Call(Tag, 1.6f, [next] { ApplicationStatusManager::EnterStatus(next, true); });
    }
    void OnExitStatus() override { DelayManager::Cancel(Tag); }

    static constexpr const char* Tag = "LogoStatus";
};
STATUS(LogoStatus)
}
