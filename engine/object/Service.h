#pragma once
#include <functional>
#include <memory>

/// Static services keep their state here, so that tests can throw all of it away at once. Nothing is destroyed when the
/// program ends: windows that still listen would find their services gone.
class Services {
public:
    /// `reset` runs at every `ResetAll` from now on; the last to join is reset first.
    static bool OnReset(std::function<void()> reset);
    static void ResetAll();
};

/// The state of one service, made at its first use:
///
///     namespace { struct State { LiveList<Entry> entries; }; }
///     void Timer::AddTimer(…) { Service<State>().entries.Add(…); }
template<class State> State& Service() {
    static std::unique_ptr<State>* const state = [] {
        auto* made = new std::unique_ptr<State>;
        Services::OnReset([made] { made->reset(); });
        return made;
    }();
    if (!*state) *state = std::make_unique<State>();
    return **state;
}
