/*
 * Prints each finished line and then passes it to the subscribed listeners. Tell works on a copy
 * of the subscriptions, so the list isn't locked while a listener runs. Each subscription has a
 * lock of its own, which Unsubscribe takes to wait for a call in progress. Whether a thread is
 * telling listeners, and how many lines it has left, is kept per thread.
 */
#include "engine/object/Log.h"
#include <algorithm>
#include <atomic>
#include <cstdio>
#include <memory>
#include <mutex>
#include <vector>

namespace {
struct Subscription {
    int id;
    Log::Listener listener;
    // Recursive, so that a listener can unsubscribe itself during its own call.
    std::recursive_mutex calling = {};
    bool ended = false, failing = false;
};

struct State {
    std::mutex lock;
    std::vector<std::shared_ptr<Subscription>> subscriptions;
    int lastId = 0;
    std::atomic<bool> enabled = true, printing = true;
};

State& Shared() {
    static State* state = new State; // log lines may come while the program ends
    return *state;
}

// Stops a listener that logs from being called again by its own line, without end.
thread_local bool s_telling = false;
thread_local int* s_ration = nullptr;
// Indexed by the number of the LogLevel, so the order must match the enum.
constexpr std::string_view Marks[] = {"error", "assert", "warning", "info", "exception"};
}

void Log::AddText(std::string& line, std::string_view text) {
    if (text.size() > LongestText)
        line += Shortened(text, LongestText);
    else
        line += text;
}

void Log::Tell(LogLevel level, std::string text) {
    State& state = Shared();
    if (!state.enabled || (s_ration && *s_ration == 0)) return;
    // With 3 lines left, three go out. The third takes the count to 0 and carries the note, and
    // later ones stop at the test above.
    if (s_ration && --*s_ration == 0) text += " (no more of these are logged)";
    if (state.printing) {
        const std::string line = Str("[", Marks[static_cast<int>(level)], "] ", text, "\n");
        std::fwrite(line.data(), 1, line.size(), level == LogLevel::Info ? stdout : stderr);
    }
    if (s_telling) return;

    std::vector<std::shared_ptr<Subscription>> listeners;
    {
        std::lock_guard guard(state.lock);
        // The copied pointers keep a subscription alive if it is removed meanwhile; its ended flag
        // then prevents the call.
        listeners = state.subscriptions;
    }
    if (listeners.empty()) return;
    const LogLine line{level, std::move(text)};
    s_telling = true;
    for (const auto& subscription : listeners) {
        std::lock_guard guard(subscription->calling);
        try {
            if (!subscription->ended) subscription->listener(line);
            // After a success, the next failure is reported again; in a row of failures only the
            // first is.
            subscription->failing = false;
        } catch (const std::exception& failure) { // on a full disk each line would say so
            if (!std::exchange(subscription->failing, true))
                std::fprintf(stderr, "the log misses lines: %s\n", failure.what());
        }
    }
    s_telling = false;
}

// Rations nest: the inner one replaces the outer, whose count stands still until the inner one
// ends. They must end in reverse order, on the thread that made them.
Log::Ration::Ration(int* lines) : m_before(std::exchange(s_ration, lines)) {}
Log::Ration::~Ration() { s_ration = m_before; }

int Log::Subscribe(Listener listener) {
    std::lock_guard guard(Shared().lock);
    const int id = ++Shared().lastId;
    Shared().subscriptions.push_back(std::make_shared<Subscription>(id, std::move(listener)));
    return id;
}

void Log::Unsubscribe(int id) {
    // Declared outside the block so that the list lock is free before the wait below. A listener
    // still running may itself call Subscribe, which needs that lock.
    std::shared_ptr<Subscription> subscription;
    {
        std::lock_guard guard(Shared().lock);
        const auto found = std::ranges::find(Shared().subscriptions, id, &Subscription::id);
        if (found == Shared().subscriptions.end()) return;
        subscription = std::move(*found);
        Shared().subscriptions.erase(found);
    }
    std::lock_guard guard(subscription->calling); // another thread may be telling it something right now
    subscription->ended = true;
}

void Log::SetEnabled(bool enabled) { Shared().enabled = enabled; }
bool Log::IsEnabled() { return Shared().enabled; }
void Log::SetPrinting(bool printing) { Shared().printing = printing; }
