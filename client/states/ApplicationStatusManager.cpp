#include "client/states/ApplicationStatusManager.h"
#include "client/app/ApplicationManager.h"
#include "client/motion/CameraFade.h"
#include "client/states/MemoryManager.h"
#include "client/states/UseFetchedContent.h"
#include "engine/object/Guard.h"

Signal<IApplicationStatus&> ApplicationStatusManager::OnStatusChangeCallBack;

namespace {
struct State {
    IApplicationStatus* current = nullptr;
    std::string currentName;
    std::optional<std::string> requested; // next state, entered once the present one is left
    bool isLeaving = false;
    std::map<std::string, std::unique_ptr<IApplicationStatus>> status;
    float fadeInTime = 0.5f, afterInDelayTime = 0.1f, fadeOutTime = 0.4f;
};
const bool s_resetWithTheRest = Services::OnReset([] { ApplicationStatusManager::OnStatusChangeCallBack.Clear(); });

void FreeMemoryWhenShort() {
    if (MemoryManager::NeedReleaseMemory()) MemoryManager::FreeMemory();
}

/// Leaves the present state, if there is one, and enters the given one, or another that was requested meanwhile.
void Switch(std::string name, bool isDark) {
    State& state = Service<State>();
    if (IApplicationStatus* left = state.current) {
        state.requested = name;
        if (state.isLeaving) return; // its `OnExitStatus` requests another next state
        state.isLeaving = true;
        Guard(Str(isDark ? "OnExitStatus" : "EnterStatus", " Exception ", name), [&] {
            left->CloseAllUI(!isDark);
            left->OnExitStatus();
            if (!isDark) FreeMemoryWhenShort();
        });
        left->CloseAllUI(false); // windows that opened during `OnExitStatus`
        if (isDark) FreeMemoryWhenShort();
        state.isLeaving = false;
        name = state.requested.value_or(name);
    }
    state.requested.reset();

    const std::string failed = "EnterStatus Exception " + name + " ";
    state.currentName = name;
    ApplicationManager::Instance().currentStatus = name;
    state.current = &ApplicationStatusManager::GetStatus(name);
    IApplicationStatus& entered = *state.current;
    Guard(failed, [&] {
        UseFetchedContent(!entered.ShowsInstalledContent());
        entered.OnEnterStatus();
    });
    if (state.current != &entered) return; // it has already entered another state, and listeners know that
    Guard(failed, [&] { ApplicationStatusManager::OnStatusChangeCallBack(entered); });
}

void SwitchWhileDark() {
    UIManager::SetEventSystemEnable(true);
    if (const std::optional<std::string> requested = Service<State>().requested) Switch(*requested, true);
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
    if (statusName != CurrentName())
        ForceEnterStatus(statusName, isFade);
    else
        Service<State>().requested.reset();
}

void ApplicationStatusManager::ForceEnterStatus(const std::string& statusName, bool isFade) {
    State& state = Service<State>();
    if (!isFade || !state.current) return Switch(statusName, false);
    if (!state.requested) {
        // A fade that still ran is done inside this call, which lets players touch again: so lock afterwards.
        CameraFade::FadeInToOut(state.fadeInTime, state.afterInDelayTime, state.fadeOutTime, SwitchWhileDark);
        UIManager::SetEventSystemEnable(false);
    }
    state.requested = statusName;
}

void ApplicationStatusManager::EnterTestModel(const std::string& statusName) {
    State& state = Service<State>();
    if (state.current) {
        state.current->CloseAllUI(true);
        state.current->OnExitStatus();
    }
    state.current = &GetStatus(statusName);
    UseFetchedContent(!state.current->ShowsInstalledContent());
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
