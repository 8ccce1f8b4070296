#pragma once
#include "engine/object/Signal.h"
#include <unordered_map>

/// How an event hands over an argument: numbers as they are, all else by reference.
template<class T> using EventArg = std::conditional_t<std::is_scalar_v<T>, T, const T&>;
/// A listener to an event with these arguments: `{*this, &Bag::Refresh}`, or a lambda; `{this, lambda}` ends with its
/// owner. Arguments that it doesn't need may be left out.
template<class... Args> using EventListener = std::type_identity_t<Handler<EventArg<Args>...>>;

/// All listeners to one code.
struct EventListeners {
    virtual ~EventListeners() = default;
    /// Whether all have been removed. One whose owner has ended may still be removed later.
    virtual bool Empty() const = 0;
    virtual bool IsHeard() const = 0;
};
template<class... Args> struct EventCallBack final : EventListeners {
    Signal<EventArg<Args>...> listeners;
    bool Empty() const override { return listeners.IsUnused(); }
    bool IsHeard() const override { return !listeners.Empty(); }
};

/// Listeners by number. The first one fixes which arguments a code has; listeners and broadcasts with others throw. A
/// broadcast runs the listeners at once.
class EventTable {
public:
    template<class... Args> SignalToken AddListener(int code, EventListener<Args...> listener) {
        std::unique_ptr<EventListeners>& entry = ToAdd(code, typeid(EventCallBack<Args...>));
        if (!entry) entry = std::make_unique<EventCallBack<Args...>>();
        return static_cast<EventCallBack<Args...>&>(*entry).listeners.Add(std::move(listener));
    }
    /// Takes out the one added last. Throws when the code has no listeners at all.
    template<class... Args> void RemoveListener(int code, const EventListener<Args...>& listener) {
        EventListeners& entry = ToRemove(code, typeid(EventCallBack<Args...>));
        static_cast<EventCallBack<Args...>&>(entry).listeners.Remove(listener);
        if (entry.Empty()) m_entries.erase(code);
    }
    template<class... Args> void Broadcast(int code, EventArg<Args>... args) {
        if (const EventListeners* entry = ToCall(code, typeid(EventCallBack<Args...>)))
            static_cast<const EventCallBack<Args...>*>(entry)->listeners(args...);
    }

private:
    std::unique_ptr<EventListeners>& ToAdd(int code, const std::type_info& type);
    EventListeners& ToRemove(int code, const std::type_info& type);
    const EventListeners* ToCall(int code, const std::type_info& type) const;

    std::unordered_map<int, std::unique_ptr<EventListeners>> m_entries;
};
