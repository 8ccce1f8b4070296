#pragma once
#include "client/resources/AssetsLoadType.h"
#include <string>
#include <string_view>

/// Turns the short names of assets, whose case does not matter, into the paths that they are loaded by.
class ResourcesConfigManager {
public:
    /// Reads the table of all names again, after files have changed.
    static void LoadResourceConfig();
    /// The same, but only when a name is asked for.
    static void ClearConfig();

    static bool GetIsExitRes(std::string_view resName);
    /// Where the asset lies: its path without extension, or the name of its bundle. Throws for an unlisted name.
    static std::string GetResourcePath(std::string_view name);
    /// What the asset cache knows it by: that path, or the bundle's file.
    static std::string GetLoadPath(AssetsLoadType type, std::string_view name);
};
