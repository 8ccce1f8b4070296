#pragma once
#include <array>
#include <optional>
#include <string_view>
#include <utility>

// Field lists: written once beside a type, they serve templates, records, messages, tables and copies alike.
//
//     struct Reward { int id; std::string name; };
//     DESCRIBE(Reward, id, name)
//
// `DESCRIBE_MORE(Derived, Base, …)` puts the base's fields first. Inside a component, `SETTINGS(Class, m_size, …)`
// lists private members too, and templates write their names without the "m_".

constexpr std::string_view SettingName(std::string_view member) {
    return member.starts_with("m_") ? member.substr(2) : member;
}

#define DESCRIBE_PARENS ()
#define DESCRIBE_EXPAND(...) DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(DESCRIBE_EXPAND3(__VA_ARGS__))))
#define DESCRIBE_EXPAND3(...) DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(DESCRIBE_EXPAND2(__VA_ARGS__))))
#define DESCRIBE_EXPAND2(...) DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(DESCRIBE_EXPAND1(__VA_ARGS__))))
#define DESCRIBE_EXPAND1(...) __VA_ARGS__
#define DESCRIBE_EACH(macro, type, ...) __VA_OPT__(DESCRIBE_EXPAND(DESCRIBE_STEP(macro, type, __VA_ARGS__)))
#define DESCRIBE_STEP(macro, type, first, ...) \
    macro(type, first) __VA_OPT__(DESCRIBE_AGAIN DESCRIBE_PARENS(macro, type, __VA_ARGS__))
#define DESCRIBE_AGAIN() DESCRIBE_STEP

#define DESCRIBE_FIELD(type, member) visit(std::string_view(#member), &type::member);
#define DESCRIBE_SETTING(type, member) visit(SettingName(#member), &type::member);
#define DESCRIBE_BASE(Base) DescribeFields(static_cast<const Base*>(nullptr), visit);
// A template, so that files that only include the type compile hardly slower for its list. The result is always null;
// its type says whose list this is.
#define DESCRIBE_FIELDS(Type, friendly, ...) \
    template<class Visit> friendly constexpr const Type* DescribeFields(const Type*, [[maybe_unused]] Visit&& visit) { \
        __VA_ARGS__ \
        return nullptr; \
    }

#define DESCRIBE(Type, ...) DESCRIBE_FIELDS(Type, , DESCRIBE_EACH(DESCRIBE_FIELD, Type, __VA_ARGS__))
#define DESCRIBE_MORE(Type, Base, ...) \
    DESCRIBE_FIELDS(Type, , DESCRIBE_BASE(Base) DESCRIBE_EACH(DESCRIBE_FIELD, Type, __VA_ARGS__))
#define SETTINGS(Type, ...) DESCRIBE_FIELDS(Type, friend, DESCRIBE_EACH(DESCRIBE_SETTING, Type, __VA_ARGS__))
#define SETTINGS_MORE(Type, Base, ...) \
    DESCRIBE_FIELDS(Type, friend, DESCRIBE_BASE(Base) DESCRIBE_EACH(DESCRIBE_SETTING, Type, __VA_ARGS__))

/// Calls `visit(name, &Class::member)` for every field, in the order of the list.
template<class T, class Visit> constexpr void EachMember(Visit&& visit) {
    DescribeFields(static_cast<const T*>(nullptr), visit);
}

template<class T>
concept Described = requires {
    DescribeFields(static_cast<const T*>(nullptr), 0);
};

/// The class itself, or the base class that its list comes from.
template<Described T>
using FieldsOwner = std::remove_cvref_t<decltype(*DescribeFields(static_cast<const T*>(nullptr), 0))>;

/// Calls `visit(name, member)` for every field of an object.
template<class T, class Visit> constexpr void EachField(T& object, Visit&& visit) {
    EachMember<std::remove_const_t<T>>([&](std::string_view name, auto member) { visit(name, object.*member); });
}

// Enumerations with names: `DESCRIBE_ENUM(Mode, Developing, QA, Release)`.

#define DESCRIBE_ENUMERATOR(type, name) std::pair<std::string_view, type>{#name, type::name},
#define DESCRIBE_ENUM(Type, ...) \
    [[maybe_unused]] constexpr auto DescribeEnum(Type) { \
        return std::to_array<std::pair<std::string_view, Type>>( \
            {DESCRIBE_EACH(DESCRIBE_ENUMERATOR, Type, __VA_ARGS__)}); \
    }

template<class E>
concept DescribedEnum = std::is_enum_v<E> && requires {
    DescribeEnum(E{});
};

/// The member's name; empty for a value without one.
template<DescribedEnum E> constexpr std::string_view EnumName(E value) {
    for (const auto& [name, member] : DescribeEnum(E{}))
        if (member == value) return name;
    return {};
}
template<DescribedEnum E> constexpr std::optional<E> EnumByName(std::string_view wanted) {
    for (const auto& [name, member] : DescribeEnum(E{}))
        if (name == wanted) return member;
    return std::nullopt;
}
