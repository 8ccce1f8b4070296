#include "engine/object/Scenode.h"
#include "engine/object/Engine.h"
#include "engine/object/HookLists.h"
#include "engine/object/Service.h"
#include <deque>

namespace {
uint64_t s_reorders = 0; // how often something has left a list or changed its place there

/// Visits a tree whose hooks may change it, and repeats that until no list has changed meanwhile. Otherwise some
/// objects might be left out.
template<class Visit> void UntilSettled(Visit visit) {
    uint64_t before;
    do {
        before = s_reorders;
        visit();
    } while (before != s_reorders);
}
}

Scenode::~Scenode() = default;

Scenode& Scenode::Top() {
    static Scenode* top = [] {
        auto* node = new Scenode("");
        node->m_active = true;
        return node;
    }();
    return *top;
}

Scenode& Scenode::Create(std::string name, Ref<Scenode> parent) {
    Scenode& above = parent ? *parent : Top();
    return above.Insert(std::unique_ptr<Scenode>(new Scenode(std::move(name))));
}

std::span<const std::unique_ptr<Scenode>> Scenode::Roots() { return Top().m_children; }

void Scenode::SetLayer(int layer, bool withChildren) {
    if (layer < 0 || layer > 31) throw std::runtime_error(Str("there is no layer ", layer));
    m_layer = static_cast<int8_t>(layer);
    Touch();
    if (withChildren)
        for (const auto& child : m_children) child->SetLayer(layer, true);
}

// The tree

Scenode& Scenode::Insert(std::unique_ptr<Scenode> child) {
    Scenode& node = *child;
    node.m_parent = this;
    node.m_index = ChildCount();
    node.m_building |= m_building;
    m_children.push_back(std::move(child));
    if (m_blocks) m_blocks->resize(m_children.size() / BlockSize + 1);
    if (node.m_placement) node.m_placement->OnParentChange();
    node.TouchPlace();
    TellOfChildren();
    node.SpreadActive();
    if (m_building) return node;
    // A tree that was built piece by piece stands now, or a part of it that leaves before the rest does.
    UntilSettled([&, isNew = node.m_building] {
        if (isNew) node.CreateComponents();
        node.UpdateAwake();
    });
    return node;
}

std::unique_ptr<Scenode> Scenode::TakeChild(int index) {
    std::unique_ptr<Scenode> child = std::move(m_children[index]);
    m_children.erase(m_children.begin() + index);
    ++s_reorders;
    Renumber(index);
    child->m_parent = nullptr;
    return child;
}

void Scenode::Renumber(size_t from) {
    for (size_t i = from; i < m_children.size(); ++i) m_children[i]->m_index = static_cast<int>(i);
    if (m_blocks)
        for (size_t i = from / BlockSize; i < m_blocks->size(); ++i) (*m_blocks)[i].isStale = true;
    Touch();
    TellOfChildren();
}

Ref<Scenode> Scenode::Parent() const { return m_parent == &Top() ? nullptr : m_parent; }

bool Scenode::IsBelow(const Scenode& other) const {
    for (const Scenode* node = m_parent; node; node = node->m_parent)
        if (node == &other) return true;
    return false;
}

void Scenode::SetParent(Ref<Scenode> parent, bool keepPlace) {
    Scenode& above = parent ? *parent : Top();
    if (&above == m_parent || IsEnding()) return;
    if (&above == this || above.IsBelow(*this)) throw std::runtime_error(Str(m_name, " can't stand below itself"));

    const Vec3 position = Position(), scale = WorldScale();
    const Quat rotation = Rotation();
    above.Insert(m_parent->TakeChild(m_index));
    if (!keepPlace) return;
    SetPosition(position);
    SetRotation(rotation);
    const Vec3 outer = above.WorldScale();
    const auto share = [](float whole, float outer, float now) { return outer == 0 ? now : whole / outer; };
    SetLocalScale(
        {share(scale.x, outer.x, m_scale.x), share(scale.y, outer.y, m_scale.y), share(scale.z, outer.z, m_scale.z)});
}

Scenode& Scenode::Child(int index) const {
    if (index < 0 || index >= ChildCount())
        throw std::runtime_error(Str(m_name, " has no child ", index, ", only ", ChildCount()));
    return *m_children[index];
}

