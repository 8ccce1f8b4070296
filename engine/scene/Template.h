#pragma once
#include "engine/assets/Asset.h"
#include "engine/object/Scenode.h"

/// A tree of scene objects as a text describes it, loaded once and copied as often as wanted.
///
///     root:
///       title_txt: { use: panel_title, text: "#20252" }   # starts as the piece "panel_title"
///       close_btn: { at: [330, 200], with: { Blinker: { seconds: 2 } } }
///
/// The keys below an object are settings when the engine or the game has given them a meaning (`TemplateWords`); every
/// other key is a child. `children:` lists children whose names would be taken for settings or stand twice. `style:`
/// says by the endings of names how children begin: `style: { _txt: { font: 34 } }`.
class Template : public Asset {
public:
    /// `source` names the text in errors, which say file, line and what was expected.
    static std::shared_ptr<Template> Parse(std::string_view yaml, std::string_view source);
    explicit Template(std::unique_ptr<Scenode> tree);
    ~Template() override;

    /// A copy under the parent. It carries the template's name.
    Scenode& Create(Ref<Scenode> parent = {}) const;
    /// The tree that copies are made from. Its components have never been woken.
    const Scenode& Tree() const { return *m_tree; }
    size_t MemorySize() const override;

private:
    std::unique_ptr<Scenode> m_tree;
};

/// What the keys of templates mean.
class TemplateWords {
public:
    using Apply = std::function<void(Scenode& node, const Value& value)>;
    /// A setting of any object. Settings run in the order in which they were added, whatever the text's order.
    static bool AddSetting(std::string name, Apply apply);
    /// A kind of object: made for `kind: NAME`, and for names that end so ("_btn") when nothing else is said.
    static bool AddKind(std::string name, std::vector<std::string> endings, std::function<void(Scenode& node)> make);
    /// Gives an object the component of that class, unless it has one, and reads settings into it.
    static Component& ReadComponent(Scenode& node, std::string_view name, const Value& settings);
    /// What an object becomes when neither its text nor its name says its kind.
    static bool SetPlainKind(std::function<void(Scenode& node)> make);
};
