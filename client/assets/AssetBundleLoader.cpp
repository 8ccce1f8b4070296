#include "client/assets/AssetsManifestManager.h"
#include "client/assets/LoaderBase.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/NameTable.h"
#include "engine/object/Log.h"

LoaderBase::Result AssetBundleLoader::LoadAssets(const std::string& path, const std::type_info*) {
    auto data = std::make_shared<AssetsData>(path);
    try {
        data->assetBundle = Content::Open(path); // while it is open, the engine reads from it as well
        std::string_view last;
        const std::vector<std::string> files = data->assetBundle->Paths();
        for (const std::string& file : files) {
            const std::string_view name = AssetPath(file).name;
            if (std::exchange(last, name) == name) continue;
            for (LoadedAsset& asset : Assets::LoadAll(name)) data->assets.push_back(std::move(asset));
        }
        return data;
    } catch (const std::exception& failure) {
        Log::Error("Load Sources failed! path: ", path, "\n", failure.what());
        return nullptr;
    }
}

LoaderBase::Result AssetBundleLoader::LoadAssetsAll(const std::string& path, const std::type_info&) {
    return LoadAssets(path, nullptr);
}

Routine AssetBundleLoader::LoadAssetsIEnumerator(std::string path, const std::type_info* kind,
                                                 CallBack<Result> callBack) {
    co_await NextFrame();
    callBack(LoadAssets(path, kind));
    co_await NextFrame();
}

std::vector<std::string> AssetBundleLoader::GetAllDependenciesName(const std::string& path) const {
    return AssetsManifestManager::GetAllDependenciesPaths(path);
}

bool AssetBundleLoader::IsHaveDependencies(const std::string& path) const {
    return AssetsManifestManager::IsHaveDependencies(path);
}
