#include "client/events/GlobalEvent.h"
#include "engine/object/Guard.h"
#include "engine/object/LiveList.h"
#include <map>

namespace {
/// Handlers that each get an event on their own, none of them twice. One that is added meanwhile gets it too.
class HandleList {
public:
    void Add(EventHandle handle, std::string_view key) {
        m_entries.RemoveIf([](const Entry& entry) { return !entry.handle.IsLive(); });
        if (m_entries.Find([&](const Entry& entry) { return entry.handle == handle; }))
            return Log::Warning("already existing EventType: ", key, " handle: EventHandle");
        m_entries.Add({std::move(handle)});
    }
    void Remove(const EventHandle& handle) {
        m_entries.RemoveIf([&](const Entry& entry) { return entry.handle == handle; });
    }
    void Clear() { m_entries.Clear(); }

    void Call(std::string_view event, const EventArgs& args) {
        m_entries.Each([&](const Entry& entry) { Guard(event, [&] { entry.handle(args); }); }, JoinIn);
    }
    void CallOnce(std::string_view event, const EventArgs& args) {
        const auto call = [&](Entry& entry) {
            if (std::exchange(entry.called, true)) return; // a handler has sent the same event again
            Guard(event, [&] { entry.handle(args); });
        };
        m_entries.Each(call, JoinIn);
        m_entries.RemoveIf([](const Entry& entry) { return entry.called; });
    }

private:
    struct Entry {
        EventHandle handle;
        bool called = false;
    };
    static constexpr auto JoinIn = LiveList<Entry>::Newcomers::JoinIn;
    LiveList<Entry> m_entries;
};

// Entries are never deleted, because their event may be running when its key is removed.
struct EnumEvent {
    Signal<const EventArgs&> persistent;
    HandleList once;
};
struct TextEvent {
    HandleList persistent, once;
};
struct State {
    std::map<EventKey, EnumEvent> byEnum;
    std::map<std::string, TextEvent, std::less<>> byText;
};

template<class Map, class Key> auto* Find(Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}
void Clear(auto& event) {
    event.persistent.Clear();
    event.once.Clear();
}
}

void GlobalEvent::AddEvent(const EventKey& type, EventHandle handle, bool isUseOnce) {
    EnumEvent& event = Service<State>().byEnum[type];
    if (isUseOnce)
        event.once.Add(std::move(handle), type.name.empty() ? Str(type.value) : type.name);
    else
        event.persistent.Add(std::move(handle));
}

void GlobalEvent::RemoveEvent(const EventKey& type, const EventHandle& handle) {
    if (EnumEvent* event = Find(Service<State>().byEnum, type)) {
        event->once.Remove(handle);
        event->persistent.Remove(handle);
    }
}

void GlobalEvent::RemoveEvent(const EventKey& type) {
    if (EnumEvent* event = Find(Service<State>().byEnum, type)) Clear(*event);
}

void GlobalEvent::DispatchEvent(const EventKey& type, const EventArgs& args) {
    EnumEvent* event = Find(Service<State>().byEnum, type);
    if (!event) return;
    const std::string_view name = type.name.empty() ? "global event" : type.name;
    event->persistent(args);
    event->once.CallOnce(name, args);
}

void GlobalEvent::AddEvent(std::string_view eventKey, EventHandle handle, bool isUseOnce) {
    TextEvent& event = Service<State>().byText[std::string(eventKey)];
    (isUseOnce ? event.once : event.persistent).Add(std::move(handle), eventKey);
}

void GlobalEvent::RemoveEvent(std::string_view eventKey, const EventHandle& handle) {
    if (TextEvent* event = Find(Service<State>().byText, eventKey)) {
        event->once.Remove(handle);
        event->persistent.Remove(handle);
    }
}

void GlobalEvent::RemoveEvent(std::string_view eventKey) {
    if (TextEvent* event = Find(Service<State>().byText, eventKey)) Clear(*event);
}

void GlobalEvent::DispatchEvent(std::string_view eventKey, const EventArgs& args) {
    TextEvent* event = Find(Service<State>().byText, eventKey);
    if (!event) return;
    event->persistent.Call(eventKey, args);
    event->once.CallOnce(eventKey, args);
}

void GlobalEvent::RemoveAllEvent() {
    for (auto& [key, event] : Service<State>().byEnum) Clear(event);
    for (auto& [key, event] : Service<State>().byText) Clear(event);
}
