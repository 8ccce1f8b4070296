#include "bench/Figure.h"
#include "engine/object/Engine.h"
#include "engine/object/Scenode.h"
#include "engine/object/Signal.h"

// What the basics cost: signals, frames over many objects, and waiting routines.

namespace {
struct Idle : Component {};
struct Busy : Component {
    int frames = 0;
    void OnFrame() override { ++frames; }
    Routine Wait() { co_await Seconds(1e6f); }
    Routine Watch() {
        for (;;) co_await NextFrame();
    }
};

double FrameTime() {
    return Milliseconds([] { Engine::Step(0.01f); }, 51);
}
}

int main() {
    Signal<int> signal;
    int sum = 0;
    signal.Add([&](int n) { sum += n; });
    Report("a million signal calls", Milliseconds([&] {
               for (int i = 0; i < 1'000'000; ++i) signal(1);
           }),
           50, "ms");

    const double empty = FrameTime();
    const double built = Milliseconds(
        [] {
            Scenode& root = Scenode::Create("idle");
            for (int i = 0; i < 100'000; ++i) Scenode::Create("node", root).Add<Idle>();
        },
        1);
    Report("making 100,000 objects", built, 200, "ms");
    Engine::Step(0.01f);
    Report("a frame over 100,000 idle objects, more than over none", FrameTime() - empty, 0.01, "ms");

    int i = 0;
    for (const auto& node : Scenode::Roots()[0]->Children())
        if (i++ % 10 == 0) node->Add<Busy>();
    Report("a frame over 100,000 objects, one in ten with a hook", FrameTime(), 1, "ms");
    Engine::Reset();

    Busy& host = Scenode::Create("host").Add<Busy>();
    for (int k = 0; k < 10'000; ++k) host.StartRoutine(host.Wait());
    Report("a frame over 10,000 sleeping routines", FrameTime(), 0.05, "ms");
    for (int k = 0; k < 10'000; ++k) host.StartRoutine(host.Watch());
    Report("a frame that resumes 10,000 routines", FrameTime(), 5, "ms");
    Engine::Reset();
    return s_figuresOver > 0;
}
