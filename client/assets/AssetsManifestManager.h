#pragma once
#include "engine/assets/BundleManifest.h"
#include <memory>

/// Knows all bundles that hold at present, and which of them need which. Bundles are asked for by the path of their
/// file.
class AssetsManifestManager {
public:
    /// Reads the list again, after bundles have been fetched or given up.
    static void LoadAssetsManifest();
    /// Read when it is first asked for. Empty after a failure, which stands in the log.
    static const BundleManifest& GetManifest();
    /// None for an unknown bundle.
    static std::optional<Hash128> GetHash(std::string_view bundleName);

    /// The bundles that have to be loaded before this one, without those that they need themselves.
    static std::vector<std::string> GetAllDependenciesPaths(const std::string& path);
    /// Whether another bundle needs this one.
    static bool IsHaveDependencies(const std::string& path);
};
