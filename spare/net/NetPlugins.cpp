/*
 * Plug-ins that forward events, watch over the connection and measure the delay. They work through
 * `m_network`, which `AddPlugin` sets only after construction, so constructors may store callbacks
 * that use it but must not use it themselves.
 */
#include "spare/net/NetPlugins.h"
#include "client/app/ApplicationManager.h"
#include "client/net/InputNetworkEvents.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"

MessageDispatcherNetPlugin::MessageDispatcherNetPlugin() {
    // The owner must not call `Update` as well, or each frame's time would count twice.
    ApplicationManager::s_OnApplicationUpdate.AddFor(this, [this] { m_network->Update(Clock::UnscaledDelta()); });
    ApplicationManager::s_OnApplicationQuit.AddFor(this, [this] { m_network->DisConnect(); });
}
void MessageDispatcherNetPlugin::OnReceiveMsg(const NetWorkMessage& message) {
    InputNetworkEventProxy::DispatchMessageEvent(message.m_MessageType, message.m_data);
}
void MessageDispatcherNetPlugin::OnConnectStateChange(NetworkState status) {
    InputNetworkEventProxy::DispatchStatusEvent(ServerKind::Other, status);
}

void HeartBeatNetPlugin::Update(float seconds) {
    if (!m_network->IsConnect()) return;
    // The heartbeat counts in milliseconds: a frame of 0.02 seconds adds 20. A beat goes out
    // through `SendMessage`, so the other plug-ins see it too.
    switch (m_heartBeat.Step(seconds * 1000)) {
    case HeartBeatBase::Beat::Wait: return;
    case HeartBeatBase::Beat::Send: return m_network->SendMessage(HeartBeatBase::HeartBeatMT, Value::Map());
    case HeartBeatBase::Beat::Break: Log::Info("HeartBeat Break connect"); return m_network->DisConnect();
    }
}
void HeartBeatNetPlugin::OnReceiveMsg(const NetWorkMessage& message) {
    if (message.m_MessageType == HeartBeatBase::HeartBeatMT) m_heartBeat.OnAnswer();
}

void PingNetPlugin::Update(float) {
    // One echo is under way at a time; the next starts in the frame after this one is done. A
    // negative result leaves `Ping` at its last value.
    if (!m_echo) m_echo = Echo::Send(m_network->RemoteIP());
    if (!m_echo->IsDone()) return;
    if (m_echo->Milliseconds() >= 0) Ping = m_echo->Milliseconds();
    m_echo.reset();
}
