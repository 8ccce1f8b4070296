#include "client/assets/AssetsManifestManager.h"
#include "client/assets/HotUpdateRecord.h"
#include "client/assets/ResourcesConfigManager.h"
#include "client/files/PathTool.h"
#include "engine/assets/Bundle.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"
#include <set>

namespace {
/// By name: a bundle's path changes in the middle of an update, when its new copy has arrived.
struct State {
    std::optional<BundleManifest> manifest;
    std::set<std::string, std::less<>> needed; // by at least one other
};

State& Loaded() {
    State& state = Service<State>();
    if (!state.manifest) AssetsManifestManager::LoadAssetsManifest();
    return state;
}
}

void AssetsManifestManager::LoadAssetsManifest() {
    State& state = Service<State>();
    state.manifest.emplace();
    state.needed.clear();

    const bool isFetched = HotUpdateRecord::GetUseHotUpdate();
    Log::Info("LoadAssetsManifest ", isFetched ? "读取沙盒路径" : "读取stream路径");
    const std::string folder =
        isFetched ? PathTool::GetAssetsBundlePersistentPath() : PathTool::GetPath(ResLoadLocation::Streaming);
    try {
        state.manifest = BundleManifest::Read(*Bundle::Open(Str(folder, BundleManifest::BundleName)));
    } catch (const std::exception& failure) {
        Log::Error(failure.what());
    }
    for (const auto& [name, entry] : state.manifest->bundles)
        state.needed.insert(entry.dependencies.begin(), entry.dependencies.end());
}

const BundleManifest& AssetsManifestManager::GetManifest() { return *Loaded().manifest; }

std::optional<Hash128> AssetsManifestManager::GetHash(std::string_view bundleName) {
    const auto& bundles = GetManifest().bundles;
    const auto found = bundles.find(bundleName);
    return found == bundles.end() ? std::nullopt : std::optional(found->second.hash);
}

std::vector<std::string> AssetsManifestManager::GetAllDependenciesPaths(const std::string& path) {
    const auto& bundles = GetManifest().bundles;
    const auto found = bundles.find(ResourcesConfigManager::GetBundleName(path));
    std::vector<std::string> paths;
    if (found != bundles.end())
        for (const std::string& name : found->second.dependencies)
            paths.push_back(ResourcesConfigManager::GetLoadPathBase(name));
    else if (!bundles.empty())
        Log::Error("没找到依赖 GetAllDependenciesName.Name :", path, " dependencieNamesDic=>", bundles.size());
    return paths;
}

bool AssetsManifestManager::IsHaveDependencies(const std::string& path) {
    return Loaded().needed.contains(ResourcesConfigManager::GetBundleName(path));
}
