#include "client/core/ApplicationStatusManager.h"
#include "client/core/DelayManager.h"

namespace {
/// The game's name over the dark sea, before anything else.
class LogoStatus : public IApplicationStatus {
    void OnEnterStatus() override {
        OpenUI("LogoWindow");
        DelayManager::Call(Seconds(1.6f), [] { ApplicationStatusManager::EnterStatus("DemoStatus", true); });
    }
};
STATUS(LogoStatus)

/// Where players log in.
class DemoStatus : public IApplicationStatus {
    void OnEnterStatus() override { OpenUI("MainLoginWindow"); }
};
STATUS(DemoStatus)
}
