#pragma once
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>
#include <utility>

class Tracked;

/// What a `Ref` holds on to: it outlives its object and knows how far that one has come.
struct Lifeline {
    enum Phase : uint8_t { Alive, Ending, Gone };
    uint32_t holders = 0;
    Phase phase = Alive;

    /// How many calls of last hooks are under way: in them an object may still use itself and what ends with it.
    static inline int s_lastHooks = 0;
    bool Usable() const { return phase == Alive || (phase == Ending && s_lastHooks > 0); }
};

/// Base of everything that others may point to without owning it. Main thread only.
class Tracked {
public:
    virtual ~Tracked() { End(Lifeline::Gone); }
    bool IsEnding() const { return m_ending; }

protected:
    Tracked() = default;
    Tracked(const Tracked&) {} // a copy is somebody else
    Tracked& operator=(const Tracked&) { return *this; }

    /// From now on every `Ref` to this tests as none.
    void MarkEnding() {
        m_ending = true;
        if (m_line) m_line->phase = Lifeline::Ending;
    }

private:
    template<class> friend class Ref;
    template<class> friend class LiveList;

    Lifeline& Line() const {
        if (!m_line) {
            m_line = new Lifeline;
            m_line->holders = 1;
            if (m_ending) m_line->phase = Lifeline::Ending;
        }
        return *m_line;
    }
    void End(Lifeline::Phase phase) {
        if (!m_line) return;
        m_line->phase = phase;
        if (--m_line->holders == 0) delete m_line;
        m_line = nullptr;
    }

    mutable Lifeline* m_line = nullptr;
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
        if (object) Hold(&object->Line());
    }
    Ref(T& object) : Ref(&object) {}
    Ref(const Ref& other) : m_object(other.m_object) { Hold(other.m_line); }
    Ref(Ref&& other) noexcept
        : m_object(std::exchange(other.m_object, nullptr)), m_line(std::exchange(other.m_line, nullptr)) {}
    template<class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : m_object(other.m_object) { Hold(other.m_line); }
    ~Ref() { Drop(); }
    Ref& operator=(Ref other) noexcept {
        std::swap(m_object, other.m_object);
        std::swap(m_line, other.m_line);
        return *this;
    }

    explicit operator bool() const { return m_line && m_line->phase == Lifeline::Alive; }
    /// The object, or null when it is gone. Not to be kept.
    T* Get() const { return m_line && m_line->Usable() ? m_object : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!m_line || !m_line->Usable()) throw DeadReference(typeid(T).name());
        return *m_object;
    }
    template<class U> Ref<U> As() const { return Ref<U>(dynamic_cast<U*>(Get())); }

    /// Two handles are equal when they mean the same living object, or both mean none.
    template<class U> bool operator==(const Ref<U>& other) const {
        return static_cast<bool>(*this) == static_cast<bool>(other) && (!*this || m_line == other.m_line);
    }
    bool operator==(std::nullptr_t) const { return !*this; }
    size_t Hash() const { return std::hash<const void*>{}(m_line); }

private:
    template<class> friend class Ref;

    void Hold(Lifeline* line) {
        m_line = line;
        if (line) ++line->holders;
    }
    void Drop() {
        if (m_line && --m_line->holders == 0) delete m_line;
    }

    T* m_object = nullptr;
    Lifeline* m_line = nullptr;
};

template<class T> struct std::hash<Ref<T>> {
    size_t operator()(const Ref<T>& ref) const { return ref.Hash(); }
};
