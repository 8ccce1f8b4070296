/*
 * Reads YAML into a tree of objects once, then clones that tree for each use. `Parse` gives the
 * top object its kind and calls `Fill`, which takes each object in a fixed order: the piece it
 * starts from, its style, its children, its settings. Children lead back into `Fill`, down the
 * whole tree. Kinds and settings are looked up in lists that `TemplateWords` extends, so they have
 * to be added before a text that uses them is parsed.
 */
#include "engine/scene/Template.h"
#include "engine/assets/AssetService.h"
#include "engine/assets/NameTable.h"

namespace {
const bool s_known = [] {
    Assets::AddKind<Template>(
        {".yaml"}, [](const std::string& yaml, const std::string& path) { return Template::Parse(yaml, path); });
    return true;
}();

struct Kind {
    std::string name;
    std::vector<std::string> endings;
    std::function<void(Scenode&)> make;
};
struct Setting {
    std::string name;
    TemplateWords::Apply apply;
};

// Made at the first call, so that `AddKind` also works from initialisers that run before those
// here. `Settings` does the same.
std::vector<Kind>& Kinds() {
    static std::vector<Kind> kinds;
    return kinds;
}

std::function<void(Scenode&)> s_plainKind;

void AddComponents(Scenode& node, const Value& value) {
    for (const auto& [name, settings] : value.Members()) {
        if (!ComponentClass::Find(name)) value.Fail(Str("the class of a component, not \"", name, "\""));
        TemplateWords::ReadComponent(node, name, settings);
    }
}

/// What every object has; the other parts of the engine add theirs.
std::vector<Setting>& Settings() {
    // `Fill` applies settings in the order of this list, not of the text. "with" stands first so
    // that components exist before the rest; settings added later come last.
    static std::vector<Setting> settings{
        {"with", AddComponents},
        {"active", [](Scenode& node, const Value& v) { node.SetActive(ReadAs<bool>(v)); }},
        {"layer", [](Scenode& node, const Value& v) { node.SetLayer(ReadAs<int>(v)); }},
        {"tag", [](Scenode& node, const Value& v) { node.SetTag(ReadAs<std::string>(v)); }},
        {"position", [](Scenode& node, const Value& v) { node.SetLocalPosition(ReadAs<Vec3>(v)); }},
        {"turn",
         [](Scenode& node, const Value& v) {
             // A single number turns around z: 90 means 0, 0, 90.
             Vec3 degrees;
             if (v.IsList())
                 Read(v, degrees);
             else
                 Read(v, degrees.z);
             node.SetLocalEuler(degrees);
         }},
        {"scale",
         [](Scenode& node, const Value& v) {
             // A single number scales x and y only: 2 means 2, 2, 1.
             Vec3 scale{1, 1, 1};
             if (v.IsList())
                 Read(v, scale);
             else
                 Read(v, scale.x), scale.y = scale.x;
             node.SetLocalScale(scale);
         }},
    };
    return settings;
}

// Keys that aren't words name children. A newly added setting therefore takes its name away from
// children written as keys; such a child has to go into the "children" list.
bool IsWord(std::string_view name) {
    return name == "use" || name == "kind" || name == "children" || name == "style" ||
           std::ranges::any_of(Settings(), [&](const Setting& s) { return s.name == name; });
}

/// Pieces that templates start from: every file "*.pieces.yaml" holds several by name, any template file is one too.
class Pieces {
public:
    static const Value& Get(const Value& name) {
        const std::string* text = name.As<std::string>();
        if (!text) name.Fail("the name of a piece");
        // `Fill` keeps a reference to a piece while nested pieces are added here. That holds
        // because this kind of map doesn't move its elements when it grows.
        std::unordered_map<std::string, Value>& pieces = AssetService<Pieces>().m_pieces;
        if (const auto found = pieces.find(*text); found != pieces.end()) return found->second;
        // Only for names that no pieces file holds. The first fitting file is kept, so it is read
        // once.
        for (const std::string& path : Assets::Source().Paths())
            if (const AssetPath parts(path); parts.extension == ".yaml" && parts.name == *text)
                return pieces.emplace(*text, ParseYaml(*Assets::Source().Read(path), path)).first->second;
        name.Fail("the name of a piece");
    }

private:
    static std::unordered_map<std::string, Value> ReadAll() {
        std::unordered_map<std::string, Value> pieces;
        for (const std::string& path : Assets::Source().Paths()) {
            if (!path.ends_with(".pieces.yaml")) continue;
            const Value file = ParseYaml(*Assets::Source().Read(path), path);
            // The same name twice is an error, or the order of the files would decide which piece
            // is meant.
            for (const auto& [piece, value] : file.Members())
                if (!pieces.emplace(piece, value).second)
                    value.Fail(Str("another name: \"", piece, "\" stands elsewhere too"));
        }
        return pieces;
    }

