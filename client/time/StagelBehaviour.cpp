#include "client/time/StagelBehaviour.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/object/LiveList.h"

void StagelBehaviourRuntime::OnAwake() {
    Engine::Quitting.AddFor(this, [this] { Guard("quit", [this] { OnApplicationExit(); }); });
}

void StagelBehaviourRuntime::OnFrame() {
    OnUpdate();
    OnUpdateExpend(Clock::Delta());
}

void StagelBehaviourExtend::OnEnable() { StagelBehaviourManager::Add(*this); }

namespace {
using Components = LiveList<Ref<StagelBehaviourExtend>>;
using Hook = void (StagelBehaviourExtend::*)();

struct State {
    State() {
        StagelBehaviourRuntime& runtime = StagelBehaviourRuntime::Instance();
        runtime.OnUpdate.Add([this] { Call(&StagelBehaviourExtend::OnUpdate); });
        runtime.OnFixedUpdate.Add([this] { Call(&StagelBehaviourExtend::OnFixedUpdate); });
        runtime.OnLateUpdate.Add([this] { Call(&StagelBehaviourExtend::OnLateUpdate); });
        runtime.OnGUIUpdate.Add([this] { Call(&StagelBehaviourExtend::OnGUIUpdate); });
    }

    void Call(Hook hook) {
        components.RemoveIf([](const auto& component) { return !component; });
        components.Sort([](const auto& a, const auto& b) { return a->callLevel < b->callLevel; });
        components.Each(
            [hook](const Ref<StagelBehaviourExtend>& component) {
                if (component) Guard(component->Class().name, [&] { ((*component).*hook)(); });
            },
            Components::Newcomers::JoinIn);
    }

    Components components;
};
}

void StagelBehaviourManager::Add(StagelBehaviourExtend& component) {
    Components& components = Service<State>().components;
    if (!components.Find([&](const auto& other) { return other == Ref(component); })) components.Add(component);
}

void StagelBehaviourManager::Remove(StagelBehaviourExtend& component) {
    Service<State>().components.RemoveIf([&](const auto& other) { return other == Ref(component); });
}
