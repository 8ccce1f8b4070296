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
    /// For `ResourceManager::LoadByPath`: that path, or the bundle's file, and behind a "#" what is meant in it.
    static std::string GetLoadPath(std::string_view name);
    /// The file of a bundle, as the content in force has it.
    static std::string GetLoadPathBase(const std::string& bundleName);
};
