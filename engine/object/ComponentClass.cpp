#include "engine/object/ComponentClass.h"
#include "engine/object/Log.h"
#include "engine/object/Scenode.h"

namespace {
using Describe = const ComponentClass& (*)();
std::unordered_map<std::string_view, Describe>& Classes() {
    static std::unordered_map<std::string_view, Describe> classes;
    return classes;
}

PathRefs* s_reading = nullptr;
}

const ComponentClass* ComponentClass::Find(std::string_view name) {
    const auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : &found->second();
}

bool ComponentClass::Register(std::string_view name, const ComponentClass& (*describe)()) {
    const bool isNew = Classes().emplace(name, describe).second;
    if (!isNew) Log::Error("two classes of components are named ", name);
    return isNew;
}

PathRefs::PathRefs() : m_outer(std::exchange(s_reading, this)) {}
PathRefs::~PathRefs() { s_reading = m_outer; }

void PathRefs::Add(const Value& path, Fill fill) {
    if (!s_reading) path.Fail("no handle outside a template");
    s_reading->m_fills.push_back(std::move(fill));
}

void PathRefs::FillIn(Scenode& root) {
    for (const Fill& fill : std::exchange(m_fills, {})) fill(root);
}

Scenode& PathRefs::Resolve(Scenode& root, const Value& path) {
    const std::string* text = path.As<std::string>();
    if (!text) path.Fail("the path of an object");
    if (*text == ".") return root;
    Ref<Scenode> node = root.Find(*text);
    if (!node) node = root.FindDeep(*text);
    if (!node) path.Fail(Str("an object below \"", root.Name(), "\""));
    return *node;
}

void* PathRefs::FindComponent(Scenode& node, void* (*match)(Component&)) {
    for (const auto& component : node.Components())
        if (void* found = match(*component)) return found;
    return nullptr;
}
