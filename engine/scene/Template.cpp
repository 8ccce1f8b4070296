#include "engine/scene/Template.h"
#include "engine/assets/Assets.h"

namespace {
struct Kind {
    std::string name, ending;
    std::function<void(Scenode&)> make;
};
struct Setting {
    std::string name;
    TemplateWords::Apply apply;
};

std::vector<Kind>& Kinds() {
    static std::vector<Kind> kinds;
    return kinds;
}

std::function<void(Scenode&)> s_plainKind;

void AddComponents(Scenode& node, const Value& value) {
    for (const auto& [name, settings] : value.Members()) {
        const ComponentClass* kind = ComponentClass::Find(name);
        if (!kind) value.Fail(Str("the class of a component, not \"", name, "\""));
        Component* component = nullptr;
        for (const auto& present : node.Components())
            if (&present->Class() == kind) component = present.get();
        if (!component) component = &node.AddComponent(*kind);
        if (settings.IsNone()) continue;
        for (const auto& [setting, content] : settings.Members())
            if (!kind->read || !kind->read(*component, setting, content)) {
                std::string known;
                for (const std::string_view one : kind->settings)
                    known += (known.empty() ? "" : ", ") + std::string(one);
                content.Fail(Str("a setting of ", name, " (", known, "), not \"", setting, "\""));
            }
    }
}

/// What every object has; the other parts of the engine add theirs.
std::vector<Setting>& Settings() {
    static std::vector<Setting> settings{
        {"with", AddComponents},
        {"active",
         [](Scenode& node, const Value& v) {
             bool on;
             Read(v, on);
             node.SetActive(on);
         }},
        {"layer",
         [](Scenode& node, const Value& v) {
             int layer;
             Read(v, layer);
             node.SetLayer(layer);
         }},
        {"tag",
         [](Scenode& node, const Value& v) {
             std::string tag;
             Read(v, tag);
             node.SetTag(tag);
         }},
        {"position",
         [](Scenode& node, const Value& v) {
             Vec3 p;
             Read(v, p);
             node.SetLocalPosition(p);
         }},
        {"turn",
         [](Scenode& node, const Value& v) {
             Vec3 degrees;
             if (v.IsList())
                 Read(v, degrees);
             else
                 Read(v, degrees.z);
             node.SetLocalEuler(degrees);
         }},
        {"scale",
         [](Scenode& node, const Value& v) {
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

bool IsWord(std::string_view name) {
    return name == "use" || name == "kind" || name == "children" ||
           std::ranges::any_of(Settings(), [&](const Setting& s) { return s.name == name; });
}

/// Pieces that templates start from: every file "*.pieces.yaml" holds several by name, any template file is one too.
class Pieces {
public:
    static const Value& Get(const Value& name) {
        const std::string* text = name.As<std::string>();
        if (!text) name.Fail("the name of a piece");
        static int generation = -1;
        static std::unordered_map<std::string, Value> pieces;
        if (std::exchange(generation, Assets::Generation()) != Assets::Generation()) {
            pieces.clear();
            for (const std::string& path : Assets::Source().Paths())
                if (path.ends_with(".pieces.yaml"))
                    for (auto& [piece, value] : ParseYaml(*Assets::Source().Read(path), path).Members())
                        if (!pieces.emplace(piece, value).second)
                            value.Fail(Str("another name: \"", piece, "\" stands elsewhere too"));
        }
        const auto found = pieces.find(*text);
        if (found == pieces.end()) name.Fail("the name of a piece");
        return found->second;
    }
};

void Fill(Scenode& node, const Value& value, int depth = 0);

void MakeKind(Scenode& node, const Value& value) {
    const Value* wanted = value.Find("kind");
    const std::string* name = wanted ? wanted->As<std::string>() : nullptr;
    for (const Kind& kind : Kinds())
        if (name ? kind.name == *name : !kind.ending.empty() && node.Name().ends_with(kind.ending))
            return kind.make(node);
    if (name && *name == "object") return;
    if (wanted) {
        std::string known = "object";
        for (const Kind& kind : Kinds()) known += ", " + kind.name;
        wanted->Fail("one of " + known);
    }
    if (s_plainKind) s_plainKind(node);
}

void FillChild(Scenode& parent, const std::string& name, const Value& value, int depth) {
    Ref<Scenode> child = parent.Find(name);
    const bool isNew = !child;
    if (isNew) child = Scenode::Create(name, parent);
    if (isNew && !value.Find("use")) MakeKind(*child, value);
    if (!value.IsNone()) Fill(*child, value, depth);
}

void Fill(Scenode& node, const Value& value, int depth) {
    if (depth > 100) value.Fail("pieces that don't use themselves");
    if (const Value* piece = value.Find("use")) {
        const Value& base = Pieces::Get(*piece);
        if (node.Components().empty() && !base.Find("use")) MakeKind(node, base);
        PathRefs refs;
        Fill(node, base, depth + 1);
        refs.FillIn(node);
    }
    for (const auto& [name, child] : value.Members())
        if (!IsWord(name)) FillChild(node, name, child, depth);
    if (const Value* children = value.Find("children"))
        for (const Value& child : children->Items()) {
            std::string name;
            Read(child["name"], name);
            Value rest;
            rest.source = child.source;
            rest.line = child.line;
            for (const auto& [key, content] : child.Members())
                if (key != "name") rest.Set(key, content);
            Scenode& made = Scenode::Create(name, node);
            if (!rest.Find("use")) MakeKind(made, rest);
            if (!rest.IsNone()) Fill(made, rest, depth);
        }
    for (const Setting& setting : Settings())
        if (const Value* content = value.Find(setting.name)) setting.apply(node, *content);
}
}

Template::Template(std::unique_ptr<Scenode> tree) : m_tree(std::move(tree)) { SetName(m_tree->Name()); }
Template::~Template() = default;

std::shared_ptr<Template> Template::Parse(std::string_view yaml, std::string_view source) {
    const Value value = ParseYaml(yaml, source);
    const size_t slash = source.rfind('/') + 1; // 0 when there is none
    std::unique_ptr<Scenode> tree = Scenode::Build(std::string(source.substr(slash, source.find('.', slash) - slash)));
    if (!value.Find("use")) MakeKind(*tree, value);
    PathRefs refs;
    Fill(*tree, value);
    refs.FillIn(*tree);
    tree->EachBelow([](Scenode& node) {
        for (const auto& component : node.Components()) component->OnSettings();
    });
    return std::make_shared<Template>(std::move(tree));
}

Scenode& Template::Create(Ref<Scenode> parent) const {
    Scenode& copy = m_tree->Clone(parent);
    copy.SetName(Name());
    return copy;
}

size_t Template::MemorySize() const {
    size_t size = 0;
    m_tree->EachBelow([&](Scenode& node) { size += sizeof node + 200 * node.Components().size(); });
    return size;
}

bool TemplateWords::AddSetting(std::string name, Apply apply) {
    Settings().push_back({std::move(name), std::move(apply)});
    return true;
}

bool TemplateWords::AddKind(std::string name, std::string ending, std::function<void(Scenode&)> make) {
    Kinds().push_back({std::move(name), std::move(ending), std::move(make)});
    return true;
}

bool TemplateWords::SetPlainKind(std::function<void(Scenode&)> make) {
    s_plainKind = std::move(make);
    return true;
}
