#include "client/states/ApplicationStatusManager.h"

namespace {
/// Where players log in.
class DemoStatus : public IApplicationStatus {
    void OnEnterStatus() override { OpenUI("MainLoginWindow"); }
};
STATUS(DemoStatus)
}
