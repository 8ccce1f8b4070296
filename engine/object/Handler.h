#pragma once
#include "engine/object/Ref.h"
#include <array>
#include <cstring>
#include <functional>
#include <optional>

/// Names a handler that has no name of its own, so that it can be removed.
using SignalToken = uint64_t;

/// Something that somebody else will call, or nothing at all:
///
///     [this] { Close(); }              // `this` must live until then
///     {this, [this] { Close(); }}      // does nothing once its owner has ended
///     {*this, &Window::Close}          // the same, and known by its name: two of these are equal
///
/// What needs no arguments may leave them out.
template<class... Args> class Handler {
public:
    Handler() = default;
    Handler(std::nullptr_t) {}
    template<class T, class Method>
    requires std::is_member_function_pointer_v<Method> Handler(T& object, Method method)
        : m_name(NameOf(&object, method)) {
        if constexpr (std::is_base_of_v<Tracked, T>) m_owner = Ref<const Tracked>(&object);
        if constexpr (std::is_invocable_v<Method, T&, Args...>)
            m_call = [&object, method](Args... args) { (object.*method)(args...); };
        else
            m_call = [&object, method](const Args&...) { (object.*method)(); };
    }
    template<class F>
    requires std::is_invocable_v<F&, Args...> || std::is_invocable_v<F&> Handler(F callable) {
        if constexpr (std::is_pointer_v<F>)
            m_name = NameOf(nullptr, callable);
        else
            m_token = ++s_lastToken;
        if constexpr (std::is_invocable_v<F&, Args...>)
            m_call = std::move(callable);
        else if (std::function<void()> plain = std::move(callable))
            m_call = [plain = std::move(plain)](const Args&...) { plain(); };
    }
    template<class F> Handler(Ref<const Tracked> owner, F callable) : Handler(std::move(callable)) {
        m_owner = std::move(owner);
    }

    explicit operator bool() const { return static_cast<bool>(m_call); }
    bool IsLive() const { return !m_owner || *m_owner; }
    void operator()(Args... args) const {
        if (m_call && IsLive()) m_call(args...);
    }
    /// A callable without a name equals only its own copies.
    bool operator==(const Handler& other) const { return m_name == other.m_name && m_token == other.m_token; }
    /// 0 for one that has a name.
    SignalToken Token() const { return m_token; }

private:
    struct Name {
        const void* object = nullptr;
        std::array<std::byte, 2 * sizeof(void*)> function{};
        bool operator==(const Name&) const = default;
    };
    template<class Function> static Name NameOf(const void* object, Function function) {
        static_assert(sizeof function <= sizeof(Name::function));
        Name name{object};
        std::memcpy(name.function.data(), &function, sizeof function);
        return name;
    }

    Name m_name;
    SignalToken m_token = 0;
    std::optional<Ref<const Tracked>> m_owner;
    std::function<void(Args...)> m_call;

    static inline SignalToken s_lastToken = 0;
};
