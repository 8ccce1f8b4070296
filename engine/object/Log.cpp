#include "engine/object/Log.h"
#include <atomic>
#include <cstdio>
#include <memory>
#include <mutex>
#include <vector>

namespace {
struct Subscription {
    int id;
    std::shared_ptr<Log::Listener> listener;
};

struct State {
    std::mutex lock;
    std::vector<Subscription> subscriptions;
    int lastId = 0;
    std::atomic<bool> enabled = true, printing = true;
};

State& Shared() {
    static State* state = new State; // log lines may come while the program ends
    return *state;
}

thread_local bool s_telling = false;
constexpr std::string_view Marks[] = {"error", "assert", "warning", "info", "exception"};
}

void Log::Write(LogLevel level, std::string text) {
    State& state = Shared();
    if (!state.enabled) return;
    if (state.printing) {
        const std::string line = Str("[", Marks[static_cast<int>(level)], "] ", text, "\n");
        std::fwrite(line.data(), 1, line.size(), level == LogLevel::Info ? stdout : stderr);
    }
    if (s_telling) return;

    std::vector<Subscription> listeners;
    {
        std::lock_guard guard(state.lock);
        listeners = state.subscriptions;
    }
    if (listeners.empty()) return;
    const LogLine line{level, std::move(text)};
    s_telling = true;
    for (const Subscription& subscription : listeners) {
        try {
            (*subscription.listener)(line);
        } catch (const std::exception& failure) {
            std::fprintf(stderr, "[exception] log listener: %s\n", failure.what());
        }
    }
    s_telling = false;
}

int Log::Subscribe(Listener listener) {
    std::lock_guard guard(Shared().lock);
    Shared().subscriptions.push_back({++Shared().lastId, std::make_shared<Listener>(std::move(listener))});
    return Shared().lastId;
}

void Log::Unsubscribe(int subscription) {
    std::lock_guard guard(Shared().lock);
    std::erase_if(Shared().subscriptions, [&](const Subscription& s) { return s.id == subscription; });
}

void Log::SetEnabled(bool enabled) { Shared().enabled = enabled; }
bool Log::IsEnabled() { return Shared().enabled; }
void Log::SetPrinting(bool printing) { Shared().printing = printing; }
