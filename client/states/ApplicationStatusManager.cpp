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
    std::optional<std::string> wish; // where to go once the screen is black, or the present state has been left
    bool isLeaving = false;
    std::map<std::string, std::unique_ptr<IApplicationStatus>> status;
    float fadeInTime = 0.5f, afterInDelayTime = 0.1f, fadeOutTime = 0.4f;
};
const bool s_resetWithTheRest = Services::OnReset([] { ApplicationStatusManager::OnStatusChangeCallBack.Clear(); });

void FreeMemoryWhenShort() {
    if (MemoryManager::NeedReleaseMemory()) MemoryManager::FreeMemory();
}

/// Leaves the present state, if there is one, and enters the other, or what was wished for meanwhile.
void Switch(std::string name, bool inTheDark) {
    State& state = Service<State>();
    if (IApplicationStatus* left = state.current) {
        state.wish = name;
        if (state.isLeaving) return; // its last act asks for another successor
        state.isLeaving = true;
        Guard(Str(inTheDark ? "OnExitStatus" : "EnterStatus", " Exception ", name), [&] {
            left->CloseAllUI(!inTheDark);
            left->OnExitStatus();
            if (!inTheDark) FreeMemoryWhenShort();
        });
        left->CloseAllUI(false); // what has opened at the last moment
        if (inTheDark) FreeMemoryWhenShort();
        state.isLeaving = false;
        name = state.wish.value_or(name);
    }
    state.wish.reset();

    const std::string failed = "EnterStatus Exception " + name + " ";
    state.currentName = name;
    ApplicationManager::Instance().currentStatus = name;
    state.current = &ApplicationStatusManager::GetStatus(name);
    IApplicationStatus& entered = *state.current;
    Guard(failed, [&] {
        UseFetchedContent(!entered.ShowsInstalledContent());
        entered.OnEnterStatus();
    });
    if (state.current != &entered) return; // it has gone on, and others know that already
    Guard(failed, [&] { ApplicationStatusManager::OnStatusChangeCallBack(entered); });
}

void SwitchInTheDark() {
    UIManager::SetEventSystemEnable(true);
    if (const std::optional<std::string> wish = Service<State>().wish) Switch(*wish, true);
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
        Service<State>().wish.reset();
}

void ApplicationStatusManager::ForceEnterStatus(const std::string& statusName, bool isFade) {
    State& state = Service<State>();
    if (!isFade || !state.current) return Switch(statusName, false);
    if (!state.wish) {
        // A fade that still ran is done inside this call, which lets players touch again: so lock afterwards.
        CameraFade::FadeInToOut(state.fadeInTime, state.afterInDelayTime, state.fadeOutTime, SwitchInTheDark);
        UIManager::SetEventSystemEnable(false);
    }
    state.wish = statusName;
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
