#include "client/assets/LoaderBase.h"
#include "client/assets/ResourcesConfigManager.h"
#include "engine/assets/NameTable.h"
#include "engine/object/Log.h"
#include "engine/object/TypeName.h"
#include <algorithm>

namespace {
/// The objects of that kind, or of any, that lie at the path.
std::vector<LoadedAsset> Find(const std::string& path, const std::type_info* kind) {
    const AssetPath parts(path);
    if (!ResourcesConfigManager::GetIsExitRes(parts.name) ||
        ResourcesConfigManager::GetResourcePath(parts.name) != parts.stem)
        throw std::runtime_error(Str(path, " is not listed"));
    return Assets::LoadAll(parts.name, kind);
}

/// What can't be read is logged with the reason.
LoaderBase::Result Try(const std::string& path, const std::function<void(AssetsData&)>& load) {
    auto data = std::make_shared<AssetsData>(path);
    try {
        load(*data);
        return data;
    } catch (const std::exception& failure) {
        Log::Error("加载失败,Path:", path, "\n", failure.what());
        return nullptr;
    }
}
}

LoaderBase::Result ResourcesLoader::LoadAssets(const std::string& path, const std::type_info* kind) {
    return Try(path, [&](AssetsData& data) {
        const std::vector<LoadedAsset> found = Find(path, kind);
        if (found.empty()) throw std::runtime_error("it holds no " + (kind ? TypeName(*kind) : "asset"));
        const auto named =
            std::ranges::find(found, data.assetName, [](const LoadedAsset& one) { return one.asset->Name(); });
        data.assets.push_back(named != found.end() ? *named : found.front());
    });
}

LoaderBase::Result ResourcesLoader::LoadAssetsAll(const std::string& path, const std::type_info& kind) {
    return Try(path, [&](AssetsData& data) {
        data.assets = Find(path, &kind);
        data.wholeKinds.emplace_back(kind);
    });
}

Routine ResourcesLoader::LoadAssetsIEnumerator(std::string path, const std::type_info* kind,
                                               CallBack<Result> callBack) {
    co_await NextFrame();
    callBack(LoadAssets(path, kind));
    co_await EndOfFrame();
}
