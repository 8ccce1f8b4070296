#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

class Tracked;

/// What an object and every `Ref` to it share. It outlives the object and knows whether that still exists.
struct RefState {
    enum Phase : uint8_t { Alive, Ending, Gone };
    uint32_t holders = 0;
    Phase phase = Alive;

    /// How many `OnDestroy` calls are running: in them an object may still use itself and what ends with it.
    static inline int s_onDestroyCalls = 0;
    bool Usable() const { return phase == Alive || (phase == Ending && s_onDestroyCalls > 0); }
};

/// Base of everything that others may point to without owning it. Main thread only.
class Tracked {
public:
    virtual ~Tracked() { End(RefState::Gone); }
    bool IsEnding() const { return m_ending; }

protected:
    Tracked() = default;
    Tracked(const Tracked&) {} // a copy is another object, to which no `Ref` points yet
    Tracked& operator=(const Tracked&) { return *this; }

    /// From now on every `Ref` to this tests as none.
    void MarkEnding() {
        m_ending = true;
        if (m_refState) m_refState->phase = RefState::Ending;
    }

private:
    template<class> friend class Ref;
    template<class> friend class LiveList;

    RefState& SharedState() const {
        if (!m_refState) {
            m_refState = new RefState;
            m_refState->holders = 1;
            if (m_ending) m_refState->phase = RefState::Ending;
        }
        return *m_refState;
    }
    void End(RefState::Phase phase) {
        if (!m_refState) return;
        m_refState->phase = phase;
        if (--m_refState->holders == 0) delete m_refState;
        m_refState = nullptr;
    }

    mutable RefState* m_refState = nullptr;
    bool m_ending = false;
};

/// Thrown when a `Ref` is used whose object is gone, or that never had one.
struct DeadReference : std::runtime_error {
    explicit DeadReference(const char* type);
};

/// A handle to an object that somebody else owns. It tests as none once the object has been destroyed, and using it
/// then throws.
template<class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_object(object) {
        if (object) Hold(&object->SharedState());
    }
    Ref(T& object) : Ref(&object) {}
    Ref(const Ref& other) : m_object(other.m_object) { Hold(other.m_refState); }
    Ref(Ref&& other) noexcept
        : m_object(std::exchange(other.m_object, nullptr)), m_refState(std::exchange(other.m_refState, nullptr)) {}
    template<class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : m_object(other.m_object) {
        Hold(other.m_refState);
    }
    ~Ref() { Drop(); }
    Ref& operator=(Ref other) noexcept {
        std::swap(m_object, other.m_object);
        std::swap(m_refState, other.m_refState);
        return *this;
    }

    explicit operator bool() const { return m_refState && m_refState->phase == RefState::Alive; }
    /// The object, or null when it is gone. Not to be kept.
    T* Get() const { return m_refState && m_refState->Usable() ? m_object : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!m_refState || !m_refState->Usable()) throw DeadReference(typeid(T).name());
        return *m_object;
    }
    template<class U> Ref<U> As() const { return Ref<U>(dynamic_cast<U*>(Get())); }

    /// Two handles are equal when they mean the same living object, or both mean none.
    template<class U> bool operator==(const Ref<U>& other) const {
        return static_cast<bool>(*this) == static_cast<bool>(other) && (!*this || m_refState == other.m_refState);
    }
    bool operator==(std::nullptr_t) const { return !*this; }
    size_t Hash() const { return std::hash<const void*>{}(m_refState); }

private:
    template<class> friend class Ref;

    void Hold(RefState* state) {
        m_refState = state;
        if (state) ++state->holders;
    }
    void Drop() {
        if (m_refState && --m_refState->holders == 0) delete m_refState;
    }

    T* m_object = nullptr;
    RefState* m_refState = nullptr;
};

template<class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return ref.Hash(); }
};
