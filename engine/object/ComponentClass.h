#pragma once
#include "engine/object/Ref.h"
#include "engine/object/TypeName.h"
#include "engine/object/Value.h"
#include <span>

class Component;
class Scenode;

/// Where the handles inside a copied tree lead: from each original to its copy.
class Copies {
public:
    void Add(const Tracked* original, Tracked* copy) { m_pairs.emplace_back(original, copy); }
    Tracked* Of(const Tracked* original) const {
        for (const auto& [from, to] : m_pairs)
            if (from == original) return to;
        return nullptr;
    }

    /// Turns a handle that still means part of the original towards the copy; others stay.
    template<class T> void Redirect(Ref<T>& ref) const {
        if (const T* original = ref.Get())
            if (Tracked* copy = Of(original)) ref = Ref<T>(static_cast<T*>(copy));
    }
    template<class T> void Redirect(std::vector<T>& list) const {
        if constexpr (HoldsRefs<T>())
            for (T& item : list) Redirect(item);
    }
    template<class T> void Redirect(T& value) const {
        if constexpr (Described<T>) EachField(value, [&](std::string_view, auto& member) { Redirect(member); });
    }

    /// Whether a type can hold handles at all.
    template<class T> static constexpr bool HoldsRefs() {
        if constexpr (Described<T>)
            return true;
        else if constexpr (requires(T & t) { t.push_back(t.front()); })
            return HoldsRefs<typename T::value_type>();
        else
            return requires(T & t) { t.Get(); };
    }

private:
    std::vector<std::pair<const Tracked*, Tracked*>> m_pairs;
};

/// Handles inside a template name their object by its path from the template's root, or by its name alone. They are
/// filled once the tree stands.
class PathRefs {
public:
    using Fill = std::function<void(Scenode& root)>;
    /// Collects what is read while it lives.
    PathRefs();
    ~PathRefs();
    static void Add(const Value& path, Fill fill);
    void FillIn(Scenode& root);

    static Scenode& Resolve(Scenode& root, const Value& path);
    template<class T> static T& ResolveComponent(Scenode& root, const Value& path) {
        void* found = FindComponent(Resolve(root, path), [](Component& c) -> void* { return dynamic_cast<T*>(&c); });
        if (!found) path.Fail("an object with a " + TypeName<T>());
        return *static_cast<T*>(found);
    }

private:
    static void* FindComponent(Scenode& node, void* (*match)(Component&));
    PathRefs* m_outer;
    std::vector<Fill> m_fills;
};

template<class T> void ReadValue(const Value& from, Ref<T>& to) {
    PathRefs::Add(from, [&to, path = from](Scenode& root) {
        if constexpr (std::is_same_v<T, Scenode>)
            to = Ref<T>(PathRefs::Resolve(root, path));
        else
            to = Ref<T>(PathRefs::ResolveComponent<T>(root, path));
    });
}

/// What the engine knows of a class of components: its name in templates, the hooks it overrides, and how its described
/// settings are read and copied.
struct ComponentClass {
    enum Hook : unsigned { FixedFrame, Frame, LateFrame, Gui, EndOfFrame, ListedHooks, Start = ListedHooks };

    std::string name;
    const std::type_info* type;
    unsigned hooks = 0;
    bool places = false; // it is a `Placement`
    std::unique_ptr<Component> (*make)() = nullptr;
    /// Reads one setting; false when there is none of that name.
    bool (*read)(Component& component, std::string_view setting, const Value& value) = nullptr;
    void (*copy)(const Component& from, Component& to) = nullptr;
    void (*redirect)(Component& component, const Copies& copies) = nullptr;
    std::vector<std::string_view> settings;

    bool Has(Hook hook) const { return hooks >> hook & 1; }

    template<class T> static const ComponentClass& Of() {
        static const ComponentClass instance = Describe<T>();
        return instance;
    }
    /// By the name that templates use; null when there is none.
    static const ComponentClass* Find(std::string_view name);
    static bool Register(std::string_view name, const ComponentClass& (*describe)());

private:
    template<class T> static ComponentClass Describe();
};

/// Lets templates add the component by its class name. Stands in the class's source file.
#define COMPONENT(Type) \
    [[maybe_unused]] static const bool s_registered##Type = ComponentClass::Register(#Type, &ComponentClass::Of<Type>);
