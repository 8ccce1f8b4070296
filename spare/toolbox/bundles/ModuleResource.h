#pragma once
#include "engine/assets/BundleManifest.h"
#include "engine/object/Component.h"
#include "spare/toolbox/bundles/BundleGroup.h"
#include "spare/toolbox/bundles/BundleObject.h"
#include "spare/toolbox/bundles/DefinePaths.h"
#include "spare/toolbox/bundles/LSerialize.h"

class AssetLoadRequest;

/// A loader of its own beside `ResourceManager`. It finds an asset's bundle in a map, loads that bundle with all that
/// it needs over several frames, and lets it go when neither a caller nor another bundle holds it.
class ModuleResource : public Component {
public:
    /// Made when it is first asked for.
    static ModuleResource& instance();

    /// Reads the map and the manifest. It has to end before the first load.
    Routine AssetsPrepare();

    /// To be waited for; then it gives the asset. With `isIncreaseDepend` the caller holds the bundle until
    /// `ReleaseAsset`.
    static std::shared_ptr<AssetLoadRequest> LoadAssetAsync(const std::string& assetName, bool isIncreaseDepend);
    /// The asset at once; none before its bundle is loaded, and outside the mode `Bundle`.
    template<class T> std::shared_ptr<T> GetAsset(const std::string& assetName) {
        if (FrameworkSetting::AssetLoadType() != EAssetLoadType::Bundle) return nullptr;
        const std::shared_ptr<BundleObject> bundle = GetBundleObjectByAssetName(assetName);
        return bundle && bundle->IsDone() ? bundle->LoadAsset<T>(assetName) : nullptr;
    }
    void ReleaseAsset(const std::string& assetName);

    /// None, after a warning, for an asset that the map lacks.
    std::shared_ptr<BundleObject> GetBundleObjectByAssetName(const std::string& assetName);
    std::shared_ptr<BundleObject> GetBundleObject(const std::string& bundleName);
    /// Back to the pool.
    void ReleaseBundleObject(const std::shared_ptr<BundleObject>& bundle);

    /// Calls back with the opened file, or with none.
    void LoadBundleAsync(const std::string& bundleName, CallBack<std::shared_ptr<const Bundle>> completed);
    std::string GetBundleFullPath(const std::string& bundleName);
    static std::string GetFileFullPath(std::string_view fileName);
    /// The whole file, when there is one.
    static std::optional<std::string> LoadFile(std::string_view fileName);

    /// Logs the loaded bundles and how many hold them.
    void ShowAssetsDic();

    /// What the bundles hold that are loaded.
    BundleGroup loaded;

private:
    Routine LoadBundleManifest();
    Routine OpenBundle(std::string path, CallBack<std::shared_ptr<const Bundle>> completed);

    BundleManifest m_bundleManifest;
    std::shared_ptr<LSerializeBundleMap> m_serializeBundleMap;
    OrderDictionary<std::string, std::shared_ptr<BundleObject>> m_allAssets{8};
    std::map<std::string, std::string> m_bundleFullPath;
    std::vector<std::string> m_way; // bundles whose needs are being looked up: each needs the next
};

template<class T> std::shared_ptr<T> BundleObject::LoadAsset(const std::string& assetName) {
    if (!Bundle) return nullptr; // not loaded yet, or it failed
    auto known = m_assets.find(assetName);
    if (known == m_assets.end()) {
        std::shared_ptr<T> asset = ModuleResource::instance().loaded.Find<T>(assetName);
        known = m_assets.emplace(assetName, Taken{typeid(T), std::move(asset)}).first;
    }
    return known->second.kind == typeid(T) ? std::static_pointer_cast<T>(known->second.asset) : nullptr;
}
