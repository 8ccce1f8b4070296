#pragma once
#include "engine/ui/UIRect.h"
#include <deque>

class Button;
class Image;
class RawImage;
class Text;

/// An object of a template, and the controls in it that code uses, which are found by their names at any depth.
///
///     struct UIShop_item_nilc : UIBaseNilc { Ref<Text> name_txt; Ref<Button> buy_btn; };
///     DESCRIBE(UIShop_item_nilc, name_txt, buy_btn)
///
/// A member that is such a struct itself finds its controls inside the object of its name.
struct UIBaseScenode {
    UIBaseScenode() = default;
    UIBaseScenode(const UIBaseScenode&) = delete; // its listeners know where it is
    UIBaseScenode& operator=(const UIBaseScenode&) = delete;
    virtual ~UIBaseScenode() = default;
    /// The controls are there.
    virtual void OnInit() {}

    Scenode& GObj() const { return com->Node(); }
    // What the object itself is, or none.
    Ref<Button> asButton() const;
    Ref<Image> asImage() const;
    Ref<RawImage> asRawImage() const;
    Ref<Text> asText() const;

    Ref<UIRect> com;
};

/// What lies behind a screen, and the screen itself.
struct UIBaseBG : UIBaseScenode {};
struct UIBaseRoot : UIBaseScenode {};
/// A part that many screens or rows repeat. `NamePath`, a constant of the derived struct, names its template.
struct UIBaseNilc : UIBaseScenode {};

/// Finds controls by name, and remembers which are missing.
class ControlFinder {
public:
    template<std::derived_from<UIBaseScenode> T> void Fill(T& controls, const Ref<Scenode>& object) {
        static_assert(DescribesAll<T>(), "a control is missing from DESCRIBE");
        if (object) controls.com = UIRect::Of(*object);
        if constexpr (Described<T>)
            EachField(controls, [&](std::string_view name, auto& control) { Find(object, name, control); });
    }
    /// "buy_btn, a Button; price_txt": empty when nothing is missing.
    const std::string& Missing() const { return m_missing; }

private:
    template<class T> void Find(const Ref<Scenode>& object, std::string_view name, T& control) {
        const Ref<Scenode> found = object ? object->FindDeep(name) : nullptr;
        if (!found) return Miss(name);
        if constexpr (std::derived_from<T, UIBaseScenode>)
            Fill(control, found);
        else if constexpr (std::is_same_v<T, Ref<Scenode>>)
            control = found;
        else if (!(control = found->Get<std::remove_reference_t<decltype(*control)>>()))
            Miss(name, TypeName<std::remove_reference_t<decltype(*control)>>());
    }
    void Miss(std::string_view name, std::string_view kind = {});

    /// Whether the fields together fill the struct that lists them.
    template<class T> static constexpr bool DescribesAll() {
        size_t whole = sizeof(UIBaseScenode), listed = whole;
        if constexpr (Described<T>)
            EachMember<T>([&]<class Class, class Member>(std::string_view, Member Class::*) {
                whole = std::max(whole, sizeof(Class));
                listed += sizeof(Member);
            });
        else
            whole = sizeof(T);
        return whole == listed;
    }

    std::string m_missing;
};

namespace UIBaseScenodeExpand {
void CheckNothingMissing(const ControlFinder& finder, const Ref<Scenode>& object);
template<class T> void TellInit(T& controls) {
    if constexpr (Described<T>)
        EachField(controls, [](std::string_view, auto& control) {
            if constexpr (requires { control.OnInit(); }) TellInit(control);
        });
    controls.OnInit();
}

/// Binds the controls to an object. Throws and names all that it lacks.
template<class T> void Init(T& controls, const Ref<Scenode>& object) {
    ControlFinder finder;
    finder.Fill(controls, object);
    CheckNothingMissing(finder, object);
    TellInit(controls);
}

/// The same struct bound to every child of a container. They stay where they are when the list is moved.
template<class T> std::deque<T> GetChildC(const Scenode& container) {
    std::deque<T> all;
    for (const auto& child : container.Children()) Init(all.emplace_back(), Ref(*child));
    return all;
}
}