void Scenode::SetSiblingIndex(int index) {
    if (!m_parent) return;
    auto& siblings = m_parent->m_children;
    index = std::clamp(index, 0, m_parent->ChildCount() - 1);
    if (index == m_index) return;
    const auto from = siblings.begin() + m_index, to = siblings.begin() + index;
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    ++s_reorders;
    m_parent->Renumber(std::min(index, m_index));
}

void Scenode::SetAsLastSibling() {
    if (m_parent) SetSiblingIndex(m_parent->ChildCount() - 1);
}

Ref<Scenode> Scenode::Find(std::string_view path) const {
    const Scenode* node = this;
    while (!path.empty()) {
        const size_t slash = path.find('/');
        const std::string_view name = path.substr(0, slash);
        path.remove_prefix(slash == path.npos ? path.size() : slash + 1);
        const auto child =
            std::ranges::find(node->m_children, name, [](const auto& c) { return std::string_view(c->m_name); });
        if (child == node->m_children.end()) return nullptr;
        node = child->get();
    }
    return const_cast<Scenode*>(node);
}

Scenode& Scenode::Get(std::string_view path) const {
    if (const Ref<Scenode> node = Find(path)) return *node;
    throw std::runtime_error(Str("there is no \"", path, "\" below ", m_name));
}

Ref<Scenode> Scenode::FindDeep(std::string_view name) const {
    std::deque<const Scenode*> waiting{this};
    for (; !waiting.empty(); waiting.pop_front())
        for (const auto& child : waiting.front()->m_children) {
            if (child->m_name == name) return *child;
            waiting.push_back(child.get());
        }
    return nullptr;
}

Ref<Scenode> Scenode::FindActive(std::string_view nameOrPath) {
    const size_t slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    std::deque<const Scenode*> waiting{&Top()};
    for (; !waiting.empty(); waiting.pop_front())
        for (const auto& child : waiting.front()->m_children) {
            if (!child->m_active) continue;
            if (child->m_name == first) {
                const Ref<Scenode> found =
                    slash == nameOrPath.npos ? *child : child->Find(nameOrPath.substr(slash + 1));
                if (found && found->IsActive()) return found;
            }
            waiting.push_back(child.get());
        }
    return nullptr;
}

// Being active

void Scenode::SetActive(bool active) {
    if (m_activeSelf == active) return;
    m_activeSelf = active;
    TouchPlace();
    if (m_building) return SpreadActive(); // the rest comes when the tree stands
    if (!m_parent) return;
    m_parent->TellOfChildren();
    SpreadActive();
    UntilSettled([this] { UpdateAwake(); });
}

void Scenode::SpreadActive() {
    const bool active = m_activeSelf && m_parent && m_parent->m_active && !IsEnding();
    if (active == m_active) return;
    m_active = active;
    for (const auto& child : m_children) child->SpreadActive();
}

namespace {
/// Visits a list that the visits may change. When an entry leaves meanwhile, none of the others is left out, but some
/// are visited twice.
template<class T, class Visit> void EachInChangingList(const std::vector<std::unique_ptr<T>>& list, Visit visit) {
    for (size_t i = 0; i < list.size();) {
        const T* visited = list[i].get();
        visit(*list[i]);
        if (i < list.size() && list[i].get() == visited) {
            ++i;
        } else { // places have moved: go on behind the visited entry, or begin anew when that has left
            i = std::min(i, list.size());
            while (i > 0 && list[i - 1].get() != visited) --i;
        }
    }
}
}

void Scenode::UpdateAwake() {
    EachInChangingList(m_components, [](Component& component) { component.UpdateAwake(); });
    EachInChangingList(m_children, [](Scenode& child) { child.UpdateAwake(); });
}

void Scenode::CreateComponents() {
    m_building = false;
    EachInChangingList(m_components, [](Component& component) {
        if (!std::exchange(component.m_created, true)) CallHook(component, &Component::OnCreate, "OnCreate");
    });
    EachInChangingList(m_children, [](Scenode& child) { child.CreateComponents(); });
}

// Components

Component& Scenode::AddComponent(const ComponentClass& kind) {
    if (!kind.make) throw std::runtime_error(Str(kind.name, " can't be made without arguments"));
    Component& component = *m_components.emplace_back(kind.make());
    component.m_node = this;
    component.m_class = &kind;
    if (kind.places) m_placement = static_cast<Placement*>(&component);
    if (m_building) return component;
    component.m_created = true;
    CallHook(component, &Component::OnCreate, "OnCreate");
    component.UpdateAwake();
    Touch();
    return component;
}

