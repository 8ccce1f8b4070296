/*
 * Queues the layouts that ask to be arranged and runs them in rounds, from the engine's Layout
 * event or at once through RunNow. What one Arrange changes may queue others, which then form the
 * next round.
 */
#include "engine/ui/Layout.h"
#include "engine/object/Engine.h"
#include "engine/object/Guard.h"

namespace {
std::vector<Ref<Layout>> s_waiting;
constexpr int MostRounds = 10; // layouts that follow each other settle in two or three

int DepthOf(const Scenode& node) {
    int depth = 0;
    for (Ref<Scenode> above = node.Parent(); above; above = above->Parent()) ++depth;
    return depth;
}
}

const bool Layout::s_joined = (Engine::Layout.Add(&Layout::RunWaiting), true);

void Layout::Request() {
    if (m_waiting || m_running || !IsAwake()) return;
    m_waiting = true;
    s_waiting.push_back(this);
}

void Layout::Run() {
    if (!IsAwake()) return;
    m_running = true; // what it changes itself is no reason to begin again
    Guard(Str("layout of ", Node().Name()), [&] { Arrange(); });
    m_running = false;
}

void Layout::RunWaiting() {
    for (int round = 0; !s_waiting.empty(); ++round) {
        if (round == MostRounds) {
            Log::Error("the layout of ", s_waiting.front() ? s_waiting.front()->Node().Name() : "", " never settles");
            // The flags must be cleared with the queue, or Request would ignore these layouts from
            // then on.
            for (const Ref<Layout>& layout : std::exchange(s_waiting, {}))
                if (layout) layout->m_waiting = false;
            return;
        }
        // The innermost first: their sizes are what the outer ones go by.
        std::vector<std::pair<int, Ref<Layout>>> order;
        // The queue is emptied first, so requests made during a round wait for the next. Depths
        // are negated to sort the deepest first: -3 comes before -1.
        for (Ref<Layout>& layout : std::exchange(s_waiting, {}))
            if (layout) order.emplace_back(-DepthOf(layout->Node()), std::move(layout));
        std::ranges::stable_sort(order, {}, [](const auto& entry) { return entry.first; });
        for (const auto& [depth, layout] : order) {
            if (!layout) continue;
            // Cleared before the run, so that a layout that runs later can have this one queued
            // again.
            layout->m_waiting = false;
            layout->Run();
        }
    }
}

void Layout::RunNow(Scenode& node) {
    for (const Ref<Layout>& layout : node.GetInChildren<Layout>()) layout->Request();
    RunWaiting();
}
