#pragma once
#include "engine/assets/Assets.h"

class Bundle;

/// What one load path has given: its objects, and how many callers still hold them.
struct AssetsData {
    explicit AssetsData(std::string path);

    int refCount = 0;
    std::string assetName; // the last part of the path
    std::string assetPath;
    std::vector<LoadedAsset> assets;           // in the order in which they were loaded
    std::vector<std::type_index> wholeKinds;   // of these it holds every object that lies at the path
    std::shared_ptr<const Bundle> assetBundle; // where they came from, while its file is open

    /// The object of that name, else the first; of exactly that kind when one is given. Null when there is none.
    std::shared_ptr<Asset> Get(const std::type_info* kind, std::string_view name = {}) const;
    template<class T> std::shared_ptr<T> GetAssets() const { return std::static_pointer_cast<T>(Get(&typeid(T))); }
    /// Takes over the objects that this doesn't hold yet.
    void Merge(const AssetsData& more);

    size_t GetObjectsMemorySize() const;
    size_t GetBundleMemorySize() const;
};
