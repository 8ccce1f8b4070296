#include "client/assets/ScenodeManager.h"
#include "client/assets/AssetsUnloadHandler.h"
#include "client/assets/ResourceManager.h"
#include "client/time/Timer.h"
#include "engine/object/Guard.h"
#include "engine/object/Service.h"
#include "engine/scene/Template.h"
#include <algorithm>
#include <deque>
#include <map>
#include <unordered_map>

namespace {
constexpr Vec3 OutOfRange{9000, 9000, 9000};

struct Copy {
    Ref<Scenode> node;
    int id;
};
using Pools = std::map<std::string, std::deque<Copy>, std::less<>>;

struct State {
    Ref<Scenode> parent;
    Pools inUse, parked;
    /// The asset that a copy holds a reference of, by the copy's id. Copies of an object that the caller had hold none.
    std::unordered_map<int, std::string> references;
};

std::string KeyOf(const Scenode& node) {
    std::string_view name = node.Name();
    if (name.ends_with("(Clone)")) name.remove_suffix(7);
    return std::string(name);
}

bool Has(const Pools& pools, std::string_view key) {
    const auto found = pools.find(key);
    return found != pools.end() && !found->second.empty();
}

bool Take(Pools& pools, std::string_view key, int id) {
    const auto found = pools.find(key);
    return found != pools.end() && std::erase_if(found->second, [&](const Copy& copy) { return copy.id == id; }) > 0;
}

/// Returns whether the copy held a reference.
bool ForgetReference(int id, bool giveBack = true) {
    const auto reference = Service<State>().references.extract(id);
    if (!reference.empty() && giveBack) ResourceManager::DestoryAssetsCounter(reference.mapped());
    return !reference.empty();
}

void Tell(Ref<Scenode> node, std::string_view what, void (PoolObject::*hook)()) {
    if (const Ref<PoolObject> listener = node->Get<PoolObject>()) Guard(what, [&] { ((*listener).*hook)(); });
}

void Destroy(const Ref<Scenode>& node) {
    if (!node) return;
    Tell(node, "OnObjectDestroy", &PoolObject::OnObjectDestroy);
    if (node) node->Destroy();
}

Ref<Scenode> MakeByName(const std::string& name, Ref<Scenode> parent) {
    const std::shared_ptr<Template> original = ResourceManager::Load<Template>(name);
    if (!original) throw std::runtime_error("CreateScenode error dont find :" + name);
    Scenode& made = original->Create(parent);
    made.SetName(name); // whatever the case in which it was asked for, it is parked under the same name
    Service<State>().references.emplace(made.InstanceId(), name);
    return made;
}

Ref<Scenode> HandOut(const std::string& key, bool isAlwaysNew, Ref<Scenode> parent, bool isSetActive,
                     const std::function<Ref<Scenode>()>& make) {
    State& state = Service<State>();
    Ref<Scenode> node;
    if (const auto parked = state.parked.find(key); !isAlwaysNew && parked != state.parked.end()) {
        const Copy copy = parked->second.front();
        parked->second.pop_front();
        if (parked->second.empty()) state.parked.erase(parked);
        if (!copy.node) ForgetReference(copy.id); // destroyed behind the pool's back
        node = copy.node;
    } else {
        node = make();
    }
    if (!node) {
        Log::Error("ScenodeManager 加载失败：", key);
        return nullptr;
    }
    state.inUse[key].push_back({node, node->InstanceId()});
    AssetsUnloadHandler::MarkUseAssets(key);
    Tell(node, "GetNewObject Error", &PoolObject::OnFetch);
    if (isSetActive) node->SetActive(true);
    node->SetParent(parent);
    return node;
}

Ref<Scenode> HandOut(std::string_view name, bool isAlwaysNew, Ref<Scenode> parent, bool isSetActive) {
    const std::string key(name);
    return HandOut(key, isAlwaysNew, parent, isSetActive, [&] { return MakeByName(key, parent); });
}
Ref<Scenode> HandOut(const Template& original, bool isAlwaysNew, Ref<Scenode> parent, bool isSetActive) {
    return HandOut(original.Name(), isAlwaysNew, parent, isSetActive,
                   [&]() -> Ref<Scenode> { return original.Create(parent); });
}
Ref<Scenode> HandOut(const Scenode& original, bool isAlwaysNew, Ref<Scenode> parent, bool isSetActive) {
    return HandOut(KeyOf(original), isAlwaysNew, parent, isSetActive,
                   [&]() -> Ref<Scenode> { return original.Clone(parent); });
}
}

