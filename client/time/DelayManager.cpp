#include "client/time/DelayManager.h"
#include "engine/object/Clock.h"
#include "engine/object/Guard.h"
#include "engine/object/Scenode.h"
#include "engine/object/Service.h"

namespace {
struct State {
    Ref<DelayManager> instance;
};
}

void StagelBehaviorSimTimer::StopAll(std::string_view tag) {
    if (m_list.Find([&](const TimerData& call) { return call.tag == tag; })) m_stopped.emplace(tag);
}

void StagelBehaviorSimTimer::RunAll(std::string_view tag) {
    if (const auto found = m_stopped.find(tag); found != m_stopped.end()) m_stopped.erase(found);
}

void StagelBehaviorSimTimer::RemoveAll(std::string_view tag) {
    m_list.RemoveIf([&](const TimerData& call) { return call.tag == tag; });
}

void StagelBehaviorSimTimer::Update(float dt) {
    m_list.EachBackwards([&](TimerData& call) {
        if (m_stopped.contains(call.tag)) return;
        call.time -= dt;
        if (call.time > 0) return;
        m_list.Remove(call);
        Guard(call.tag.empty() ? "delayed call" : call.tag, call.cb);
    });
}

DelayManager& DelayManager::GetInstance() {
    Ref<DelayManager>& instance = Service<State>().instance;
    if (!instance) instance = Scenode::Create("DelayCallMgr").Add<DelayManager>();
    return *instance;
}

void DelayManager::Call(std::string tag, Seconds delayTime, CallBack<> func) {
    if (!func) return;
    if (delayTime.seconds <= 0) return func();
    DelayManager& manager = GetInstance();
    manager.SetEnabled(true);
    (delayTime.unscaled ? manager.m_unscaledTimer : manager.m_normalTimer)
        .Invoke(std::move(tag), std::move(func), delayTime.seconds);
}

void DelayManager::Stop(std::string_view tag) {
    GetInstance().m_normalTimer.StopAll(tag);
    GetInstance().m_unscaledTimer.StopAll(tag);
}

void DelayManager::Run(std::string_view tag) {
    GetInstance().m_normalTimer.RunAll(tag);
    GetInstance().m_unscaledTimer.RunAll(tag);
}

void DelayManager::Cancel(std::string_view tag) {
    GetInstance().m_normalTimer.RemoveAll(tag);
    GetInstance().m_unscaledTimer.RemoveAll(tag);
}

void DelayManager::Clear() {
    GetInstance().m_normalTimer.Clear();
    GetInstance().m_unscaledTimer.Clear();
    GetInstance().SetEnabled(false);
}

void DelayManager::OnFrame() {
    m_normalTimer.Update(Clock::Delta());
    m_unscaledTimer.Update(Clock::UnscaledDelta());
    if (m_normalTimer.Count() == 0 && m_unscaledTimer.Count() == 0) SetEnabled(false);
}
