#include "client/assets/AssetsManifestManager.h"
#include "engine/object/Log.h"
#include "engine/object/Service.h"

namespace {
/// By name: a bundle's path changes with its content.
struct State {
    std::shared_ptr<const Content> content;
    std::set<std::string, std::less<>> needed; // by at least one other
};

const State& Loaded() {
    const State& state = Service<State>();
    if (!state.content) AssetsManifestManager::Use(Content::Installed());
    return state;
}
}

const std::shared_ptr<const Content>& AssetsManifestManager::InForce() { return Loaded().content; }

void AssetsManifestManager::Use(std::shared_ptr<const Content> content) {
    Log::Info("LoadAssetsManifest ", content->IsFetched() ? "读取沙盒路径" : "读取stream路径");
    State& state = Service<State>();
    state.content = std::move(content);
    state.needed.clear();
    for (const auto& [name, entry] : state.content->Manifest().bundles)
        state.needed.insert(entry.dependencies.begin(), entry.dependencies.end());
}

std::vector<std::string> AssetsManifestManager::GetAllDependenciesPaths(const std::string& path) {
    const Content& content = *InForce();
    const auto& bundles = content.Manifest().bundles;
    const auto found = bundles.find(Content::NameOf(path));
    std::vector<std::string> paths;
    if (found != bundles.end())
        for (const std::string& name : found->second.dependencies) paths.push_back(content.PathOf(name));
    else if (!bundles.empty())
        Log::Error("没找到依赖 GetAllDependenciesName.Name :", path, " dependencieNamesDic=>", bundles.size());
    return paths;
}

bool AssetsManifestManager::IsHaveDependencies(const std::string& path) {
    return Loaded().needed.contains(Content::NameOf(path));
}
