#pragma once
#include <string>
#include <string_view>

/// The places that hold the client's files.
enum class ResLoadLocation {
    Resource = 0, // what came with the game
    Streaming = 1,
    Persistent = 2,
    Catch = 3 // what may be gone at the next start
};

/// The folders of those places, and paths in them.
class PathTool {
public:
    /// With a "/" at its end.
    static std::string GetPath(ResLoadLocation location);
    static std::string GetAbsolutePath(ResLoadLocation location, std::string_view relativePath);
    /// Where bundles go that were fetched.
    static std::string GetAssetsBundlePersistentPath();
    /// "Data/item.txt" from "Data", "item" and "txt".
    static std::string GetRelativelyPath(std::string_view path, std::string_view fileName, std::string_view expandName);
    /// The path as seen from a folder above it; it begins with "/".
    static std::string GetDirectoryRelativePath(std::string_view directoryPath, std::string_view fullPath);
};
