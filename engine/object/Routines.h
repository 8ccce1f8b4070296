#pragma once
#include "engine/object/Routine.h"

#include <vector>
/// Runs all routines; the engine calls it at its places in the frame.
class Routines {
public:
    static RunningRoutine Start(Component& owner, Routine routine);
    static void StopAll(const Component& owner);
    /// Those that wait for this frame, a moment or a condition.
    static void RunFrame();
    static void RunEndOfFrame();
    static size_t Count();
    static void Reset();

private:
    friend struct Routine::promise_type::End;
    friend class RunningRoutine;
    friend struct NextFrame;
    friend struct EndOfFrame;
    friend struct Seconds;
    friend struct Until;

    struct Waiting {
        std::shared_ptr<RoutineTask> task;
        std::coroutine_handle<> handle;
    };
    struct Sleeper : Waiting {
        double wake;
        int64_t order;
        bool operator<(const Sleeper& o) const { return wake != o.wake ? wake > o.wake : order > o.order; }
    };
    struct Asking : Waiting {
        const std::function<bool()>* test;
    };
    struct State;
    static State& Shared();
    static Waiting Here(std::coroutine_handle<> handle);
    static void Resume(const Waiting& waiting);
    static void Step(const Waiting& waiting);
    static void End(const std::shared_ptr<RoutineTask>& task);
};