Ref<Scenode> ScenodeManager::CreateScenode(std::string_view name, Ref<Scenode> parent, bool isSetActive) {
    return HandOut(name, true, parent, isSetActive);
}
Ref<Scenode> ScenodeManager::CreateScenode(const Template& original, Ref<Scenode> parent, bool isSetActive) {
    return HandOut(original, true, parent, isSetActive);
}
Ref<Scenode> ScenodeManager::CreateScenode(const Scenode& original, Ref<Scenode> parent, bool isSetActive) {
    return HandOut(original, true, parent, isSetActive);
}
Ref<Scenode> ScenodeManager::CreateScenodeByPool(std::string_view name, Ref<Scenode> parent, bool isSetActive) {
    return HandOut(name, false, parent, isSetActive);
}
Ref<Scenode> ScenodeManager::CreateScenodeByPool(const Template& original, Ref<Scenode> parent, bool isSetActive) {
    return HandOut(original, false, parent, isSetActive);
}
Ref<Scenode> ScenodeManager::CreateScenodeByPool(const Scenode& original, Ref<Scenode> parent, bool isSetActive) {
    return HandOut(original, false, parent, isSetActive);
}

void ScenodeManager::DestroyScenodeByPool(Ref<Scenode> node, bool isSetInactive) {
    if (!node) return;
    State& state = Service<State>();
    const std::string key = KeyOf(*node);
    const int id = node->InstanceId();
    std::deque<Copy>& parked = state.parked[key];
    if (std::ranges::find(parked, id, &Copy::id) != parked.end()) {
        Log::Error("DestroyScenodeByPool:-> Repeat Destroy Scenode !", key);
        return;
    }
    parked.push_back({node, id});
    if (isSetInactive)
        node->SetActive(false);
    else
        node->SetPosition(OutOfRange);
    node->SetName(key);
    node->SetParent(PoolParent());
    Tell(node, "OnRecycle", &PoolObject::OnRecycle);
    if (!Take(state.inUse, key, id)) Log::Error("创建池不存在Scenode：", key, " 不能回收！");
}

void ScenodeManager::DestroyScenodeByPool(Ref<Scenode> node, float seconds) {
    Timer::DelayCallBack(Seconds(seconds), [node] { DestroyScenodeByPool(node); });
}

void ScenodeManager::DestroyScenode(Ref<Scenode> node) {
    if (!node) return;
    const int id = node->InstanceId();
    Take(Service<State>().inUse, KeyOf(*node), id);
    ForgetReference(id);
    Destroy(node);
}

bool ScenodeManager::IsExist(std::string_view objectName) {
    if (objectName.empty()) {
        Log::Error("ScenodeManager objectName is null!");
        return false;
    }
    const State& state = Service<State>();
    return Has(state.parked, objectName) || Has(state.inUse, objectName);
}

bool ScenodeManager::IsExist(const Scenode& node) { return !node.Name().empty() && IsExist(KeyOf(node)); }

void ScenodeManager::CleanPool() {
    State& state = Service<State>();
    // Copies that ended with their parents, without the pool hearing of it, give back their references too.
    for (auto& [key, copies] : state.inUse)
        std::erase_if(copies, [](const Copy& copy) { return !copy.node && (ForgetReference(copy.id), true); });
    std::erase_if(state.inUse, [](const auto& pool) { return pool.second.empty(); });

    for (const auto& [key, copies] : std::exchange(state.parked, {}))
        for (const Copy& copy : copies) {
            Destroy(copy.node);
            ForgetReference(copy.id);
        }
}

void ScenodeManager::CleanPoolByName(std::string_view name) {
    Log::Info("CleanPool :", name);
    State& state = Service<State>();
    const std::string key(name);
    bool heldReference = false;
    if (const auto parked = state.parked.extract(key); !parked.empty())
        for (const Copy& copy : parked.mapped()) {
            Destroy(copy.node);
            heldReference |= ForgetReference(copy.id, false);
        }
    if (Has(state.inUse, key)) return;
    state.inUse.erase(key);
    if (heldReference) ResourceManager::DestoryAssetsCounter(key);
}

Scenode& ScenodeManager::PoolParent() {
    Ref<Scenode>& parent = Service<State>().parent;
    if (!parent) parent = Scenode::Create("ObjectPool");
    return *parent;
}
