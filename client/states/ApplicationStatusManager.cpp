#include "client/states/ApplicationStatusManager.h"
#include "client/app/ApplicationManager.h"
#include "client/app/Logged.h"
#include "client/motion/CameraFade.h"
#include "client/states/MemoryManager.h"

Signal<IApplicationStatus&> ApplicationStatusManager::OnStatusChangeCallBack;

namespace {
struct State {
    IApplicationStatus* current = nullptr;
    std::string currentName;
    std::map<std::string, std::unique_ptr<IApplicationStatus>> status;
    float fadeInTime = 0.5f, afterInDelayTime = 0.1f, fadeOutTime = 0.4f;
};
const bool s_resetWithTheRest = Services::OnReset([] { ApplicationStatusManager::OnStatusChangeCallBack.Clear(); });

void FreeMemoryWhenShort() {
    if (MemoryManager::NeedReleaseMemory()) MemoryManager::FreeMemory();
}

void Enter(const std::string& name) {
    State& state = Service<State>();
    const std::string failed = "EnterStatus Exception " + name + " ";
    state.currentName = name;
    ApplicationManager::Instance().currentStatus = name;
    state.current = &ApplicationStatusManager::GetStatus(name);
    IApplicationStatus& entered = *state.current;
    Logged(failed, [&] { entered.OnEnterStatus(); });
    Logged(failed, [&] { ApplicationStatusManager::OnStatusChangeCallBack(entered); });
}

/// While the screen is black. The state to leave is the one that is there now: another switch may have come between.
void SwitchInTheDark(const std::string& name) {
    UIManager::SetEventSystemEnable(true);
    if (IApplicationStatus* left = Service<State>().current) {
        left->CloseAllUI(false);
        Logged("OnExitStatus Exception " + name + " ", [&] { left->OnExitStatus(); });
        FreeMemoryWhenShort();
    }
    Enter(name);
}
}

void ApplicationStatusManager::Init() {
    ApplicationManager::s_OnApplicationUpdate.Add([] {
        if (IApplicationStatus* current = Current()) current->OnUpdate();
    });
    ApplicationManager::s_OnApplicationOnGUI.Add([] {
        if (IApplicationStatus* current = Current()) current->OnGUI();
    });
}

void ApplicationStatusManager::EnterStatus(const std::string& statusName, bool isFade) {
    if (statusName != CurrentName()) ForceEnterStatus(statusName, isFade);
}

void ApplicationStatusManager::ForceEnterStatus(const std::string& statusName, bool isFade) {
    const State& state = Service<State>();
    if (isFade && state.current) {
        // A fade that still ran is done inside this call, and its switch lets players touch again: so lock afterwards.
        CameraFade::FadeInToOut(state.fadeInTime, state.afterInDelayTime, state.fadeOutTime,
                                [statusName] { SwitchInTheDark(statusName); });
        UIManager::SetEventSystemEnable(false);
        return;
    }
    if (IApplicationStatus* left = state.current) {
        left->CloseAllUI(true);
        Logged("EnterStatus Exception " + statusName + " ", [&] {
            left->OnExitStatus();
            FreeMemoryWhenShort();
        });
    }
    Enter(statusName);
}

void ApplicationStatusManager::EnterTestModel(const std::string& statusName) {
    State& state = Service<State>();
    if (state.current) {
        state.current->CloseAllUI(true);
        state.current->OnExitStatus();
    }
    state.current = &GetStatus(statusName);
    if (ApplicationManager::Mode() != AppMode::Release) state.current->EnterStatusTestData();
    state.current->OnEnterStatus();
}

IApplicationStatus* ApplicationStatusManager::Current() { return Service<State>().current; }
const std::string& ApplicationStatusManager::CurrentName() { return Service<State>().currentName; }

IApplicationStatus& ApplicationStatusManager::GetStatus(const std::string& statusName) {
    auto& known = Service<State>().status;
    if (const auto found = known.find(statusName); found != known.end()) return *found->second;
    std::unique_ptr<IApplicationStatus> made = Registry<IApplicationStatus>::Create(statusName);
    made->OnCreate();
    return *(known[statusName] = std::move(made));
}

void ApplicationStatusManager::SetFadeTime(float fadeInTime, float afterInDelayTime, float fadeOutTime) {
    State& state = Service<State>();
    state.fadeInTime = fadeInTime;
    state.afterInDelayTime = afterInDelayTime;
    state.fadeOutTime = fadeOutTime;
}
