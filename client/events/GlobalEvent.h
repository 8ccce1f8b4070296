#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Describe.h"
#include "engine/object/Service.h"
#include "engine/object/TypeName.h"
#include <any>
#include <typeindex>
#include <vector>

/// What comes with an event; each event has its own order. Read with `std::any_cast<int>(args.at(0))`.
using EventArgs = std::vector<std::any>;
using EventHandle = Handler<const EventArgs&>;

/// A value of any enumeration: the same number in two of them is two keys.
struct EventKey {
    template<class Enum>
    requires std::is_enum_v<Enum> EventKey(Enum value) : type(typeid(Enum)), value(static_cast<int64_t>(value)) {
        if constexpr (DescribedEnum<Enum>) name = EnumName(value);
    }
    auto operator<=>(const EventKey& other) const = default;

    std::type_index type;
    int64_t value;
    std::string_view name;
};

/// Events of the framework, known by an enum value, a text, or the type of the object that they carry. A handler for
/// use once leaves after the next event.
///
///     GlobalEvent::AddEvent(MemoryEvent::FreeHeapMemory, {*this, &Rows::CleanCache});
///     GlobalEvent::AddTypeEvent<UserLogin2Client>({*this, &Login::OnAnswer});
class GlobalEvent {
public:
    /// A handler may stand twice, except among those for use once.
    static void AddEvent(const EventKey& type, EventHandle handle, bool isUseOnce = false);
    static void RemoveEvent(const EventKey& type, const EventHandle& handle);
    static void RemoveEvent(const EventKey& type);
    static void DispatchEvent(const EventKey& type, const EventArgs& args = {});

    /// No handler stands twice.
    static void AddEvent(std::string_view eventKey, EventHandle handle, bool isUseOnce = false);
    static void RemoveEvent(std::string_view eventKey, const EventHandle& handle);
    static void RemoveEvent(std::string_view eventKey);
    static void DispatchEvent(std::string_view eventKey, const EventArgs& args = {});

    /// As with enum values.
    template<class T> static void AddTypeEvent(Handler<const T&> handle, bool isUseOnce = false) {
        Service<EventDispatcher<T>>().callBacks[isUseOnce].Add(std::move(handle));
    }
    template<class T> static void RemoveTypeEvent(const Handler<const T&>& handle, bool isUseOnce = false) {
        Service<EventDispatcher<T>>().callBacks[isUseOnce].Remove(handle);
    }
    template<class T> static void RemoveTypeEvent(bool isUseOnce = false) {
        Service<EventDispatcher<T>>().callBacks[isUseOnce].Clear();
    }
    /// All handlers but those for use once.
    template<class T> static Signal<const T&>& TypeEvent() { return Service<EventDispatcher<T>>().callBacks[false]; }
    template<class T> static void DispatchTypeEvent(const T& e) {
        auto& [persistent, once] = Service<EventDispatcher<T>>().callBacks;
        persistent(e);
        // Taken out first: one of them may wait for the next event of this type again.
        std::exchange(once, {})(e);
    }

    /// Handlers of typed events stay.
    static void RemoveAllEvent();

private:
    template<class T> struct EventDispatcher {
        std::array<Signal<const T&>, 2> callBacks; // persistent, for use once
    };
};

/// Remembers a handler, so that whoever added it can take it out again.
struct EventHandRegisterInfo {
    EventKey m_EventKey;
    EventHandle m_hande;
    void RemoveListener() const { GlobalEvent::RemoveEvent(m_EventKey, m_hande); }
};
