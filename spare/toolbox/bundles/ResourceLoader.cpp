#include "spare/toolbox/bundles/ResourceLoader.h"
#include "spare/toolbox/bundles/AssetLoadRequest.h"

std::shared_ptr<AssetLoadRequest> ResourceLoader::LoadAsset(const std::string& assetName) {
    return ModuleResource::LoadAssetAsync(assetName, m_loadedAssets.insert(assetName).second);
}

void ResourceLoader::ReleaseAsset(const std::string& assetName) {
    if (m_loadedAssets.erase(assetName)) ModuleResource::instance().ReleaseAsset(assetName);
}

void ResourceLoader::OnDestroy() {
    for (const std::string& name : std::exchange(m_loadedAssets, {})) {
        ModuleResource::instance().ReleaseAsset(name);
        Log::Info("ReleaseAsset ", name);
    }
}
