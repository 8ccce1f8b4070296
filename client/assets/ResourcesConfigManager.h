#pragma once
#include <string>
#include <string_view>

/// Turns the short names of assets, whose case does not matter, into the paths that they are loaded by.
class ResourcesConfigManager {
public:
    /// Looks for the table of all names anew, after files have changed. It is read when a name is asked for.
    static void LoadResourceConfig();

    static bool GetIsExitRes(std::string_view resName);
    /// Where the asset lies: its path without extension, or the name of its bundle. Throws for an unlisted name.
    static std::string GetResourcePath(std::string_view name);
    /// What the asset cache knows it by: that path, or the bundle's file.
    static std::string GetLoadPath(std::string_view name);
    /// The file of a bundle: the fetched copy when there is one, else the one that came with the game.
    static std::string GetLoadPathBase(const std::string& bundleName);
    /// The name of a bundle by its file, whichever copy it is.
    static std::string GetBundleName(std::string_view path);
};
