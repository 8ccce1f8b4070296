#include "engine/object/Engine.h"
#include "engine/object/Guard.h"
#include "engine/object/HookLists.h"
#include "engine/object/Routines.h"
#include "engine/object/Scenode.h"
#include "engine/object/Service.h"

namespace {
constexpr float FixedStep = 0.02f;
constexpr int MostFixedSteps = 10; // after a long pause the rest is dropped

float s_unspent = 0;
std::vector<std::unique_ptr<Scenode>> s_nodes;
std::vector<std::unique_ptr<Component>> s_components;
}

void Engine::Step(float seconds) {
    Clock::Advance(seconds);
    Guard("input", [] { Input(); });
    HookLists::AddAwakened();
    RunFixedSteps();
    HookLists::Run(ComponentClass::Frame, &Component::OnFrame);
    Routines::RunFrame();
    HookLists::AddAwakened(); // what was made in this frame starts before it is drawn
    HookLists::Run(ComponentClass::LateFrame, &Component::OnLateFrame);
    Guard("layout", [] { Layout(); });
    Guard("drawing", [] { Draw(); });
    HookLists::Run(ComponentClass::Gui, &Component::OnGui);
    Guard("showing", [] { Show(); });
    HookLists::Run(ComponentClass::EndOfFrame, &Component::OnEndOfFrame);
    Routines::RunEndOfFrame();
    DestroyPending();
}

void Engine::RunFixedSteps() {
    s_unspent = std::min(s_unspent + Clock::Delta(), FixedStep * MostFixedSteps);
    for (; s_unspent >= FixedStep; s_unspent -= FixedStep)
        HookLists::Run(ComponentClass::FixedFrame, &Component::OnFixedFrame);
}

void Engine::DestroyLater(std::unique_ptr<Scenode> node) { s_nodes.push_back(std::move(node)); }
void Engine::DestroyLater(std::unique_ptr<Component> component) { s_components.push_back(std::move(component)); }

void Engine::DestroyPending() {
    // An `OnDestroy` may destroy more.
    while (!s_nodes.empty() || !s_components.empty()) {
        const auto nodes = std::exchange(s_nodes, {});
        const auto components = std::exchange(s_components, {});
        ++RefState::s_onDestroyCalls;
        for (const auto& component : components) HookLists::RunOnDestroy(*component);
        for (const auto& node : nodes) node->RunOnDestroy();
        --RefState::s_onDestroyCalls;
    }
}

void Engine::Reset() {
    int rounds = 0;
    do { // `OnDestroy` may make something new
        while (!Scenode::Roots().empty()) Scenode::Roots().back()->Destroy();
        DestroyPending();
        Services::ResetAll();
    } while (!Scenode::Roots().empty() && ++rounds < 10);
    Routines::Reset();
    HookLists::Reset();
    Clock::Reset();
    s_unspent = 0;
    s_quit = false;
}