void Scenode::RemoveComponent(Component& component) {
    const auto found = std::ranges::find(m_components, &component, [](const auto& c) { return c.get(); });
    if (found == m_components.end()) return;
    if (m_placement == &component) m_placement = nullptr;
    std::unique_ptr<Component> owned = std::move(*found);
    m_components.erase(found);
    ++s_reorders;
    component.MarkEnding();
    ++RefState::s_onDestroyCalls;
    component.UpdateAwake();
    --RefState::s_onDestroyCalls;
    Engine::DestroyLater(std::move(owned));
    Touch();
}

// Copies and the end

std::unique_ptr<Scenode> Scenode::Copy(Copies& copies) const {
    std::unique_ptr<Scenode> copy(new Scenode(m_name));
    copy->m_building = true;
    copy->m_tag = m_tag;
    copy->m_layer = m_layer;
    copy->m_activeSelf = m_activeSelf;
    copy->m_position = m_position;
    copy->m_rotation = m_rotation;
    copy->m_scale = m_scale;
    copies.Add(this, copy.get());
    copy->m_components.reserve(m_components.size());
    for (const auto& original : m_components) {
        const ComponentClass& kind = *original->m_class;
        Component& component = copy->AddComponent(kind);
        component.m_enabled = original->m_enabled;
        if (kind.copy) kind.copy(*original, component);
        copies.Add(original.get(), &component);
    }
    copy->m_children.reserve(m_children.size());
    for (const auto& child : m_children) copy->Insert(child->Copy(copies));
    return copy;
}

Scenode& Scenode::Clone(Ref<Scenode> parent) const {
    Copies copies;
    std::unique_ptr<Scenode> copy = Copy(copies);
    copy->EachBelow([&](Scenode& node) {
        for (const auto& component : node.m_components) {
            if (component->m_class->redirect) component->m_class->redirect(*component, copies);
            CallHook(*component, &Component::OnSettings, "OnSettings");
        }
    });
    return Adopt(std::move(copy), parent);
}

std::unique_ptr<Scenode> Scenode::Build(std::string name) {
    std::unique_ptr<Scenode> node(new Scenode(std::move(name)));
    node->m_building = true;
    return node;
}

Scenode& Scenode::Adopt(std::unique_ptr<Scenode> tree, Ref<Scenode> parent) {
    return (parent ? *parent : Top()).Insert(std::move(tree));
}

void Scenode::MarkAllEnding() {
    MarkEnding();
    for (const auto& component : m_components) component->MarkEnding();
    for (const auto& child : m_children) child->MarkAllEnding();
}

void Scenode::Destroy() {
    if (IsEnding() || !m_parent) return;
    std::unique_ptr<Scenode> owned = m_parent->TakeChild(m_index);
    MarkAllEnding();
    ++RefState::s_onDestroyCalls;
    SpreadActive();
    UntilSettled([this] { UpdateAwake(); });
    --RefState::s_onDestroyCalls;
    Engine::DestroyLater(std::move(owned));
}

void Scenode::RunOnDestroy() {
    for (size_t i = 0; i < m_components.size(); ++i) HookLists::RunOnDestroy(*m_components[i]);
    for (size_t i = 0; i < m_children.size(); ++i) m_children[i]->RunOnDestroy();
}

namespace {
/// The objects that `DestroyAfter` has given a time, whether active or not.
struct Expiring {
    struct Entry {
        Ref<Scenode> node;
        double end;
    };
    std::vector<Entry> entries;
};

const bool s_joined = [] {
    Engine::Input.Add([] {
        std::vector<Ref<Scenode>> due; // their `OnDestroy` may add others to the list
        std::erase_if(Service<Expiring>().entries, [&](const Expiring::Entry& entry) {
            if (entry.node && entry.end > Clock::Time()) return false;
            due.push_back(entry.node);
            return true;
        });
        for (const Ref<Scenode>& node : due)
            if (node) node->Destroy();
    });
    return true;
}();
}

void Scenode::DestroyAfter(float seconds) {
    if (seconds <= 0)
        Destroy();
    else
        Service<Expiring>().entries.push_back({*this, Clock::Time() + seconds});
}

// Placement

Vec3 Scenode::LocalPosition() const { return m_placement ? m_placement->LocalPosition() : m_position; }

