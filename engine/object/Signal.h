#pragma once
#include "engine/object/Ref.h"
#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

/// Names a handler that has no name of its own, so that it can be removed.
using SignalToken = uint64_t;

/// An ordered list of handlers. A call runs those that stood in it when it began; a handler whose owner has ended is
/// skipped at once. What a handler throws ends the call and reaches the caller.
template<class... Args> class Signal {
public:
    /// The same handler may stand twice; `Remove` takes out the one added last.
    template<class T, class Owner> void Add(T& object, void (Owner::*method)(Args...)) {
        Push({Identity(&object, method), 0, LifeOf(object),
              [&object, method](Args... args) { (object.*method)(args...); }});
    }
    void Add(void (*function)(Args...)) { Push({Identity(nullptr, function), 0, {}, function}); }

    /// Any other callable is known by the token alone.
    template<class F> SignalToken Add(F handler) {
        Push({{}, ++m_lastToken, {}, std::move(handler)});
        return m_lastToken;
    }
    /// A callable that ends with its owner.
    template<class F> SignalToken AddFor(Ref<const Tracked> owner, F handler) {
        Push({{}, ++m_lastToken, std::move(owner), std::move(handler)});
        return m_lastToken;
    }

    template<class T, class Owner> bool Remove(T& object, void (Owner::*method)(Args...)) {
        return RemoveLast([key = Identity(&object, method)](const Slot& slot) { return slot.key == key; });
    }
    bool Remove(void (*function)(Args...)) {
        return RemoveLast([key = Identity(nullptr, function)](const Slot& slot) { return slot.key == key; });
    }
    bool Remove(SignalToken token) {
        return RemoveLast([token](const Slot& slot) { return slot.token == token && token != 0; });
    }
    void Clear() { m_slots.reset(); }

    /// Handlers whose owners have not ended.
    size_t Size() const { return m_slots ? static_cast<size_t>(std::ranges::count_if(*m_slots, &Slot::IsLive)) : 0; }
    bool Empty() const { return Size() == 0; }

    void operator()(Args... args) const {
        if (!m_slots) return;
        const std::shared_ptr<Slots> slots = m_slots;
        for (const Slot& slot : *slots)
            if (slot.IsLive()) slot.call(args...);
    }

private:
    struct Key {
        const void* object = nullptr;
        std::array<std::byte, 2 * sizeof(void*)> function{};
        bool operator==(const Key&) const = default;
    };
    struct Slot {
        Key key;
        SignalToken token;
        std::optional<Ref<const Tracked>> owner;
        std::function<void(Args...)> call;
        bool IsLive() const { return !owner || *owner; }
    };
    using Slots = std::vector<Slot>;

    template<class Function> static Key Identity(const void* object, Function function) {
        static_assert(sizeof function <= sizeof(Key::function));
        Key key{object};
        std::memcpy(key.function.data(), &function, sizeof function);
        return key;
    }
    template<class T> static std::optional<Ref<const Tracked>> LifeOf(T& object) {
        if constexpr (std::is_base_of_v<Tracked, T>)
            return Ref<const Tracked>(&object);
        else
            return std::nullopt;
    }

    /// The list itself, never one that a call is walking.
    Slots& Own() {
        if (!m_slots)
            m_slots = std::make_shared<Slots>();
        else if (m_slots.use_count() > 1)
            m_slots = std::make_shared<Slots>(*m_slots);
        return *m_slots;
    }
    void Push(Slot slot) {
        Slots& slots = Own();
        if (slots.size() == slots.capacity()) std::erase_if(slots, [](const Slot& old) { return !old.IsLive(); });
        slots.push_back(std::move(slot));
    }
    template<class Test> bool RemoveLast(Test test) {
        if (!m_slots) return false;
        const auto found = std::find_if(m_slots->rbegin(), m_slots->rend(), test);
        if (found == m_slots->rend()) return false;
        const auto index = m_slots->rend() - found - 1;
        Slots& slots = Own();
        slots.erase(slots.begin() + index);
        return true;
    }

    std::shared_ptr<Slots> m_slots;
    SignalToken m_lastToken = 0;
};
