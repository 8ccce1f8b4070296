#pragma once
#include "engine/object/Str.h"
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <vector>

/// Classes that are made by name, as data and scripts name them. A class enters its registry where it is defined:
///
///     const bool registered = Registry<ApplicationStatus>::Add<DemoStatus>("DemoStatus");
template<class Base> class Registry {
public:
    using Make = std::function<std::unique_ptr<Base>()>;

    template<class Class> static bool Add(std::string name) {
        return Add(std::move(name), [] { return std::make_unique<Class>(); });
    }
    static bool Add(std::string name, Make make) {
        return Classes().insert_or_assign(std::move(name), std::move(make)).second;
    }

    static bool Has(std::string_view name) { return Classes().contains(name); }
    /// Throws for a name that nobody registered.
    static std::unique_ptr<Base> Create(std::string_view name) {
        const auto found = Classes().find(name);
        if (found == Classes().end()) throw std::runtime_error(Str("there is no class named \"", name, "\""));
        return found->second();
    }
    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (const auto& [name, make] : Classes()) names.push_back(name);
        return names;
    }

private:
    static std::map<std::string, Make, std::less<>>& Classes() {
        static std::map<std::string, Make, std::less<>> classes;
        return classes;
    }
};