void Scenode::SetLocalPosition(Vec3 position) {
    if (m_placement) m_placement->SetLocalPosition(position);
    if (m_position == position) return;
    m_position = position;
    TouchPlace();
}

void Scenode::SetLocalRotation(Quat rotation) {
    if (m_rotation == rotation) return;
    m_rotation = rotation;
    TouchPlace();
}

void Scenode::SetLocalScale(Vec3 scale) {
    if (m_scale == scale) return;
    m_scale = scale;
    TouchPlace();
}

Affine Scenode::ToWorld() const {
    Affine place = ToParent();
    for (const Scenode* above = m_parent; above && above->m_parent; above = above->m_parent)
        place = above->ToParent() * place;
    return place;
}

Vec3 Scenode::ToLocal(Vec3 world) const {
    Vec3 point = (m_parent ? m_parent->ToLocal(world) : world) - LocalPosition();
    if (m_rotation != Quat()) point = m_rotation.Inverse() * point;
    const auto shrink = [](float value, float scale) { return scale == 0 ? 0 : value / scale; };
    return {shrink(point.x, m_scale.x), shrink(point.y, m_scale.y), shrink(point.z, m_scale.z)};
}

void Scenode::SetPosition(Vec3 world) { SetLocalPosition(m_parent ? m_parent->ToLocal(world) : world); }

Quat Scenode::Rotation() const {
    Quat rotation = m_rotation.Normalized();
    for (const Scenode* above = m_parent; above; above = above->m_parent)
        if (above->m_rotation != Quat()) rotation = above->m_rotation.Normalized() * rotation;
    return rotation;
}

void Scenode::SetRotation(Quat world) {
    const Quat above = m_parent ? m_parent->Rotation() : Quat();
    // Kept as written wherever that means the same.
    SetLocalRotation(above == Quat() ? world : above.Inverse() * world.Normalized());
}

Vec3 Scenode::WorldScale() const {
    Vec3 scale = m_scale;
    for (const Scenode* above = m_parent; above; above = above->m_parent) scale = scale * above->m_scale;
    return scale;
}

void Scenode::LookAt(Vec3 point, Vec3 up) { SetRotation(Quat::LookRotation(point - Position(), up)); }

// What drawing asks

void Scenode::Touch() {
    m_extentStale = true;
    TouchPlace();
}

void Scenode::TouchPlace() {
    if (!m_parent || m_parent->m_active) { // nobody sees what moves in a closed window
        ++s_changes;
        s_scenery += s_isScenery;
    }
    for (const Scenode* node = this; node->m_parent; node = node->m_parent) {
        const Scenode& above = *node->m_parent;
        Block* block = above.m_blocks ? &(*above.m_blocks)[node->m_index / BlockSize] : nullptr;
        const bool known = above.m_extentStale && (!block || block->isStale);
        above.m_extentStale = true;
        if (block) block->isStale = true;
        if (known) break;
    }
}

const Box& Scenode::Extent() const {
    if (!m_extentStale) return m_extent;
    m_extentStale = false;
    m_extent = {};
    bool clips = false;
    for (const auto& component : m_components) {
        if (!component->IsEnabled()) continue;
        m_extent.Add(component->Bounds());
        clips |= component->ClipsChildren();
    }

    Block inside;
    const size_t count = m_children.size();
    if (count <= BlockSize) {
        m_blocks.reset();
        inside = Measure(0, count);
    } else {
        if (!m_blocks) m_blocks = std::make_unique<std::vector<Block>>();
        m_blocks->resize(count / BlockSize + 1);
        for (size_t i = 0; i < m_blocks->size(); ++i) {
            Block& block = (*m_blocks)[i];
            if (block.isStale) block = Measure(i * BlockSize, std::min(count, (i + 1) * BlockSize));
            inside.box.Add(block.box);
            inside.layers |= block.layers;
        }
    }
    m_layersBelow = inside.layers | 1u << m_layer;
    if (!clips) m_extent.Add(inside.box);
    return m_extent;
}

Scenode::Block Scenode::Measure(size_t fromChild, size_t toChild) const {
    Block block{.isStale = false};
    for (size_t i = fromChild; i < toChild; ++i) {
        const Scenode& child = *m_children[i];
        if (!child.m_activeSelf) continue;
        child.m_extentInParent = child.ToParent() * child.Extent();
        block.box.Add(child.m_extentInParent);
        block.layers |= child.m_layersBelow;
    }
    return block;
}
