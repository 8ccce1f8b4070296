#pragma once
#include "engine/object/Guard.h"
#include "engine/object/Handler.h"
#include <algorithm>
#include <memory>
#include <vector>

/// An ordered list of handlers. A call runs those that stood in it when it began; a handler whose owner has ended is
/// skipped at once. One that fails is logged, and costs neither the others nor the caller anything.
template<class... Args> class Signal {
public:
    /// The same handler may stand twice; `Remove` takes out the one added last.
    template<class T, class Method> void Add(T& object, Method method) { Push({object, method}); }
    /// The answer is what a callable without a name is known by.
    template<class F> SignalToken Add(F handler) { return Push(Handler<Args...>(std::move(handler))); }
    /// A callable that ends with its owner.
    template<class F> SignalToken AddFor(Ref<const Tracked> owner, F handler) {
        return Push({std::move(owner), std::move(handler)});
    }

    bool Remove(const Handler<Args...>& handler) {
        return RemoveLast([&](const Handler<Args...>& other) { return other == handler; });
    }
    template<class T, class Method> bool Remove(T& object, Method method) {
        return Remove(Handler<Args...>(object, method));
    }
    bool Remove(SignalToken token) {
        return RemoveLast([token](const Handler<Args...>& other) { return other.Token() == token && token != 0; });
    }
    void Clear() { m_handlers.reset(); }

    /// Handlers whose owners have not ended.
    size_t Size() const {
        return m_handlers ? static_cast<size_t>(std::ranges::count_if(*m_handlers, &Handler<Args...>::IsLive)) : 0;
    }
    bool Empty() const { return Size() == 0; }
    /// Whether it has no handlers at all, not even any whose owner has ended.
    bool IsUnused() const { return !m_handlers || m_handlers->empty(); }

    void operator()(Args... args) const {
        if (!m_handlers) return;
        const std::shared_ptr<Handlers> handlers = m_handlers;
        for (const Handler<Args...>& handler : *handlers) Guard("listener", [&] { handler(args...); });
    }

private:
    using Handlers = std::vector<Handler<Args...>>;

    /// The list itself, never one that a call is walking.
    Handlers& Own() {
        if (!m_handlers)
            m_handlers = std::make_shared<Handlers>();
        else if (m_handlers.use_count() > 1)
            m_handlers = std::make_shared<Handlers>(*m_handlers);
        return *m_handlers;
    }
    SignalToken Push(Handler<Args...> handler) {
        Handlers& handlers = Own();
        if (handlers.size() == handlers.capacity())
            std::erase_if(handlers, [](const Handler<Args...>& old) { return !old.IsLive(); });
        handlers.push_back(std::move(handler));
        return handlers.back().Token();
    }
    template<class Test> bool RemoveLast(Test test) {
        if (!m_handlers) return false;
        const auto found = std::find_if(m_handlers->rbegin(), m_handlers->rend(), test);
        if (found == m_handlers->rend()) return false;
        const auto index = m_handlers->rend() - found - 1;
        Handlers& handlers = Own();
        handlers.erase(handlers.begin() + index);
        return true;
    }

    std::shared_ptr<Handlers> m_handlers;
};