    std::unordered_map<std::string, Value> m_pieces = ReadAll();
};

/// How the children of an object begin, by the endings of their names. Kept while a text is read.
using Styles = std::unordered_map<const Scenode*, std::vector<Value>>;
Styles s_styles;

/// Keeps the styles of one text apart: while it is read, another template may be loaded.
struct OwnStyles {
    // Also runs when reading throws, so no pointers to the objects of a failed text stay behind.
    ~OwnStyles() { s_styles = std::move(outer); }
    Styles outer = std::exchange(s_styles, {});
};

/// Whether a name ends so, not counting a number behind it: "shop_btn", "shop_btn_7" and "shop_btn2" all end in "_btn".
bool EndsIn(std::string_view name, std::string_view ending) {
    while (!name.empty() && name.back() >= '0' && name.back() <= '9') name.remove_suffix(1);
    // "shop_btn_7" has become "shop_btn_" here and fits "_btn" only without its last underscore.
    return name.ends_with(ending) || (name.ends_with('_') && name.substr(0, name.size() - 1).ends_with(ending));
}

void Fill(Scenode& node, const Value& value, int depth = 0);

void MakeKind(Scenode& node, const Value& value) {
    const Value* wanted = value.Find("kind");
    const std::string* name = wanted ? wanted->As<std::string>() : nullptr;
    // A written kind is compared by name; otherwise the first kind added with a fitting ending
    // wins, so the order of `AddKind` matters.
    for (const Kind& kind : Kinds())
        if (name ? kind.name == *name
                 : std::ranges::any_of(kind.endings, [&](const auto& ending) { return EndsIn(node.Name(), ending); }))
            return kind.make(node);
    // "object" asks for a bare object, without even the plain kind.
    if (name && *name == "object") return;
    if (wanted) wanted->Fail("one of object, " + Joined(Kinds(), ", ", &Kind::name));
    if (s_plainKind) s_plainKind(node);
}

/// Gives a new child its kind and what its parent's style says. A piece brings all of that itself.
void Begin(Scenode& child, const Value& value, int depth) {
    if (value.Find("use")) return;
    MakeKind(child, value);
    const auto styles = s_styles.find(&*child.Parent());
    if (styles == s_styles.end()) return;
    // Goes over a copy, because `Fill` can add to `s_styles` meanwhile. Styles apply in the order
    // they were added: that of a piece first, then the object's own, which can override it.
    for (const Value& style : std::vector(styles->second))
        for (const auto& [ending, settings] : style.Members())
            if (EndsIn(child.Name(), ending)) {
                PathRefs refs; // filled at once, because the child's own settings may replace them
                Fill(child, settings, depth);
                refs.FillIn(child);
            }
}

void FillChild(Scenode& parent, const std::string& name, const Value& value, int depth) {
    // A child that a piece has already made is found and changed instead of doubled. It then keeps
    // its kind and gets no style again.
    Ref<Scenode> child = parent.Find(name);
    const bool isNew = !child;
    if (isNew) child = Scenode::Create(name, parent);
    if (isNew) Begin(*child, value, depth);
    // A name with nothing behind it still makes a child, with its kind and style.
    if (!value.IsNone()) Fill(*child, value, depth);
}

/// Adds the file and the line to what a setting throws.
void Apply(const Setting& setting, Scenode& node, const Value& content) {
    try {
        setting.apply(node, content);
    } catch (const ValueError&) {
        // Names its place already, so it isn't wrapped a second time.
        throw;
    } catch (const std::exception& failure) {
        throw ValueError(Str(content.Where(), failure.what()));
    }
}

void Fill(Scenode& node, const Value& value, int depth) {
    // Counts pieces within pieces, not levels of the tree: only "use" adds one, and children
    // inherit the count. That also catches a piece whose child uses that same piece.
    if (depth > 100) value.Fail("pieces that don't use themselves");
    if (const Value* piece = value.Find("use")) {
        const Value& base = Pieces::Get(*piece);
        // If one piece uses another, the innermost decides the kind. A "kind" written next to
        // "use" isn't looked at, and an object that has components already keeps what it is.
        if (node.Components().empty() && !base.Find("use")) MakeKind(node, base);
        PathRefs refs;
        Fill(node, base, depth + 1);
        refs.FillIn(node);
    }
    // Has to come before the children, since `Begin` looks the style up as each is made. Children
    // from the piece above exist already and miss it.
    if (const Value* style = value.Find("style")) s_styles[&node].push_back(*style);
    for (const auto& [name, child] : value.Members())
        if (!IsWord(name)) FillChild(node, name, child, depth);
    if (const Value* children = value.Find("children"))
        for (const Value& child : children->Items()) {
            // A copy without "name", which `Fill` would otherwise take for a child called "name".
            // Source and line go along so that errors still point to the text.
            Value rest;
            rest.source = child.source;
            rest.line = child.line;
            for (const auto& [key, content] : child.Members())
                if (key != "name") rest.Set(key, content);
            // Always makes a new child, so unlike with keys, several in the list may share a name.
            Scenode& made = Scenode::Create(ReadAs<std::string>(child["name"]), node);
            Begin(made, rest, depth);
            if (!rest.IsNone()) Fill(made, rest, depth);
        }
    // Last, so that the object's own settings override those of its piece and style, and find its
    // children in place.
    for (const Setting& setting : Settings())
        if (const Value* content = value.Find(setting.name)) Apply(setting, node, *content);
}
}

