#pragma once

namespace detail {
// A hook that a class does not override still belongs to `Component`; one that can't even be named is private to it.
#define KEEPS_HOOK(hook) \
    template<class T> \
    concept Keeps##hook = requires { \
        requires std::is_same_v<decltype(&T::On##hook), void (Component::*)()>; \
    };
KEEPS_HOOK(FixedFrame)
KEEPS_HOOK(Frame)
KEEPS_HOOK(LateFrame)
KEEPS_HOOK(Gui)
KEEPS_HOOK(EndOfFrame)
KEEPS_HOOK(Start)
#undef KEEPS_HOOK

template<class T>
concept InheritsSettings =
    Described<T> && std::is_base_of_v<Component, FieldsOwner<T>> && !std::is_same_v<T, FieldsOwner<T>>;
}

template<class T> ComponentClass ComponentClass::Describe() {
    ComponentClass c{TypeName<T>(), &typeid(T)};
    c.hooks = unsigned(!detail::KeepsFixedFrame<T>) << FixedFrame | unsigned(!detail::KeepsFrame<T>) << Frame |
              unsigned(!detail::KeepsLateFrame<T>) << LateFrame | unsigned(!detail::KeepsGui<T>) << Gui |
              unsigned(!detail::KeepsEndOfFrame<T>) << EndOfFrame | unsigned(!detail::KeepsStart<T>) << Start;
    c.places = std::is_base_of_v<Placement, T>;
    if constexpr (std::is_default_constructible_v<T>)
        c.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    if constexpr (detail::InheritsSettings<T>) {
        const ComponentClass& owner = Of<FieldsOwner<T>>();
        c.read = owner.read;
        c.copy = owner.copy;
        c.redirect = owner.redirect;
        c.settings = owner.settings;
    } else if constexpr (Described<T>) {
        EachMember<T>([&](std::string_view name, auto) { c.settings.push_back(name); });
        c.read = [](Component& component, std::string_view setting, const Value& value) {
            bool found = false;
            EachField(static_cast<T&>(component), [&](std::string_view name, auto& member) {
                if (name != setting) return;
                Read(value, member);
                found = true;
            });
            return found;
        };
        c.copy = [](const Component& from, Component& to) {
            EachMember<T>([&](std::string_view, auto member) {
                static_cast<T&>(to).*member = static_cast<const T&>(from).*member;
            });
        };
        constexpr bool holdsRefs = [] {
            bool any = false;
            EachMember<T>([&]<class Class, class Member>(std::string_view, Member Class::*) {
                any = any || Copies::HoldsRefs<Member>();
            });
            return any;
        }();
        if constexpr (holdsRefs)
            c.redirect = [](Component& component, const Copies& copies) {
                EachField(static_cast<T&>(component), [&](std::string_view, auto& member) { copies.Redirect(member); });
            };
    }
    return c;
}
