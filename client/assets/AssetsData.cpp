#include "client/assets/AssetsData.h"
#include "engine/assets/Bundle.h"
#include "engine/object/Str.h"
#include <algorithm>

AssetsData::AssetsData(std::string path) : assetPath(std::move(path)) {
    const size_t slash = assetPath.rfind('/') + 1; // 0 when there is none
    assetName = assetPath.substr(slash, assetPath.find('.', slash) - slash);
}

std::shared_ptr<Asset> AssetsData::Get(const std::type_info* kind, std::string_view name) const {
    const LoadedAsset* first = nullptr;
    const std::string wanted = Lower(name);
    for (const LoadedAsset& loaded : assets) {
        if (kind && loaded.kind != *kind) continue;
        if (name.empty() || Lower(loaded.asset->Name()) == wanted) return loaded.asset;
        if (!first) first = &loaded;
    }
    return first ? first->asset : nullptr;
}

void AssetsData::Merge(const AssetsData& more) {
    for (const LoadedAsset& loaded : more.assets)
        if (std::ranges::none_of(assets, [&](const LoadedAsset& known) { return known.asset == loaded.asset; }))
            assets.push_back(loaded);
    wholeKinds.insert(wholeKinds.end(), more.wholeKinds.begin(), more.wholeKinds.end());
}

size_t AssetsData::GetObjectsMemorySize() const {
    size_t size = 0;
    for (const LoadedAsset& loaded : assets) size += loaded.asset->MemorySize();
    return size;
}

size_t AssetsData::GetBundleMemorySize() const { return assetBundle ? assetBundle->MemorySize() : 0; }
