#include "client/core/ApplicationStatusManager.h"
#include "client/core/DelayManager.h"
#include "engine/device/Launch.h"

namespace {
/// The game's name over the dark sea, before anything else.
class LogoStatus : public IApplicationStatus {
    void OnEnterStatus() override {
        OpenUI("LogoWindow");
        const std::string next = Launch::Option("servers") ? "PrepareStatus" : "DemoStatus";
        DelayManager::Call(Seconds(1.6f), [next] { ApplicationStatusManager::EnterStatus(next, true); });
    }
};
STATUS(LogoStatus)

/// Where players log in.
class DemoStatus : public IApplicationStatus {
    void OnEnterStatus() override { OpenUI("MainLoginWindow"); }
};
STATUS(DemoStatus)
}
