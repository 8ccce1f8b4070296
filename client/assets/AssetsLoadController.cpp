#include "client/assets/AssetsLoadController.h"
#include "client/assets/AssetsUnloadHandler.h"
#include "client/assets/Content.h"
#include "client/time/StagelBehaviour.h"
#include "engine/object/Log.h"
#include <algorithm>

namespace {
std::unique_ptr<LoaderBase> MakeLoader(AssetsLoadType type) {
    if (type == AssetsLoadType::AssetBundle) return std::make_unique<AssetBundleLoader>();
    return std::make_unique<ResourcesLoader>();
}
}

AssetsLoadController::AssetsLoadController(AssetsLoadType loadType, bool useCache)
    : m_loadType(loadType), m_useCache(useCache), m_loader(MakeLoader(loadType)) {}

AssetsLoadController::Result AssetsLoadController::LoadAssets(const std::string& path, const std::type_info* kind) {
    Way way;
    return Load(path, {kind}, way);
}

AssetsLoadController::Result AssetsLoadController::LoadAssetsAll(const std::string& path, const std::type_info& kind) {
    Way way;
    return Load(path, {&kind, true}, way);
}

AssetsLoadController::Result AssetsLoadController::Load(const std::string& path, Wanted wanted, Way& way) {
    way.push_back(path);
    for (const std::string& dependency : DependenciesOf(path, way)) Load(dependency, {}, way);
    way.pop_back();

    const auto serves = [&](const AssetsData& entry) {
        if (!wanted.kind) return true;
        if (wanted.all && m_loadType == AssetsLoadType::Resources)
            return std::ranges::find(entry.wholeKinds, *wanted.kind) != entry.wholeKinds.end();
        return entry.Get(wanted.kind) != nullptr;
    };
    Result entry = Cached(path);
    if (!entry || !serves(*entry)) {
        Result loaded =
            wanted.all ? m_loader->LoadAssetsAll(path, *wanted.kind) : m_loader->LoadAssets(path, wanted.kind);
        if (!loaded) {
            Log::Error("资源加载失败：", path);
            return nullptr;
        }
        entry = Keep(std::move(loaded));
    }
    Count(entry);
    return entry;
}

void AssetsLoadController::LoadAsync(std::string path, const std::type_info* kind, CallBack<Result> callBack) {
    StagelBehaviourRuntime::Instance().StartRoutine(
        LoadAssetsIEnumerator(shared_from_this(), std::move(path), kind, std::move(callBack), {}));
}

Routine AssetsLoadController::LoadAssetsIEnumerator(std::shared_ptr<AssetsLoadController> self, std::string path,
                                                    const std::type_info* kind, CallBack<Result> callBack, Way way) {
    way.push_back(path);
    for (const std::string& dependency : DependenciesOf(path, way)) {
        Routine load = LoadAssetsIEnumerator(self, dependency, nullptr, nullptr, way);
        co_await load;
    }

    const auto give = [&](const Result& entry) {
        if (entry) Count(entry);
        callBack(entry);
    };
    if (const Result entry = Cached(path); entry && (!kind || entry->Get(kind))) {
        give(entry);
    } else {
        CallBack<Result> take = [&](Result loaded) { give(loaded ? Keep(std::move(loaded)) : Cached(path)); };
        Routine load = m_loader->LoadAssetsIEnumerator(path, kind, take);
        co_await load;
    }
    co_await NextFrame();
}

void AssetsLoadController::DestoryAssetsCounter(const std::string& path) {
    Way way;
    DestoryAssetsCounter(path, way);
}

void AssetsLoadController::DestoryAssetsCounter(const std::string& path, Way& way) {
    const Result entry = Cached(path);
    if (!entry) {
        if (m_useCache && !WasForgotten(path)) Log::Error("未加载资源，不能Destroy ：", path);
        return;
    }
    if (--entry->refCount < 0) {
        if (!WasForgotten(path)) Log::Error("资源引用计数错误：(", entry->refCount, ") ", entry->assetPath);
        entry->refCount = 0;
    }
    if (entry->refCount == 0) AssetsUnloadHandler::DiscardAssets(*entry);

    way.push_back(path);
    for (const std::string& dependency : DependenciesOf(path, way)) DestoryAssetsCounter(dependency, way);
    way.pop_back();
}

void AssetsLoadController::Release(const std::string& path) {
    const auto found = m_assetsCaches.find(Content::NameOf(path));
    if (found == m_assetsCaches.end() || found->second->refCount > 0) return;
    for (const LoadedAsset& loaded : found->second->assets) Log::Warning("释放资源", loaded.asset->Name());
    m_assetsCaches.erase(found);
    Log::Warning("彻底释放", path);
}

void AssetsLoadController::ReleaseAll() {
    for (const auto& [key, entry] : std::exchange(m_assetsCaches, {})) m_forgotten[key] += entry->refCount;
}

/// Whether a reference that is given back was counted before `ReleaseAll`. Each counts once.
bool AssetsLoadController::WasForgotten(const std::string& path) {
    const auto found = m_forgotten.find(Content::NameOf(path));
    if (found == m_forgotten.end() || found->second <= 0) return false;
    --found->second;
    return true;
}

std::vector<std::string> AssetsLoadController::DependenciesOf(const std::string& path, const Way& way) const {
    std::vector<std::string> dependencies = m_loader->GetAllDependenciesName(path);
    std::erase_if(dependencies, [&](const std::string& one) { return std::ranges::find(way, one) != way.end(); });
    return dependencies;
}

AssetsLoadController::Result AssetsLoadController::Cached(const std::string& path) const {
    const auto found = m_assetsCaches.find(Content::NameOf(path));
    return found == m_assetsCaches.end() ? nullptr : found->second;
}

/// Two loads of one path may have run side by side, or the first lacked a kind: the entry that stands takes what is
/// new.
AssetsLoadController::Result AssetsLoadController::Keep(Result loaded) {
    if (!m_useCache) return loaded;
    const auto [place, isNew] = m_assetsCaches.try_emplace(Content::NameOf(loaded->assetPath), loaded);
    if (!isNew) place->second->Merge(*loaded);
    return place->second;
}

void AssetsLoadController::Count(const Result& entry) {
    if (!m_useCache) return;
    ++entry->refCount;
    AssetsUnloadHandler::MarkUseAssets(entry, m_loader->IsHaveDependencies(entry->assetPath));
}
