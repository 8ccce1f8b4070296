#pragma once
#include "client/app/Singleton.h"
#include <any>

class Graphic;

/// The named values of a material: numbers, colours, lists of them, textures. Pictures and texts that use it follow
/// three of them: "color" (tints what they are), "alpha" (a float, fades them) and "grey" (a float, above 0 takes their
/// colour away).
class MaterialProperties {
public:
    /// From now on the picture or text follows this material. Its own tint is the one that it has now.
    void PutOn(Graphic& graphic);
    /// Makes it what it was before.
    void TakeOff(Graphic& graphic);

    /// `otherwise` when there is none of that name and kind.
    template<class T> T Get(std::string_view name, T otherwise = {}) const {
        const auto found = m_values.find(name);
        const T* value = found == m_values.end() ? nullptr : std::any_cast<T>(&found->second);
        return value ? *value : otherwise;
    }
    template<class T> void Set(std::string_view name, T value) {
        m_values[std::string(name)] = std::move(value);
        Paint();
    }

private:
    struct Wearer {
        Ref<Graphic> graphic;
        Color tint;
        bool grey;
    };
    void Paint();

    std::map<std::string, std::any, std::less<>> m_values;
    std::vector<Wearer> m_wearers;
};

/// Reads and writes a material's values through one pair of calls, for every kind that somebody has registered. The
/// first registration of a kind counts.
class MaterialPlus : public Singleton<MaterialPlus> {
public:
    template<class T> using GetT_ = std::function<T(const MaterialProperties&, std::string_view name)>;
    template<class T> using SetT_ = std::function<void(MaterialProperties&, std::string_view name, T value)>;

    template<class T> void SetGetT(GetT_<T> getter) {
        if (!Of<T>().get) Of<T>().get = std::move(getter);
    }
    template<class T> void SetSetT(SetT_<T> setter) {
        if (!Of<T>().set) Of<T>().set = std::move(setter);
    }

    /// Empty for a kind that nobody registered; setting one does nothing.
    template<class T> T GetT(const MaterialProperties& m, std::string_view name) const {
        return Of<T>().get ? Of<T>().get(m, name) : T();
    }
    template<class T> void SetT(MaterialProperties& m, std::string_view name, T value) const {
        if (Of<T>().set) Of<T>().set(m, name, std::move(value));
    }

private:
    template<class T> struct Access {
        GetT_<T> get;
        SetT_<T> set;
    };
    template<class T> static Access<T>& Of() { return Service<Access<T>>(); }
    template<class T> void Register() {
        SetGetT<T>([](const MaterialProperties& m, std::string_view name) { return m.Get<T>(name); });
        SetSetT<T>([](MaterialProperties& m, std::string_view name, T value) { m.Set(name, std::move(value)); });
    }
    void OnInit() override;
};
