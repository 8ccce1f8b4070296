#include "client/net/AutoReconnectController.h"
#include "client/app/ApplicationManager.h"
#include "client/net/InputNetworkEvents.h"
#include "client/net/NetworkManager.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"

namespace {
struct Reconnecting {
    bool isOn = false;
    float untilNext = 0; // seconds; what is left when a link is back delays the next attempt
};
struct State {
    bool isInit = false, isOpen = true;
    float delayTime = 3;
    Signal<ServerKind> start, end;
    std::map<ServerKind, Reconnecting> links;
};

void OnNetworkConenctStatus(const InputNetworkConnectStatusEvent& inputEvent) {
    State& state = Service<State>();
    Reconnecting& link = state.links[inputEvent.m_server];
    const std::string line = Str("OnNetworkConenctStatus :", EnumName(inputEvent.m_status));
    Log::Info(line);
    if (inputEvent.m_status == NetworkState::Connected) {
        link.isOn = false;
        if (state.isOpen) state.end(inputEvent.m_server);
    } else if (inputEvent.m_status == NetworkState::ConnectBreak ||
               inputEvent.m_status == NetworkState::FaildToConnect) {
        Log::Warning(line, " True");
        if (std::exchange(link.isOn, true)) return;
        if (state.isOpen) state.start(inputEvent.m_server);
    }
}

void Update() {
    State& state = Service<State>();
    if (!state.isOpen) return;
    for (auto& [server, reconnecting] : state.links) {
        if (!reconnecting.isOn) continue;
        if (reconnecting.untilNext > 0) {
            reconnecting.untilNext -= Clock::UnscaledDelta();
            continue;
        }
        reconnecting.untilNext = state.delayTime;
        // An attempt that still runs goes on.
        if (Link* const link = NetworkManager::Find(server); link && !link->IsConnect()) link->Connect();
    }
}
}

void AutoReconnectController::Init() {
    if (std::exchange(Service<State>().isInit, true)) return;
    InputManager::AddAllEventListener<InputNetworkConnectStatusEvent>(&OnNetworkConenctStatus);
    ApplicationManager::s_OnApplicationUpdate.Add(&Update);
}

bool AutoReconnectController::Open() { return Service<State>().isOpen; }
void AutoReconnectController::SetOpen(bool isOpen) { Service<State>().isOpen = isOpen; }
void AutoReconnectController::SetDelayTime(float seconds) { Service<State>().delayTime = std::max(seconds, 1.f); }
Signal<ServerKind>& AutoReconnectController::StartReconnect() { return Service<State>().start; }
Signal<ServerKind>& AutoReconnectController::EndReconnect() { return Service<State>().end; }
