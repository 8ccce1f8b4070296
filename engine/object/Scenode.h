#pragma once
#include "engine/object/Component.h"
#include <span>

/// A scene object: a name, a place in the tree and in space, and components that make it something. Its parent owns it.
class Scenode final : public Tracked {
public:
    /// A new object; without a parent it stands at the top of the scene.
    static Scenode& Create(std::string name, Ref<Scenode> parent = {});
    /// The first active object of that name, or at that "path/below/it", anywhere in the scene.
    static Ref<Scenode> FindActive(std::string_view nameOrPath);
    /// The objects at the top of the scene.
    static std::span<const std::unique_ptr<Scenode>> Roots();
    /// The objects at the top that may show inside a part of the world, in order.
    template<class Call> static void EachRootIn(const Box& view, Call&& call) { Top().EachChildIn(view, call); }
    ~Scenode() override;

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    int InstanceId() const { return m_instanceId; }
    /// 0 to 31; cameras choose by it what they draw. On layer 0 an object goes with its parent.
    int Layer() const { return m_layer; }
    void SetLayer(int layer, bool withChildren = false);
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag) { m_tag = std::move(tag); }

    // Its own switch, and what it comes to together with those above it.
    bool IsActiveSelf() const { return m_activeSelf; }
    bool IsActive() const { return m_active; }
    void SetActive(bool active);

    // The tree. Children keep their order; a destroyed child leaves it at once.
    Ref<Scenode> Parent() const;
    /// `keepPlace` keeps the object where it is in the world, otherwise its local placement stays.
    void SetParent(Ref<Scenode> parent, bool keepPlace = true);
    bool IsBelow(const Scenode& other) const;
    int ChildCount() const { return static_cast<int>(m_children.size()); }
    /// Throws for an index outside.
    Scenode& Child(int index) const;
    std::span<const std::unique_ptr<Scenode>> Children() const { return m_children; }
    int SiblingIndex() const { return m_index; }
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling();
    /// By path from here ("panel/close_btn"), active or not; none when there is nothing.
    Ref<Scenode> Find(std::string_view path) const;
    /// The same, but throws.
    Scenode& Get(std::string_view path) const;
    /// By name at any depth, the nearest level first.
    Ref<Scenode> FindDeep(std::string_view name) const;
    /// Calls for this object and all below, parents first.
    template<class Call> void EachBelow(Call&& call) {
        call(*this);
        for (size_t i = 0; i < m_children.size(); ++i) m_children[i]->EachBelow(call);
    }

    template<class T> T& Add() { return static_cast<T&>(AddComponent(ComponentClass::Of<T>())); }
    Component& AddComponent(const ComponentClass& kind);
    /// The first component of that class or derived from it.
    template<class T> Ref<T> Get() const {
        for (const auto& component : m_components)
            if (T* match = dynamic_cast<T*>(component.get()); match && !component->IsEnding()) return match;
        return nullptr;
    }
    template<class T> T& GetOrAdd() {
        if (const Ref<T> component = Get<T>()) return *component;
        return Add<T>();
    }
    /// In tree order, from this object down.
    template<class T> std::vector<Ref<T>> GetInChildren(bool inactiveToo = false) {
        std::vector<Ref<T>> found;
        EachBelow([&](Scenode& node) {
            if (!inactiveToo && !node.IsActive()) return;
            for (const auto& component : node.m_components)
                if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
        });
        return found;
    }
    std::span<const std::unique_ptr<Component>> Components() const { return m_components; }

    /// Every `Ref` to the object, its children and components tests as none from now on; their `OnDestroy` runs and
    /// their memory is freed at the end of the frame.
    void Destroy();
    void DestroyAfter(float seconds);
    /// A deep copy under the parent, with the same local placement. Handles inside the tree lead to the copy.
    Scenode& Clone(Ref<Scenode> parent = {}) const;

    /// A tree that is built piece by piece while its hooks wait: `Adopt` puts it into the scene and runs them.
    static std::unique_ptr<Scenode> Build(std::string name);
    static Scenode& Adopt(std::unique_ptr<Scenode> tree, Ref<Scenode> parent = {});

    // Placement. Local values are relative to the parent.
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    /// Kept exactly as written, used normalised.
    Quat LocalRotation() const { return m_rotation; }
    void SetLocalRotation(Quat rotation);
    Vec3 LocalEuler() const { return m_rotation.ToEuler(); }
    void SetLocalEuler(Vec3 degrees) { SetLocalRotation(Quat::Euler(degrees)); }
    /// A zero makes the object invisible and nothing else.
    Vec3 LocalScale() const { return m_scale; }
    void SetLocalScale(Vec3 scale);
    Vec3 Position() const { return ToWorld().origin; }
    void SetPosition(Vec3 world);
    Quat Rotation() const;
    void SetRotation(Quat world);
    Vec3 Euler() const { return Rotation().ToEuler(); }
    void SetEuler(Vec3 degrees) { SetRotation(Quat::Euler(degrees)); }
    Vec3 WorldScale() const;
    Vec3 Forward() const { return Rotation() * Vec3{0, 0, 1}; }
    void LookAt(Vec3 point, Vec3 up = {0, 1, 0});
    /// From its own space into the parent's, and into the world.
    Affine ToParent() const { return Affine::Place(LocalPosition(), m_rotation, m_scale); }
    Affine ToWorld() const;
    /// A world point in its own space. Along an axis that is scaled to nothing the answer is 0.
    Vec3 ToLocal(Vec3 world) const;
    Placement* PlacedBy() const { return m_placement; }

    // What a drawing pass asks. Boxes are kept until something below changes, and long child lists are kept in blocks,
    // so the cost follows what is in view.
    static constexpr int BlockSize = 64;
    /// The room that the object fills with all below it, in its own space.
    const Box& Extent() const;
    /// The layers of the object and all active ones below, a bit each.
    uint32_t LayersBelow() const { return Extent(), m_layersBelow; }
    /// Calls for the active children whose extent may show inside `view` (in this object's space), in order.
    template<class Call> void EachChildIn(const Box& view, Call&& call) const {
        Extent();
        for (size_t i = 0; i < m_children.size(); ++i) {
            if (m_blocks && i % BlockSize == 0 && !Touching((*m_blocks)[i / BlockSize].box, view)) {
                i += BlockSize - 1;
                continue;
            }
            const Scenode& child = *m_children[i];
            if (child.m_activeSelf && Touching(child.m_extentInParent, view)) call(*m_children[i]);
        }
    }
    static bool Touching(const Box& a, const Box& b) {
        return a.min.x <= b.max.x && b.min.x <= a.max.x && a.min.y <= b.max.y && b.min.y <= a.max.y;
    }
    /// Something that shows has changed here. A frame in which nothing did needs no drawing.
    void Touch();
    /// The object stands elsewhere in its parent, or came or went.
    void TouchPlace();
    static uint64_t ChangeCount() { return s_changes; }
    /// How many of these changes were `Scenery`.
    static uint64_t SceneryCount() { return s_scenery; }
    /// Lets the object's components know of its children.
    void TellOfChildren() const {
        for (const auto& component : m_components) component->OnChildrenChange();
    }