// Asks `m_tree` for the name, because `tree` is already empty here.
Template::Template(std::unique_ptr<Scenode> tree) : m_tree(std::move(tree)) { SetName(m_tree->Name()); }
Template::~Template() = default;

std::shared_ptr<Template> Template::Parse(std::string_view yaml, std::string_view source) {
    const Value value = ParseYaml(yaml, source);
    // "ui/shop.pieces.yaml" gives "shop". Without a dot the length is cut to what is left of the
    // text.
    const size_t slash = source.rfind('/') + 1; // 0 when there is none
    std::unique_ptr<Scenode> tree = Scenode::Build(std::string(source.substr(slash, source.find('.', slash) - slash)));
    // Before `Fill`, so that settings under "with" change the components of the kind instead of
    // adding them.
    if (!value.Find("use")) MakeKind(*tree, value);
    PathRefs refs;
    const OwnStyles styles;
    Fill(*tree, value);
    refs.FillIn(*tree);
    // Only after everything is filled in, so that components see their final settings and not
    // those of a piece that were replaced.
    tree->EachBelow([](Scenode& node) {
        for (const auto& component : node.Components()) component->OnSettings();
    });
    return std::make_shared<Template>(std::move(tree));
}

Scenode& Template::Create(Ref<Scenode> parent) const {
    Scenode& copy = m_tree->Clone(parent);
    // The copy is named after the template, whatever its tree is called.
    copy.SetName(Name());
    return copy;
}

size_t Template::MemorySize() const {
    size_t size = 0;
    // An estimate with a flat 200 bytes for each component: an object with three counts `sizeof
    // node` + 600.
    m_tree->EachBelow([&](Scenode& node) { size += sizeof node + 200 * node.Components().size(); });
    return size;
}

Component& TemplateWords::ReadComponent(Scenode& node, std::string_view name, const Value& settings) {
    const ComponentClass* kind = ComponentClass::Find(name);
    if (!kind) throw std::runtime_error(Str("there is no component \"", name, "\""));
    Component* component = nullptr;
    // Takes up a component of exactly this class if there is one. So a kind, a piece and the
    // object's own text can each set a part of the same component, and a second of that class
    // can't be added this way.
    for (const auto& present : node.Components())
        if (&present->Class() == kind) component = present.get();
    if (!component) component = &node.AddComponent(*kind);
    if (settings.IsNone()) return *component;
    // A class without `read` refuses every setting, just as an unknown name is refused.
    for (const auto& [setting, content] : settings.Members())
        if (!kind->read || !kind->read(*component, setting, content))
            content.Fail(Str("a setting of ", name, " (", Joined(kind->settings, ", "), "), not \"", setting, "\""));
    return *component;
}

// The result is always true, so that a call can initialise a constant and run at program start.
bool TemplateWords::AddSetting(std::string name, Apply apply) {
    Settings().push_back({std::move(name), std::move(apply)});
    return true;
}

bool TemplateWords::AddKind(std::string name, std::vector<std::string> endings, std::function<void(Scenode&)> make) {
    Kinds().push_back({std::move(name), std::move(endings), std::move(make)});
    return true;
}

bool TemplateWords::SetPlainKind(std::function<void(Scenode&)> make) {
    s_plainKind = std::move(make);
    return true;
}
