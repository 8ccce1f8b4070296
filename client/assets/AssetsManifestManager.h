#pragma once
#include "client/assets/Content.h"

/// The content that is in use, and the dependencies between its bundles. Bundles are asked for by the path of their
/// file.
class AssetsManifestManager {
public:
    /// What came with the game, until another one is used.
    static const std::shared_ptr<const Content>& InForce();
    static void Use(std::shared_ptr<const Content> content);

    /// The bundles that have to be loaded before this one, without those that they need themselves.
    static std::vector<std::string> GetAllDependenciesPaths(const std::string& path);
    /// Whether another bundle needs this one.
    static bool IsHaveDependencies(const std::string& path);
};