private:
    friend class Component;
    friend class Engine;
    friend class Scenery;
    /// What some children come to.
    struct Block {
        Box box;
        uint32_t layers = 0;
        bool isStale = true;
    };

    explicit Scenode(std::string name) : m_name(std::move(name)), m_instanceId(++s_lastId) {}
    static Scenode& Top();
    Scenode& Insert(std::unique_ptr<Scenode> child);
    std::unique_ptr<Scenode> TakeChild(int index);
    void Renumber(size_t from);
    void SpreadActive();
    void UpdateAwake();
    void CreateComponents();
    std::unique_ptr<Scenode> Copy(Copies& copies) const;
    void RemoveComponent(Component& component);
    void MarkAllEnding();
    void RunOnDestroy();
    Block Measure(size_t fromChild, size_t toChild) const;

    std::string m_name, m_tag;
    Scenode* m_parent = nullptr;
    std::vector<std::unique_ptr<Scenode>> m_children;
    std::vector<std::unique_ptr<Component>> m_components;
    Placement* m_placement = nullptr;
    Vec3 m_position, m_scale{1, 1, 1};
    Quat m_rotation;
    int m_instanceId, m_index = 0;
    int8_t m_layer = 0;
    bool m_activeSelf = true, m_active = false;
    bool m_building = false; // hooks wait until the copied tree stands

    mutable bool m_extentStale = true;
    mutable Box m_extent, m_extentInParent;
    mutable uint32_t m_layersBelow = 0;
    mutable std::unique_ptr<std::vector<Block>> m_blocks; // only for long lists

    static inline int s_lastId = 0;
    static inline uint64_t s_changes = 0, s_scenery = 0;
    static inline bool s_isScenery = false;
};

/// While one lives, whatever changes is scenery: it breathes, drifts or goes round, over and over, and looks no worse
/// in half the frames. All else is seen in every frame.
class Scenery {
public:
    explicit Scenery(bool repeats = true) : m_around(Scenode::s_isScenery) { Scenode::s_isScenery |= repeats; }
    ~Scenery() { Scenode::s_isScenery = m_around; }
    Scenery(const Scenery&) = delete;
    Scenery& operator=(const Scenery&) = delete;

private:
    const bool m_around;
};
