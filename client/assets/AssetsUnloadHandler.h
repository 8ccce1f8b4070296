#pragma once
#include "client/assets/AssetsData.h"

/// Decides when loaded assets give their memory back. Those that nobody holds wait in a list, where the longest unused
/// and rarest used come first; under memory pressure they are freed one by one.
class AssetsUnloadHandler {
public:
    /// The cache has given the entry out. `isHaveDependencies` says that another bundle needs this one open.
    static void MarkUseAssets(const std::shared_ptr<AssetsData>& assets, bool isHaveDependencies);
    /// A pool has given out another copy of the asset of that name.
    static void MarkUseAssets(std::string_view assetsName);
    /// Nobody holds the entry any more.
    static void DiscardAssets(const AssetsData& assets);

    static void UnloadOne();
    static void UnloadAll();
    /// Late in every frame: closes a bundle's file when it has not been used for some seconds.
    static void LateUpdate();
};
