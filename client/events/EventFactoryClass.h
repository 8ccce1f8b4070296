#pragma once
#include "client/events/EventCode.h"
#include "client/events/EventTable.h"

/// The client's event bus: code that has changed something tells all others at once, by the code of an event. Whoever
/// knows a code only as a number uses it directly; a listener or broadcast whose arguments don't fit the code then
/// throws.
class EventCenter {
public:
    template<class... Args> static SignalToken AddListener(uint16_t code, EventListener<Args...> listener) {
        return Table().AddListener<Args...>(code, std::move(listener));
    }
    template<class... Args> static void RemoveListener(uint16_t code, const EventListener<Args...>& listener) {
        Table().RemoveListener<Args...>(code, listener);
    }
    template<class... Args> static void Broadcast(uint16_t code, EventArg<Args>... args) {
        Table().Broadcast<Args...>(code, args...);
        News()();
    }
    /// Follows each event, and each message of the server that a feature takes in: what is shown may be out of date.
    static Signal<>& News();

private:
    static EventTable& Table();
};

/// The same bus for code that knows the codes by name: each brings its argument types, so nothing can go wrong.
///
///     EventFactoryClass::AddListener(OP_CARD_PROMPT, {*this, &CardView::Show});
///     EventFactoryClass::Broadcast(OP_CARD_PROMPT, text);
class EventFactoryClass {
public:
    template<class... Args> static SignalToken AddListener(EventCode<Args...> code, EventListener<Args...> listener) {
        return EventCenter::AddListener<Args...>(code.number, std::move(listener));
    }
    template<class... Args>
    static void RemoveListener(EventCode<Args...> code, const EventListener<Args...>& listener) {
        EventCenter::RemoveListener<Args...>(code.number, listener);
    }
    template<class... Args> static void Broadcast(EventCode<Args...> code, EventArg<Args>... args) {
        EventCenter::Broadcast<Args...>(code.number, args...);
    }
};
