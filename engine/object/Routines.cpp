#include "engine/object/Routines.h"
#include "engine/object/Clock.h"
#include "engine/object/Component.h"
#include "engine/object/Guard.h"
#include <queue>

/// One started routine with all that it waits for inside.
struct RoutineTask : std::enable_shared_from_this<RoutineTask> {
    RoutineTask(Component& owner, Routine routine) : owner(&owner), routine(std::move(routine)) {}
    const Component* owner;
    std::optional<Routine> routine; // none once it has ended
    std::coroutine_handle<> next;   // the routine that goes on in the same step
    std::vector<std::pair<std::shared_ptr<RoutineTask>, std::coroutine_handle<>>> audience;
    size_t place = 0; // among the owner's tasks
    bool ended = false;
    int depth = 0; // steps that are running right now
};

struct Routines::State {
    std::unordered_map<const Component*, std::vector<std::shared_ptr<RoutineTask>>> tasks;
    std::vector<Waiting> nextFrame, endOfFrame;
    std::vector<Waiting> ready;             // routines that waited for one that has ended
    std::priority_queue<Sleeper> asleep[2]; // by game time, by unscaled time
    std::vector<Asking> asking;
    RoutineTask* current = nullptr;
    int64_t order = 0;
};

Routines::State& Routines::Shared() {
    static State* state = new State;
    return *state;
}

Routines::Waiting Routines::Here(std::coroutine_handle<> handle) {
    if (!Shared().current) throw std::logic_error("only a routine that a component has started can wait");
    return {Shared().current->shared_from_this(), handle};
}

void Routine::promise_type::End::await_suspend(std::coroutine_handle<promise_type> done) noexcept {
    if (done.promise().waiting) Routines::Shared().current->next = done.promise().waiting;
}

bool Routine::await_ready() {
    m_handle.resume();
    return m_handle.done();
}

void Routines::Resume(const Waiting& waiting) {
    Step(waiting);
    while (!Shared().current && !Shared().ready.empty())
        for (const Waiting& next : std::exchange(Shared().ready, {})) Step(next);
}

void Routines::Step(const Waiting& waiting) {
    const std::shared_ptr<RoutineTask> task = waiting.task;
    if (task->ended) return;
    RoutineTask* const outer = std::exchange(Shared().current, task.get());
    ++task->depth;
    // The routine that waited for the one that just finished goes on from this loop, so that a long chain needs no deep
    // stack.
    for (std::coroutine_handle<> handle = waiting.handle; handle && !task->ended;
         handle = std::exchange(task->next, nullptr))
        handle.resume();
    --task->depth;
    Shared().current = outer;
    if (task->ended || task->routine->m_handle.done()) End(task);
}

void Routines::End(const std::shared_ptr<RoutineTask>& task) {
    task->ended = true;
    if (task->depth > 0 || !task->routine) return; // its own step is still running and ends it afterwards
    if (task->routine->m_handle.done()) Guard("routine", [&] { task->routine->Rethrow(); });
    task->routine.reset();

    auto& tasks = Shared().tasks;
    if (const auto found = tasks.find(task->owner); found != tasks.end()) {
        std::vector<std::shared_ptr<RoutineTask>>& siblings = found->second;
        siblings.back()->place = task->place;
        std::swap(siblings[task->place], siblings.back());
        siblings.pop_back();
        if (siblings.empty()) tasks.erase(found);
    }
    for (const auto& [waiting, handle] : std::exchange(task->audience, {})) Shared().ready.push_back({waiting, handle});
}

RunningRoutine Routines::Start(Component& owner, Routine routine) {
    auto task = std::make_shared<RoutineTask>(owner, std::move(routine));
    auto& siblings = Shared().tasks[&owner];
    task->place = siblings.size();
    siblings.push_back(task);
    Resume({task, task->routine->m_handle});
    return RunningRoutine(task);
}

void Routines::StopAll(const Component& owner) {
    const auto found = Shared().tasks.find(&owner);
    if (found == Shared().tasks.end()) return;
    for (const auto& task : std::vector(found->second)) End(task);
}

void Routines::RunFrame() {
    State& state = Shared();
    // What a step puts to sleep now waits for a later frame.
    std::vector<Waiting> ready = std::exchange(state.ready, {});
    const std::vector<Waiting> next = std::exchange(state.nextFrame, {});
    ready.insert(ready.end(), next.begin(), next.end());
    for (int clock : {0, 1})
        for (auto& asleep = state.asleep[clock];
             !asleep.empty() && asleep.top().wake <= (clock ? Clock::UnscaledTime() : Clock::Time()); asleep.pop())
            ready.push_back(asleep.top());
    for (const Waiting& waiting : ready) Resume(waiting);

    for (Asking& asking : std::exchange(state.asking, {})) {
        if (asking.task->ended) continue;
        bool yes = true;      // a test that throws ends its wait: the routine finds the same failure itself
        ++asking.task->depth; // the test lives inside the routine, which it may stop
        Guard("routine's test", [&] { yes = (*asking.test)(); });
        --asking.task->depth;
        if (asking.task->ended)
            End(asking.task);
        else if (yes)
            Resume(asking);
        else
            state.asking.push_back(asking);
    }
}

void Routines::RunEndOfFrame() {
    for (const Waiting& waiting : std::exchange(Shared().endOfFrame, {})) Resume(waiting);
}

size_t Routines::Count() {
    size_t count = 0;
    for (const auto& [owner, tasks] : Shared().tasks) count += tasks.size();
    return count;
}

void Routines::Reset() {
    while (!Shared().tasks.empty()) StopAll(*Shared().tasks.begin()->first);
    Shared() = {};
}

bool RunningRoutine::IsDone() const { return !m_task || m_task->ended; }
void RunningRoutine::Stop() {
    if (m_task) Routines::End(m_task);
}
void RunningRoutine::await_suspend(std::coroutine_handle<> waiting) {
    m_task->audience.emplace_back(Routines::Here(waiting).task, waiting);
}

void NextFrame::await_suspend(std::coroutine_handle<> waiting) const {
    Routines::Shared().nextFrame.push_back(Routines::Here(waiting));
}
void EndOfFrame::await_suspend(std::coroutine_handle<> waiting) const {
    Routines::Shared().endOfFrame.push_back(Routines::Here(waiting));
}
void Seconds::await_suspend(std::coroutine_handle<> waiting) const {
    Routines::State& state = Routines::Shared();
    const double now = unscaled ? Clock::UnscaledTime() : Clock::Time();
    // NaN would keep all others asleep as well.
    state.asleep[unscaled].push({Routines::Here(waiting), now + std::max(0.0f, seconds), ++state.order});
}
void Until::await_suspend(std::coroutine_handle<> waiting) {
    Routines::Shared().asking.push_back({Routines::Here(waiting), &test});
}
