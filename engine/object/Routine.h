#pragma once
#include "engine/object/Ref.h"
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>

/// Work that goes on over many frames: a coroutine that a component starts.
///
///     Routine Fade(float seconds) {              // parameters by value: they must outlive the call
///         co_await Seconds(seconds);
///         co_await NextFrame();
///         co_await Other();                      // runs its first step at once, and goes on here when it is done
///     }
///
/// What it throws reaches the routine that waits for it, or the log. A lambda that captures can't be a routine: its
/// captures are gone at the first wait.
class [[nodiscard]] Routine {
public:
    struct promise_type {
        std::coroutine_handle<> waiting;
        std::exception_ptr failure;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        struct End {
            bool await_ready() noexcept { return false; }
            void await_suspend(std::coroutine_handle<promise_type> done) noexcept;
            void await_resume() noexcept {}
        };
        End final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }
    };

    explicit Routine(std::coroutine_handle<promise_type> handle) : m_handle(handle) {}
    Routine(Routine&& other) noexcept : m_handle(std::exchange(other.m_handle, nullptr)) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (m_handle) m_handle.destroy();
    }

    // To wait for it from another routine.
    bool await_ready();
    void await_suspend(std::coroutine_handle<> waiting) { m_handle.promise().waiting = waiting; }
    void await_resume() { Rethrow(); }

private:
    friend class Routines;
    friend class RunningRoutine;
    void Rethrow() {
        if (m_handle.promise().failure) std::rethrow_exception(std::exchange(m_handle.promise().failure, nullptr));
    }
    std::coroutine_handle<promise_type> m_handle;
};

/// A routine that a component has started. Letting go of this does not stop it.
class RunningRoutine {
public:
    RunningRoutine() = default;
    bool IsDone() const;
    void Stop();

    // Another routine may wait for it, also when it ends without having finished.
    bool await_ready() const { return IsDone(); }
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume() const {}

private:
    friend class Routines;
    explicit RunningRoutine(std::shared_ptr<struct RoutineTask> task) : m_task(std::move(task)) {}
    std::shared_ptr<struct RoutineTask> m_task;
};

/// Goes on in the next frame, after the frame hooks.
struct NextFrame {
    NextFrame() {}
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> waiting) const;
    void await_resume() const {}
};
/// Goes on when the present frame is drawn.
struct EndOfFrame {
    EndOfFrame() {}
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> waiting) const;
    void await_resume() const {}
};
/// Goes on after so much game time; `UnscaledSeconds` also runs while the game stands still. Whatever else takes a time
/// takes either, or a plain number.
struct Seconds {
    Seconds(float seconds, bool unscaled = false) : seconds(seconds), unscaled(unscaled) {}
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> waiting) const;
    void await_resume() const {}
    float seconds;
    bool unscaled;
};
struct UnscaledSeconds : Seconds {
    explicit UnscaledSeconds(float seconds) : Seconds(seconds, true) {}
};
/// Goes on as soon as the test says yes; asked at once, then every frame.
struct Until {
    explicit Until(std::function<bool()> test) : test(std::move(test)) {}
    bool await_ready() const { return test(); }
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume() const {}
    std::function<bool()> test;
};
/// Goes on when work that others do is done, and gives it back:
///
///     const auto answer = co_await Web::Get(address, 10'000);
template<class Work> struct UntilDone : Until {
    explicit UntilDone(std::shared_ptr<Work> awaited)
        : Until([awaited] { return awaited->IsDone(); }), work(std::move(awaited)) {}
    std::shared_ptr<Work> await_resume() const { return work; }
    std::shared_ptr<Work> work;
};
template<class Work>
requires requires(const Work& work) { static_cast<bool>(work.IsDone()); }
UntilDone<Work> operator co_await(std::shared_ptr<Work> work) { return UntilDone<Work>(std::move(work)); }
